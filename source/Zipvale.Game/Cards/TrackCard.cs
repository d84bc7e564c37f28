using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameConstants;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>
/// A track on the carousel: its picture, which becomes a film while the card is lit, in a frame of the track's colour.
/// Tracks that run both ways have a switch for their direction.
/// </summary>
public sealed class TrackCard : ZVLScrollerElement
{
    public const string TRACK_BORDER_RAMP_PATH = "Textures/ColorRamps_Board/";
    public const string RED_RAMP = "Red_ColorRamp";
    public const string BLUE_RAMP = "Blue_ColorRamp";
    public const string ORANGE_RAMP = "Orange_ColorRamp";
    public const string GREEN_RAMP = "Green_ColorRamp";
    public const string YELLOW_RAMP = "Yellow_ColorRamp";

    /// <summary>Added to the render queues of a lit card's materials, so that the card covers its neighbours.</summary>
    public const int RENDER_QUEUE_BOOST = 5;

    /// <summary>The folder of the tracks' films; each film is named by its identifier.</summary>
    public const string VideoPath = "Videos/Tracks/";

    private static readonly Dictionary<eTrackPreviewBorderColors, string> COLOR_ID_TO_RAMP = new()
    {
        [eTrackPreviewBorderColors.GREEN] = TRACK_BORDER_RAMP_PATH + GREEN_RAMP,
        [eTrackPreviewBorderColors.RED] = TRACK_BORDER_RAMP_PATH + RED_RAMP,
        [eTrackPreviewBorderColors.ORANGE] = TRACK_BORDER_RAMP_PATH + ORANGE_RAMP,
        [eTrackPreviewBorderColors.BLUE] = TRACK_BORDER_RAMP_PATH + BLUE_RAMP,
        [eTrackPreviewBorderColors.YELLOW] = TRACK_BORDER_RAMP_PATH + YELLOW_RAMP,
    };

    internal TrackSelectionVideoController? _trackSelectionVideoController;
    internal BoundedText? _boundedText;
    internal Renderer _titleRenderer = null!;
    internal Renderer _trackNameRenderer = null!;
    internal Renderer _trackImage = null!;
    internal List<Renderer> _borderRenderers = [];
    internal List<Renderer> _metalPieces = [];
    internal UIToggleButton? _reversedUIButton;
    internal TavroSprite? _reversedIcon;
    internal Material _borderMaterial = null!;
    internal Material _titleMaterial = null!;
    internal Material _metalMaterial = null!;

    private readonly List<Material> _materialCopies = [];
    private readonly CoveredMaterials _preFocusLostRenderQueues = new();
    private bool _areRenderQueuesBoosted;
    private View? _trackSelectionView;
    private ZVLTrackDataItem? _zvlTrackDataItem;
    private AssetReference<VideoResource>? _videoReference;

    public void Initialize(ZVLTrackDataItem data)
    {
        _zvlTrackDataItem = data;
        _trackImage.SharedMaterial = Resources.Load<Material>(TRACK_IDS_TO_STILL_IMAGE_RESOURCE_PATH[data.TrackTypeID]);
        SetUpBordersAndTitle(data);

        _videoReference?.Release();
        _videoReference = new(VideoPath + TRACK_IDS_TO_TRACK_SELECTION_VIDEO_RESOURCE_GUID[data.TrackTypeID]);
        _videoReference.LoadAsync().Completed += OnVideoLoaded;
        SetUpReversedToggle(data);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        CleanUp();
        _materialCopies.DestroyAll();
        _trackSelectionView.OrNull()?.UnregisterObserver(this);
        _reversedUIButton.OrNull()?.UnregisterObserver(this);
        _videoReference?.Release();
        (_trackSelectionView, _zvlTrackDataItem, _videoReference) = (null, null, null);
    }

    /// <summary>Also stops the film if this is the colour of dimmed cards, and otherwise plays it.</summary>
    public override void SetOverrideColor(Color colour, float overrideValue)
    {
        base.SetOverrideColor(colour, overrideValue);
        var isLit = !colour.IsNear(ColorRelated.SCROLLER_ITEM_DISABLED_COLOR);
        if (isLit != _areRenderQueuesBoosted)
        {
            _areRenderQueuesBoosted = isLit;
            foreach (var material in _overrideMaterials)
            {
                material.OrNull()?.Queue += isLit ? RENDER_QUEUE_BOOST : -RENDER_QUEUE_BOOST;
            }
        }

        // A dimmed card does not react to its direction button, which may be hidden behind the lit card.
        _reversedUIButton.OrNull()?.SetActive(isLit);
        if (isLit)
        {
            _trackSelectionVideoController.OrNull()?.Play();
        }
        else
        {
            _trackSelectionVideoController.OrNull()?.Stop();
        }
    }

