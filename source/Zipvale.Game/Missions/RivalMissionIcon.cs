using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>A rival who waits on the map. Choosing it sets up the race and starts it.</summary>
public sealed class RivalMissionIcon : Component
{
    public const float HOVER_DURATION = 1;
    public const float HINT_TIMER = 5;
    public const float DELAYED_MISSION_START_DURATION = 1;
    public const float SCALE_DURATION = 0.5f;
    public const float SELECTION_SCALE_DURATION = 0.15f;
    public const float SELECTION_SCALE_UP = 1.1f;
    public const float SELECTION_SCALE_DOWN = 1;

    private const float HoverHeight = 30;
    private const float FlipDuration = 0.25f;
    private const float SecondsBetweenPulses = 0.3f;

    /// <summary>The top level has no badge, but a rainbow border.</summary>
    public static readonly IReadOnlyDictionary<int, string> LEVEL_TO_STARS_TEMPLATE_DICTIONARY = new Dictionary<
        int,
        string
    >
    {
        [1] = "Prefabs/MissionSelection/IconLevelOneStars",
        [2] = "Prefabs/MissionSelection/IconLevelTwoStars",
        [3] = "Prefabs/MissionSelection/IconLevelThreeStars",
        [4] = "Prefabs/MissionSelection/IconLevelFourStars",
        [5] = "Prefabs/MissionSelection/IconLevelFiveStars",
        [6] = "Prefabs/MissionSelection/IconLevelSixStars",
    };

    public static readonly IReadOnlyDictionary<eTrainIDs, string> TRAIN_ID_TO_ICON_SPRITE_DICTIONARY =
        GameConstants.TRAIN_IDS_TO_CHARACTER_NAME.ToDictionary(
            static train => train.Key,
            static train => "MapMarkerIcon_" + train.Value
        );

    internal Transform _visualContainer = null!;
    internal TavroSprite _rivalIcon = null!;
    internal TavroSprite _frameSprite = null!;
    internal UIButton _button = null!;

    /// <summary>Parent of the star badge.</summary>
    internal Transform _mapMarkerContainer = null!;
    internal TapPulseHint _tapPulseHint = null!;
    internal TapPulseHint _onTappedPulseHint = null!;
    internal Transform _checkmark = null!;
    internal Material _rainbowMat = null!;
    internal Renderer _iconBorderRenderer = null!;
    internal Transform _cogRewardAnchor = null!;
    internal Transform _cogRewardAnchorParent = null!;
    internal Transform _leftCogReward = null!;
    internal Transform _rightCogReward = null!;
    internal ParticleEmitter _rewardParticles = null!;

    private readonly List<Material> _ownedMaterials = [];
    private readonly Timer _missionStartTimer = new(DELAYED_MISSION_START_DURATION);
    private Tween? _scaleTweener;
    private Tween? _hoverTween;
    private Tween? _leftPieceRewardTweener;
    private Tween? _rightPieceRewardTweener;
    private Sequence? _spinSequence;
    private Sequence? _sequence;
    private int _rewardedCogs;

    /// <summary>Stored, so that a copy of the icon can replace it.</summary>
    [Stored]
    private MissionStarsContainer? _starsContainer;
    private Action? _onMissionSelectedCallback;

    static RivalMissionIcon() => Application.WorldEmptied += static () => IsMissionSelected = false;

    /// <summary>A handler is registered at most once.</summary>
    public event Action? OnMissionSelectedCallback
    {
        add => _onMissionSelectedCallback = _onMissionSelectedCallback - value + value;
        remove => _onMissionSelectedCallback -= value;
    }

    /// <summary>Whether a rival of the current map has been chosen, after which no other can be.</summary>
    public static bool IsMissionSelected { get; internal set; }

    /// <summary>The region in which the rival stands.</summary>
    [field: NotStored]
    public MissionMap.MissionAnchor? MissionAnchor
    {
        get;
        set
        {
            field = value;
            if (value is not null)
            {
                ShowPicture();
                SetupCogReward();
                value.Button.SetEnabled(true);
            }
        }
    }

    public eTrainIDs RivalId { get; private set; }

    public int RivalLevel { get; private set; }

    public UIButton Button => _button;

    private static LoadingScreenService LoadingScreen => ApplicationServices.Instance.LoadingScreenService;

    /// <summary>The icon stays invisible until <see cref="ScaleVisual"/> shows it.</summary>
    public void Init(eTrainIDs rivalId, int rivalLevel)
    {
        (RivalId, RivalLevel) = (rivalId, rivalLevel);
        _button.ButtonFiredResponse += OnMissionSelected;
        SetupVisual();
        ScaleVisual(show: false, snap: true, onComplete: null);
        _tapPulseHint.Init(HINT_TIMER, SecondsBetweenPulses);
        _onTappedPulseHint.Init(HINT_TIMER, SecondsBetweenPulses);
        _checkmark.SceneObject.SetActive(false);
    }

