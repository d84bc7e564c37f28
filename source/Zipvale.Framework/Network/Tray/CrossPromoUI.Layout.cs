using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The tray's colours, its size on screens of different shapes, and its label.</summary>
public sealed partial class CrossPromoUI
{
    internal MeshRenderer? _background;
    internal MeshRenderer[] _darkenedBackgrounds = [];

    /// <summary>One unit large: it is scaled to the label.</summary>
    internal MeshRenderer? _advertisementTextBackground;

    internal LocalizedText? _advertisementText;

    /// <summary>Holds the ends of the row of icons, and keeps its size when the tray is scaled.</summary>
    internal Transform _scrollLimitParent = null!;

    internal RepositionToResizeCam? _trayButtonParent;
    internal RepositionToResizeCam? _advertisementTextResize;
    internal RepositionToResizeCam? _hideButtonResize;

    // The label's positions on the left; on the right, X is negated. The first is used only on the right, where the
    // label has to make room for the cross.
    internal Vector3 _adTextWithButtonPosition = new(-735, 65.95f, -2);
    internal Vector3 _adTextNoButtonPosition = new(-823.5f, 65.95f, -2);

    private Vector3 _initialTopPanelScale;
    private Vector3 _initialBottomPanelScale;
    private Vector3 _initialScrollLimitsScale;
    private float _inverseTrayScaler = 1;
    private IDisplay? _display;

    private IEnumerable<RepositionToResizeCam> PartsAtTheSides =>
        new[] { _trayButtonParent, _advertisementTextResize, _hideButtonResize }.OfType<RepositionToResizeCam>();

    public void OnConfigurationUpdated(CrossPromoConfiguration config)
    {
        _panel.AnimationDuration = _topPanel.AnimationDuration = _bottomPanel.AnimationDuration = config.TrayPopUpTime;
        _display?.AspectRatioChanged -= OnAspectRatioChanged;
        _display = RepositionToResizeCam.FindDisplay();
        _display?.AspectRatioChanged += OnAspectRatioChanged;
        UpdateTrayScale(config);
        UpdateAdvertisementText(config);
    }

    /// <summary>Scales the tray in proportion to the screen's aspect ratio.</summary>
    public void UpdateTrayScale(CrossPromoConfiguration config)
    {
        if (CrossPromoDrawer.IsInstanceNull || config.TrayScaler == 0 || config.TrayTargetAspectRatio == 0)
        {
            return;
        }

        var camera = CameraManager.IsInstanceNull ? null : CameraManager.Instance.GUICamera;
        var (width, height) =
            camera != null ? (camera.PixelRect.Width, camera.PixelRect.Height) : (Screen.Width, Screen.Height);
        var scale =
            config.TrayScaler * MathF.Max(width, height) / MathF.Min(width, height) / config.TrayTargetAspectRatio;
        _inverseTrayScaler = 1 / scale;
        _bottomPanel.Transform.Parent!.LocalScale = _initialBottomPanelScale * scale;
        _topPanel.Transform.Parent!.LocalScale = _initialTopPanelScale * scale;
        _scrollLimitParent.LocalScale = _initialScrollLimitsScale * _inverseTrayScaler;
        foreach (var part in PartsAtTheSides)
        {
            part.Scaler = new Vector2(_inverseTrayScaler, 1);
            part.ForceRefresh();
        }

        TrayScaleChange?.Invoke(scale);
    }

    public void UpdateAdvertisementText(CrossPromoConfiguration config)
    {
        // The label is inactive while the tray is closed. Each opening of the tray calls this method again.
        if (_advertisementText == null || !IsTrayOpen)
        {
            return;
        }

        var (letters, isRight) = (
            _advertisementText.GetComponent<TextMesh>()!,
            config.AdTextPosition == eAdTextPosition.RIGHT
        );
        letters.Anchor = isRight ? TextAnchor.MiddleRight : TextAnchor.MiddleLeft;
        if (_advertisementTextResize != null)
        {
            var place =
                isRight && _controller.CurrentLocation is { AllowTrayToClose: true }
                    ? _adTextWithButtonPosition
                    : _adTextNoButtonPosition;
            _advertisementTextResize.StartPosition = isRight ? place with { X = -place.X } : place;
            _advertisementTextResize.ForceRefresh();
        }

        _advertisementText.DefaultText = config.AdText;
        _advertisementText.SetKey(config.AdTextLocalizationKey);
        if (_advertisementTextBackground != null)
        {
            var (plate, bounds) = (_advertisementTextBackground.Transform, letters.Bounds);
            plate.Position = bounds.Center with { Z = plate.Position.Z };
            var size = (bounds.Size.XY() + new Vector2(25, 10)) * _inverseTrayScaler;
            plate.LocalScale = new Vector3(size, plate.LocalScale.Z);
        }
    }

    private void RecordInitialSizes()
    {
        _initialTopPanelScale = _topPanel.Transform.Parent!.LocalScale;
        _initialBottomPanelScale = _bottomPanel.Transform.Parent!.LocalScale;
        _initialScrollLimitsScale = _scrollLimitParent.LocalScale;
        foreach (var part in PartsAtTheSides)
        {
            // Scaling the tray refreshes these parts, so they need not check the screen in every frame.
            part.IsEnabled = false;
        }
    }

    private void SetUpBackgrounds()
    {
        if (TUIStyle.Instance.OrNull()?.Style.OrNull() is not { } style)
        {
            Zazoriv.LogWarning(
                CrossPromoController.Tag,
                "There currently is no Style set to choose material colours with for your tray. Is your TUIStyle scriptable asset missing a reference?"
            );
            return;
        }

        _background.OrNull()?.Material.SetColor("_Color", style.PrimaryColor);
        if (_darkenedBackgrounds is [var first, ..] && first != null)
        {
            first.Material.SetColor("_Color", style.PrimaryColor.Darken(0.5f));
            foreach (var renderer in _darkenedBackgrounds)
            {
                renderer.OrNull()?.SharedMaterial = first.SharedMaterial;
            }
        }
    }

    private void OnAspectRatioChanged(IDisplay display)
    {
        ArgumentNullException.ThrowIfNull(display);
        UpdateTrayScale(CrossPromoDrawer.CurrentConfiguration!);
    }
}
