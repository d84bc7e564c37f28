/*
 * Animates the main menu's entrance and exit. StartIntro either shows everything at once or parks
 * both buttons at their hidden anchors and starts the clash sequence, whose callbacks run OnClash
 * on impact and IntroFinished at the end. StartOutro hides the panels, sends the buttons back to
 * the hidden anchors and then starts the GoOn routine. The base scales must be set before the
 * intro, since each deformation is computed from them.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Intro and outro: the two player buttons fly in and clash, and everything slides out again.</summary>
public sealed partial class MainMenuView
{
    public const float ELITE_PANEL_ANIMATION_DURATION = 0.5f;
    public const float MAIN_MENU_OUTRO_TIMER = 0.5f;
    public const float PLAYER_ICONS_CLASH_START_DELAY = 0.25f;
    public const float PLAYER_ICONS_CLASH_DURATION = 0.8f;
    /// <summary>
    /// Horizontal distance of each button from x = 0 at impact: player one stops at -165 and player
    /// two at 165.
    /// </summary>
    public const float PLAYER_ICONS_CLASH_DISTANCE_IPAD = 165;
    public const float PLAYER_ICONS_CLASH_DISTANCE_IPHONE = 185;
    public const float PLAYER_ICONS_CLASH_MOMENTUM_DISTANCE = 30;
    public const float PLAYER_ICONS_CLASH_DEFORM_RATIO_MIN = 0.7f;
    public const float PLAYER_ICONS_CLASH_DEFORM_RATIO_MAX = 1.05f;
    public const float WHITE_FLASH_ALHPA_MEDIUM = 0.3f;
    public const float WHITE_FLASH_FADE = 1;

    private const float BounceDuration = 0.12f;
    private const float SettleDuration = 0.4f;
    private const float RestDuration = 0.25f;
    private const float IntroPanelDuration = 1;

    internal List<EliteUIPanel> _introElitePanels = [];
    internal List<UIPanel> _introPanels = [];
    internal Transform _playerOneShownAnchor = null!;
    internal Transform _playerOneHiddenAnchor = null!;
    internal Transform _playerTwoShownAnchor = null!;
    internal Transform _playerTwoHiddenAnchor = null!;
    internal ParticleEmitter? _clashSparks;
    internal MeshRenderer? _whiteFlashMeshRenderer;
    internal AudioClip? _preClashSFX;
    internal AudioClip? _clashSFX;

    /// <summary>
    /// The undeformed scale. Squash factors multiply this value rather than the current scale, so
    /// repeated intros do not accumulate deformation.
    /// </summary>
    private Vector3 _p1BaseScale;
    private Vector3 _p2BaseScale;
    private Tween? _whiteFlashStartTweener;
    private Sequence? _introPlayerIconAnimationSequence;

    /// <summary>Set from the choice of a button until the next action is triggered.</summary>
    private Sequence? _outroPlayerIconAnimationSequence;
    /// <summary>
    /// Null until StartIntro fetches it, or if there is no renderer; WhiteFlashAlpha then reads 0
    /// and ignores writes.
    /// </summary>
    private Material? _cacheWhiteFlashMaterial;

    private Transform P1Transform => _onePlayerButton.Transform;

    private Transform P2Transform => _twoPlayerButton.Transform;

    /// <summary>
    /// The setter clamps at 0 because the OutBack easing overshoots its target, which would take a
    /// fade towards 0 into negative alpha.
    /// </summary>
    private float WhiteFlashAlpha
    {
        get => _cacheWhiteFlashMaterial.OrNull()?.Color.A ?? 0;
        set =>
            _cacheWhiteFlashMaterial.OrNull()?.Color = _cacheWhiteFlashMaterial!.Color.WithAlpha(MathF.Max(value, 0));
    }

    private void StartIntro()
    {
        _touchBlocker.OrNull()?.SetActive(PlayIntro);
        _cacheWhiteFlashMaterial = _whiteFlashMeshRenderer.OrNull()?.Material;
        // Skipping the intro still ends in IntroFinished, so both paths reach the same final step.
        if (!PlayIntro)
        {
            ShowPanels(0);
            IntroFinished();
            return;
        }

        _whiteFlashMeshRenderer.OrNull()?.IsEnabled = true;
        // A fade left from an earlier intro would write the same alpha as the new one. The new
        // fade lasts 1 second and the clash comes after 0.25 + 0.8 = 1.05 seconds, so it has ended
        // before OnClash raises the alpha again.
        _whiteFlashStartTweener?.Kill();
        _whiteFlashStartTweener = FadeWhiteFlash(WHITE_FLASH_FADE);
        // The hints are rewound before WaitOutside, so the starting pose has the last word on the
        // buttons' transforms.
        _playerOneInactiveHintTweener?.Rewind();
        _playerTwoInactiveHintTweener?.Rewind();
        WaitOutside(P1Transform, _playerOneHiddenAnchor, _p1BaseScale);
        WaitOutside(P2Transform, _playerTwoHiddenAnchor, _p2BaseScale);
        StartClashAnimation();
    }

    private static void WaitOutside(Transform button, Transform anchor, Vector3 baseScale)
    {
        // The world placement is dropped and the local position zeroed, which puts the button
        // exactly on its anchor. It flies in at 0.7 of its height and full width.
        button.SetParent(anchor, keepWorldPlacement: false);
        button.LocalPosition = Vector3.Zero;
        button.LocalScale = baseScale * new Vector3(1, PLAYER_ICONS_CLASH_DEFORM_RATIO_MIN, 1);
    }

    private void StartClashAnimation()
    {
        var distance =
            GenericFunctions.DeviceType == GameEnums.eDeviceType.IPAD
                ? PLAYER_ICONS_CLASH_DISTANCE_IPAD
                : PLAYER_ICONS_CLASH_DISTANCE_IPHONE;
        // The bounce goes further inwards than the impact: 165 - 30 = 135 on an iPad, 185 - 30 =
        // 155 otherwise.
        var crushed = distance - PLAYER_ICONS_CLASH_MOMENTUM_DISTANCE;
        // Reverses the flight's deformation: 0.7 of the width and 1.05 of the height, as if the
        // buttons were pressed together sideways.
        var squeeze = new Vector3(PLAYER_ICONS_CLASH_DEFORM_RATIO_MIN, PLAYER_ICONS_CLASH_DEFORM_RATIO_MAX, 1);

        _introPlayerIconAnimationSequence?.Kill();
        AudioManager.Instance.PlaySFX(_preClashSFX);
        // Append starts a step after the previous one, and Join runs alongside it. Impact comes at
        // 1.05 seconds, the bounce ends at 1.17, settling at 1.57 and the rest at 1.82, when
        // IntroFinished runs. The shown anchors' positions are read while the sequence is built,
        // so moving an anchor later does not change the targets.
        _introPlayerIconAnimationSequence = new Sequence(this)
            .AppendInterval(PLAYER_ICONS_CLASH_START_DELAY)
            .Append(Move(P1Transform, new Vector2(-distance, 0), PLAYER_ICONS_CLASH_DURATION, Ease.InExpo))
            .Join(Move(P2Transform, new Vector2(distance, 0), PLAYER_ICONS_CLASH_DURATION, Ease.InExpo))
            .AppendCallback(OnClash)
            .Append(Move(P1Transform, new Vector2(-crushed, 0), BounceDuration, Ease.OutExpo))
            .Join(Move(P2Transform, new Vector2(crushed, 0), BounceDuration, Ease.OutExpo))
            .Join(P1Transform.ScaleTo(_p1BaseScale * squeeze, BounceDuration).SetEase(Ease.OutExpo))
            .Join(P2Transform.ScaleTo(_p2BaseScale * squeeze, BounceDuration).SetEase(Ease.OutExpo))
            .AppendCallback(() => AudioManager.Instance.PlaySFX(_clashSFX))
            .Append(Move(P1Transform, _playerOneShownAnchor.Position.XY(), SettleDuration, Ease.OutBack))
            .Join(Move(P2Transform, _playerTwoShownAnchor.Position.XY(), SettleDuration, Ease.OutBack))
            .Join(P1Transform.ScaleTo(_p1BaseScale, SettleDuration).SetEase(Ease.OutBack))
            .Join(P2Transform.ScaleTo(_p2BaseScale, SettleDuration).SetEase(Ease.OutBack))
            .Join(FadeWhiteFlash(SettleDuration).SetEase(Ease.OutBack))
            .AppendInterval(RestDuration)
            .AppendCallback(IntroFinished);
    }

    private void OnClash()
    {
        _clashSparks.OrNull()?.Play();
        _whiteFlashMeshRenderer.OrNull()?.IsEnabled = true;
        // The alpha stays at 0.3 during the 0.12 second bounce, until the settling step fades it
        // to 0.
        WhiteFlashAlpha = WHITE_FLASH_ALHPA_MEDIUM;
        // The panels get 1 second from the impact at 1.05, so they can still be moving when
        // IntroFinished runs at 1.82.
        ShowPanels(IntroPanelDuration);
    }

    private void ShowPanels(float duration)
    {
        foreach (var panel in _introElitePanels)
        {
            panel.AnimationDuration = duration;
            panel.Show(playSFX: false, triggerCallback: true);
        }

        ShowIntroPanels(duration);
    }

    private void ShowIntroPanels(float duration)
    {
        foreach (var panel in _introPanels)
        {
            panel.AnimationDuration = duration;
            panel.Show(playSFX: true, canPause: true, useUnscaledTime: false);
        }
    }

    private void StartOutro()
    {
        // Touches are blocked and the hint timer is stopped before anything moves, so neither can
        // interfere with the buttons on their way out.
        _touchBlocker.OrNull()?.SetActive(true);
        _hintTimer.Stop();
        foreach (var panel in _introElitePanels)
        {
            panel.Hide(ELITE_PANEL_ANIMATION_DURATION, playSFX: false, triggerCallback: true);
        }

        foreach (var panel in _introPanels)
        {
            panel.Hide(ELITE_PANEL_ANIMATION_DURATION, playSFX: true, canPause: true, useUnscaledTime: false);
        }

        // The panels hide in 0.5 seconds, as long as the buttons' move, so both are done when GoOn
        // starts. Lengthening just the panels' time would let GoOn begin while they are still
        // sliding.
        _outroPlayerIconAnimationSequence = new Sequence(this)
            .Append(Move(P1Transform, _playerOneHiddenAnchor.Position.XY(), MAIN_MENU_OUTRO_TIMER, Ease.InExpo))
            .Join(Move(P2Transform, _playerTwoHiddenAnchor.Position.XY(), MAIN_MENU_OUTRO_TIMER, Ease.InExpo))
            .AppendCallback(() => StartRoutine(GoOn()));
        HubButton.Remove();
    }

    private Tween FadeWhiteFlash(float duration) =>
        Tweens.Float(() => WhiteFlashAlpha, alpha => WhiteFlashAlpha = alpha, 0, duration, this);

    /// <summary>
    /// The depth is read when the tween is created, not when it starts. Each move in a sequence
    /// therefore keeps the Z that the button had when the sequence was built.
    /// </summary>
    private static Tween Move(Transform button, Vector2 place, float duration, Ease ease) =>
        button.MoveTo(new Vector3(place, button.Position.Z), duration).SetEase(ease);
}