    protected override void Update()
    {
        base.Update();
        _missionStartTimer.Update();
    }

    /// <summary>Also cleans up a defeated rival, which is no longer in the map's list.</summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        CleanUp();
    }

    /// <param name="onComplete">Called at the end. Touches are switched on first, unless <c>snap</c> is true.</param>
    public void ScaleVisual(bool show, bool snap, Action? onComplete)
    {
        _scaleTweener?.Complete();
        var scale = show ? 1 : 0;
        if (snap)
        {
            _visualContainer.LocalScale = new Vector3(scale);
            onComplete?.Invoke();
            return;
        }

        AudioManager.Instance.PlaySFX(show ? "ZVL2_Map_NewRival" : "ZVL2_Map_RivalLeaves");
        _scaleTweener = _visualContainer
            .ScaleTo(scale, SCALE_DURATION)
            .SetEase(show ? Ease.OutBounce : Ease.InBack)
            .OnComplete(() =>
            {
                if (!show)
                {
                    MissionAnchor?.Reset();
                }

                if (onComplete is not null)
                {
                    TouchManager.Instance.IsHandlingTouches = true;
                    onComplete();
                }
            });
    }

    public void StartHover()
    {
        _hoverTween?.Rewind();
        StopHover();
        _hoverTween = _visualContainer
            .MoveLocalYTo(HoverHeight, HOVER_DURATION)
            .SetEase(Ease.InOutQuad)
            .SetLoops(-1, LoopKind.BackAndForth);
    }

    public void StopHover() => _hoverTween?.Kill();

    public void PlayHint()
    {
        _tapPulseHint.Reset();
        _tapPulseHint.PlayHint(loop: false, isPulsing: true);
    }

    public void StartCogRewardHoverSequence()
    {
        ReparentCogRewardVisuals(_cogRewardAnchorParent);
        (_cogRewardAnchor.LocalPosition, _cogRewardAnchor.LocalScale) = (Vector3.Zero, Vector3.One);
        _cogRewardAnchor.LocalRotation = Quaternion.Identity;
        (_leftPieceRewardTweener, _rightPieceRewardTweener) = (Spin(_leftCogReward), Spin(_rightCogReward));

        static Tween Spin(Transform piece) => piece.TurnBy(new Vector3(0, 360, 0), 3).SetEase(Ease.Linear).SetLoops(-1);
    }

    /// <summary>Moves the pieces to a new parent, but keeps their place in the world. Stops their rotation.</summary>
    public void ReparentCogRewardVisuals(Transform? parent)
    {
        _cogRewardAnchor.SetParent(parent, keepWorldPlacement: true);
        _leftPieceRewardTweener?.Kill();
        _rightPieceRewardTweener?.Kill();
    }

    public void HideIcon()
    {
        _cogRewardAnchor.SceneObject.SetActive(false);
        _visualContainer.SceneObject.SetActive(false);
        _button.SetEnabled(false);
        MissionAnchor?.Button.SetEnabled(false);
    }

    /// <summary>
    /// Flips the icon over to a checkmark and hides it. Touches are off until the end, and stay off if there is no
    /// callback.
    /// </summary>
    public void PlayDefeatedRivalSequence(Action? onComplete)
    {
        var width = Transform.LocalScale.X;
        TouchManager.Instance.CancelAllTouches();
        TouchManager.Instance.IsHandlingTouches = false;
        // The child has won the pieces, so the icon no longer shows them.
        _cogRewardAnchor.SceneObject.SetActive(false);
        _spinSequence?.Kill();
        _spinSequence = new Sequence(this)
            .Append(Transform.ScaleXTo(0, FlipDuration).SetEase(Ease.Linear))
            .AppendCallback(ShowCheckmark)
            .Append(Transform.ScaleXTo(width, FlipDuration).SetEase(Ease.Linear))
            .AppendCallback(() => ScaleVisual(show: false, snap: false, onComplete));
    }

    public void OnMissionSelected()
    {
        if (IsMissionSelected)
        {
            return;
        }

        IsMissionSelected = true;
        FlowManager.Instance.ClearBackButtonAction();
        FillRunState(MissionAnchor!.TrackType);
        _scaleTweener?.Complete();
        MissionAnchor.ShowSelected();
        StopHover();
        _tapPulseHint.Stop();
        _onTappedPulseHint.PlayHint(loop: false, isPulsing: true);
        _missionStartTimer.OnDone = ShowLoadingScreen;
        _sequence = new Sequence(this)
            .Append(_visualContainer.ScaleTo(SELECTION_SCALE_UP, SELECTION_SCALE_DURATION).SetEase(Ease.OutBack))
            .Append(_visualContainer.ScaleTo(SELECTION_SCALE_DOWN, SELECTION_SCALE_DURATION).SetEase(Ease.OutExpo))
            .AppendInterval(SELECTION_SCALE_DURATION)
            .AppendCallback(_missionStartTimer.Start);
        FirstPlaySteps.Log(eTelemetryFtuxSteps.RIVAL_SELECTED);
        AudioManager.Instance.PlaySFX("ZVL2_UI_LocationSelect");
        _onMissionSelectedCallback?.Invoke();
    }

    public void CleanUp()
    {
        _button.ButtonFiredResponse -= OnMissionSelected;
        foreach (
            var tween in (ReadOnlySpan<Tween?>)
                [
                    _scaleTweener,
                    _sequence,
                    _hoverTween,
                    _leftPieceRewardTweener,
                    _rightPieceRewardTweener,
                    _spinSequence,
                ]
        )
        {
            tween?.Kill();
        }

        if (!ApplicationServices.IsInstanceNull)
        {
            LoadingScreen.OnLoadingScreenShown -= OnLoadingScreenShown;
        }

        _ownedMaterials.DestroyAll();
        _tapPulseHint.OrNull()?.CleanUp();
        _onTappedPulseHint.OrNull()?.CleanUp();
        MissionAnchor = null;
    }

    private void SetupVisual()
    {
        var ramp = ApplicationServices
            .Instance.CharactersService.CharacterDataAsset.GetData(RivalId)
            ?.MainColorRampTexture;
        Paint(_frameSprite);
        ShowPicture();
        Destroy(_starsContainer.OrNull()?.SceneObject);
        _iconBorderRenderer.IsEnabled = !LEVEL_TO_STARS_TEMPLATE_DICTIONARY.TryGetValue(RivalLevel, out var path);
        if (path is null)
        {
            _iconBorderRenderer.SharedMaterial = _ownedMaterials.AddCopy(_rainbowMat);
        }
        else if (Resources.Load<MissionStarsContainer>(path).OrNull() is { } template)
        {
            _starsContainer = SceneObject.Copy(template, _mapMarkerContainer);
            _starsContainer.Transform.LocalPosition = Vector3.Zero;
            Paint(_starsContainer.StarsContainerSprite);
        }

        void Paint(TavroSprite sprite) =>
            _ownedMaterials
                .AddCopyFor(sprite.MeshRenderer!)
                .SetTexture(GameConstants.ShaderRelated.COLOR_RAMP_TEXTURE_PROPERTY, ramp);
    }

    private void ShowPicture()
    {
        if (TRAIN_ID_TO_ICON_SPRITE_DICTIONARY.TryGetValue(RivalId, out var picture))
        {
            _rivalIcon.SwitchSprite(picture);
        }
    }

    private void SetupCogReward()
    {
        _rewardedCogs = RivalDataService.RIVAL_LEVEL_TO_REWARDED_COGS[RivalLevel];
        _leftCogReward.SceneObject.SetActive(_rewardedCogs > 0);
        _rightCogReward.SceneObject.SetActive(_rewardedCogs > 0);
        _rewardParticles.SceneObject.SetActive(_rewardedCogs > 0);
    }

    private void ShowCheckmark()
    {
        _checkmark.SceneObject.SetActive(true);
        AudioManager.Instance.PlaySFX("ZVL2_Map_CheckMark");
    }

    private void FillRunState(eTrackTypes track)
    {
        var status = ApplicationServices.Instance.GameStatusService;
        status.RivalLevel = RivalLevel;
        status.CurrentMissionReward = _rewardedCogs;
        status.TrackData = status.TrackCollection.FindByType(track);
        status.IsReversed =
            GameConstants.REVERSABLE_TRACKS.Contains(track)
            && !SaveManager.Instance.Load(track + GameConstants.TRACK_DIRECTION_ON_LAST_PLAY_SAVE_KEY, true);
        status.TrainData2 = status.TrainCollection.FindById(RivalId);
    }

    private void ShowLoadingScreen()
    {
        LoadingScreen.OnLoadingScreenShown += OnLoadingScreenShown;
        LoadingScreen.Show();
        HideIcon();
    }

    private void OnLoadingScreenShown()
    {
        LoadingScreen.OnLoadingScreenShown -= OnLoadingScreenShown;
        ApplicationServices.Instance.CharactersService.CleanUpCharacterDataAsset();
        FlowManager.Instance.TriggerAction(GameConstants.GO_TO_GAMESCENE);
    }
}
