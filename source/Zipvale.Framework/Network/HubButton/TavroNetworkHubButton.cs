using System.Globalization;
using System.Numerics;
using Zipvale.Engine;
using static Zipvale.Framework.TavroNetworkHubButtonConfig;
using static Zipvale.Framework.TavroNetworkHubButtonService;

namespace Zipvale.Framework;

/// <summary>
/// The hub button on screen: slides in and shows one app after the other. This file handles its position and status.
/// </summary>
public partial class TavroNetworkHubButton : Component
{
    internal UIButton _button = null!;
    internal Collider? _buttonCollider;
    internal TavroNetworkHubButtonUIPanel _tavroNetworkHubButtonUIPanel = null!;
    internal TavroNetworkHubButtonUIEffect _tavroNetworkHubButtonUIEffect = null!;

    /// <summary>Shows the icon. If this is null, the renderer of <see cref="_button"/> is used instead.</summary>
    internal Renderer? _buttonRenderer;

    private bool _isVisible = true;
    private LocationEntry _locationEntry = LocationEntry.Empty;

    public static int ScreenScale => Screen.Dpi > 0 ? (int)(Screen.Dpi / 132) : 1;

    public TavroNetworkHubButtonService Service { get; } = new();
    public string LocationName { get; set; } = "";
    public UIButton Button => _button;
    public Collider? ButtonCollider => _buttonCollider;
    public TavroNetworkHubButtonUIPanel TavroNetworkHubButtonUIPanel => _tavroNetworkHubButtonUIPanel;
    public TavroNetworkHubButtonStatus CurrentStatus => Service.CurrentStatus;
    public virtual float ButtonColliderWidth => 2 * (_buttonCollider.OrNull()?.Bounds.Extents.X ?? 0);
    public virtual Material? ButtonRendererMaterial => _buttonRenderer.OrNull()?.Material;

    /// <summary>Whether the button is visible; only then does it accept taps.</summary>
    public bool IsVisible
    {
        get => _isVisible;
        set
        {
            _isVisible = value;
            _button.SetActive(value);
        }
    }

    private bool IsSliding =>
        CurrentStatus is TavroNetworkHubButtonStatus.SLIDING_OUT or TavroNetworkHubButtonStatus.SLIDING_IN;

    private static TavroNetworkHubButtonManager Manager => TavroNetworkHubButtonManager.Instance;

    public void InitializeButton(LocationEntry entry, string location)
    {
        (_locationEntry, LocationName) = (entry, location);
        var shift = new Vector3(ReadOffset(entry.ButtonOffsetPercentage) / -100, 0) * Transform.LocalPosition;

        // Compensate for the shift, so that the hidden button stays at the same position.
        var panel = _tavroNetworkHubButtonUIPanel;
        var isVertical = panel._customSlideAxis == TavroNetworkHubButtonUIPanel.eSlideAxis.VERTICAL;
        panel.HiddenPositionDiff = (panel.HiddenPositionDiff - shift) * (isVertical ? Vector3.UnitY : Vector3.UnitX);
        Transform.LocalPosition += shift;
    }

    protected override void OnApplicationQuit()
    {
        base.OnApplicationQuit();
        SaveCycleSettings();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!Application.IsQuitting)
        {
            CleanUp();
        }

        _givenTextures.ForEach(Destroy);
    }

    /// <summary>Slides the button in. It stays hidden while there is no icon to show.</summary>
    public void ShowButton()
    {
        LoadCycleSettings();
        if (!CanShowButton(s_currentImageIndex))
        {
            SetNextImageIndex();
        }

        // This also finds out which icons are damaged.
        RestartIconRoutine();
        if (LoadedImageSetIndex() < 0)
        {
            SetCurrentStatus(TavroNetworkHubButtonStatus.NO_APP_ICONS_FOUND);
            HideImmediately();
        }
        else if (_button.IsEnabled && !IsSliding)
        {
            Show();
        }
    }

    public void Hide()
    {
        if (CurrentStatus != TavroNetworkHubButtonStatus.HIDDEN)
        {
            _tavroNetworkHubButtonUIEffect.StopEffect(stopAnimation: false);
            _tavroNetworkHubButtonUIPanel.Hide(playSFX: true, canPause: true, Manager.UseUnscaledTime);
        }

        CleanUp();
    }

    public void HideImmediately()
    {
        _tavroNetworkHubButtonUIEffect.StopEffect(stopAnimation: true);
        _tavroNetworkHubButtonUIPanel.HideImmediate(stopAnimation: true);
        SetCurrentStatus(TavroNetworkHubButtonStatus.HIDDEN);
        _isVisible = false;
        CleanUp();
    }

    public void CleanUp()
    {
        StopAllRoutines();
        SaveCycleSettings();
        _initialWaitDone = false;
    }

    public void SetCurrentStatus(TavroNetworkHubButtonStatus status)
    {
        Service.SetTavroNetworkHubButtonStatus(status);
        if (status == TavroNetworkHubButtonStatus.SWITCH_ICON && CanShowButton(s_currentImageIndex))
        {
            RestartIconRoutine();
        }
    }

    /// <summary>The size in pixels that an icon should have on this screen.</summary>
    public Vector3 GetButtonResolution()
    {
        var side = Manager.Configuration!.StandardImageResolution / 128 * ScreenScale * 128;
        return new Vector3(side, side, 1);
    }

    /// <exception cref="FormatException">The text is no number.</exception>
    public static float ParseFloat(string text) =>
        float.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out var number)
            ? number
            : float.Parse(text, CultureInfo.CurrentCulture);

    protected virtual void AssignRenderer() =>
        _buttonRenderer = _buttonRenderer.OrNull() ?? _button.GetComponent<Renderer>();

    /// <summary>Called when the material has new textures.</summary>
    protected virtual void RefreshRenderer() { }

    private static Vector2 ReadOffset(string? text)
    {
        try
        {
            return text?.Split(',') is [var x, var y, ..]
                ? new Vector2(ParseFloat(x), ParseFloat(y))
                : throw new FormatException();
        }
        catch (FormatException)
        {
            Zazoriv.LogWarning(nameof(TavroNetworkHubButton), $"Ignored the offset \"{text}\": it is not \"x,y\".");
            return Vector2.Zero;
        }
    }

    private void Show()
    {
        if (TavroInternetReachability.Instance.IsInternetReachable)
        {
            StartAnimation();
            Manager.LogShowButtonTelemetry();
            Manager.LogTelemetryEventWithLocation("TavroNetworkHubButton.ButtonServed");
        }
    }

    private void StartAnimation()
    {
        if (CurrentStatus == TavroNetworkHubButtonStatus.DISPLAYED)
        {
            return;
        }

        if (Apps.Count == 1)
        {
            StopAllRoutines();
        }

        SetCurrentStatus(TavroNetworkHubButtonStatus.WILL_DISPLAY);
        _tavroNetworkHubButtonUIPanel.Show(playSFX: true, canPause: true, Manager.UseUnscaledTime);
        _tavroNetworkHubButtonUIEffect.PlaySlideEffect();
    }
}