    public override void OnNotify(ISubject subject, object? args)
    {
        base.OnNotify(subject, args);
        switch (subject)
        {
            case View { State: ViewStateId.Opening }:
                _preFocusLostRenderQueues.Uncover();
                break;
            case View { State: ViewStateId.FocusLosing }:
                _preFocusLostRenderQueues.Cover(_overrideMaterials);
                break;
            case UIToggleButton toggle when _zvlTrackDataItem is { } track && track.IsReversed != toggle.ButtonOn:
                AudioManager.Instance.PlaySFX("ZVL2_UI_GenericButton");
                track.IsReversed = toggle.ButtonOn;
                Input.IgnoreSecondTap();
                break;
        }
    }

    private void SetUpBordersAndTitle(ZVLTrackDataItem data)
    {
        if (
            !COLOR_ID_TO_RAMP.TryGetValue(data.TrackPreviewBorderColor, out var path)
            || Resources.Load<Texture2D>(path) is not { } ramp
        )
        {
            return;
        }

        var shader = Shader.Find(ShaderRelated.ZVL_SPRITE_SHADER_PATH)!;
        var (border, title, metal) = (Copy(_borderMaterial), Copy(_titleMaterial), Copy(_metalMaterial));
        border.SetTexture(ShaderRelated.COLOR_RAMP_TEXTURE_PROPERTY, ramp);
        title.SetTexture(ShaderRelated.COLOR_RAMP_TEXTURE_PROPERTY, ramp);
        (metal.Shader, metal.Queue) = (shader, metal.Queue);
        _borderRenderers.ForEach(renderer => renderer.SharedMaterial = border);
        _metalPieces.ForEach(renderer => renderer.SharedMaterial = metal);
        _titleRenderer.SharedMaterial = title;
        _trackImage.SharedMaterial = Copy(_trackImage.SharedMaterial!);
        _trackImage.SharedMaterial.Shader = shader;
        _trackNameRenderer.SharedMaterial = Copy(_trackNameRenderer.SharedMaterial!);

        if (_boundedText != null && CoreServices.TryGet<ILocalizationService>(out var localization))
        {
            _boundedText.UpdateText(localization.GetText(TRACK_IDS_TO_LOCALIZATION_KEY[data.TrackTypeID], "") ?? "");
        }
    }

    private void SetUpReversedToggle(ZVLTrackDataItem data)
    {
        if (_reversedUIButton == null || _reversedIcon == null)
        {
            return;
        }

        _reversedUIButton.SceneObject.SetActive(data.IsReversable);
        if (data.IsReversable)
        {
            _reversedIcon.MeshRenderer!.SharedMaterial = Copy(_reversedIcon.MeshRenderer.SharedMaterial!);
            _reversedIcon.UsingOriginalMaterial = false;
            _reversedUIButton.RegisterObserver(this);
            _reversedUIButton.SetButtonOn(false);
            data.IsReversed = false;
        }
    }

    private void OnVideoLoaded(AsyncOperation load)
    {
        load.Completed -= OnVideoLoaded;
        if (IsDestroyed)
        {
            return;
        }

        if (_videoReference?.Asset.OrNull() is { } video && _trackSelectionVideoController != null)
        {
            _trackSelectionVideoController.Init(video);
            if (_trackSelectionVideoController.VideoMaterialCopy is { } material)
            {
                // Boost this material like the card's others, or a later reset would lower its queue too far.
                material.Queue += _areRenderQueuesBoosted ? RENDER_QUEUE_BOOST : 0;
                _overrideMaterials.Add(material);
            }
        }

        if (
            !FlowManager.IsInstanceNull
            && FlowManager.Instance.CurrentView.OrNull() is { Key: TRACK_SELECTION_VIEW_KEY } view
        )
        {
            _trackSelectionView = view;
            view.RegisterObserver(this);
        }
    }

    /// <summary>Returns a copy that belongs to this card and takes its colour override.</summary>
    private Material Copy(Material source)
    {
        var copy = _materialCopies.AddCopy(source);
        _overrideMaterials.Add(copy);
        return copy;
    }
}
