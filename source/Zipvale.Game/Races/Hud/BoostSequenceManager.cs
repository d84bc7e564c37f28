/*
 * Drives the boost button's visuals through one cycle: the band fills during the cool-down, the
 * gates open when the boost is ready, and they close again before the band drains.
 * BeginBoostCooldown, ShowButton and BeginBoostDrain each build their tweens into _sequenceTween
 * after killing the one before, so that two phases do not pull at the same gates and band. A
 * second handle, _hintLoopSequence, holds the endless glow of a ready button and is ended
 * separately. Init must run before these phases, because it fills the material fields that they
 * animate, and CleanUp destroys those materials at the end.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// The boost button: two gates that open when the boost is ready and close under a band of light, which fills while the
/// train recovers and drains while it boosts.
/// </summary>
public class BoostSequenceManager : Component
{
    /// <summary>
    /// The boost level goes into the placeholder: level 2 gives LV_2, LV_2_ON and LV_2_OFF, and the
    /// animator must know clips of these names.
    /// </summary>
    public const string BOOST_ANIMATION_STATE_DEFAULT_TEMPLATE = "LV_{0}";
    public const string BOOST_ANIMATION_STATE_ON_TEMPLATE = "LV_{0}_ON";
    public const string BOOST_ANIMATION_STATE_OFF_TEMPLATE = "LV_{0}_OFF";

    private const string BOOST_BUTTON_UP = "BoostButton_Up";
    private const string BOOST_BUTTON_DOWN = "BoostButton_Down";
    private const string BOOST_BUTTON_GLOW_EFFECT_TEMPLATE = "BoostButton_Glow_0{0}";
    private const string MASK_SHADER_CENTER_NAME = "_MaskCenter";
    private const string CLIP_SHADER_TOP_NAME = "_PositionTop";
    private const string CLIP_SHADER_ALPHA_NAME = "_Alpha";
    private const string CLIP_SHADER_COLOR_NAME = "_Color";
    private const float GATE_OPEN_SEQUENCE_DELAY = 0.25f;
    private const float FADE_DELAY = 0.25f;

    /// <summary>
    /// Local positions of the open gates. Closed means zero for both, which is where Reset and
    /// BeginBoostDrain return them.
    /// </summary>
    private static readonly Vector3 GATE_R_OPEN_POSITION = new(-75, 0, 0);
    private static readonly Vector3 GATE_L_OPEN_POSITION = new(75, 0, 0);
    private static readonly Color BOOST_COOLDOWN_COLOR = new(0.31f, 0.76f, 1, 1);
    private static readonly Color BOOST_DRAIN_COLOR = new(1, 0.16f, 0.2f, 1);

    internal ClipPlayer _boostButtonVisualAnimator = null!;
    internal TavroSprite _boostButtonIcon = null!;
    internal EliteUIPanel _boostPanel = null!;
    internal Transform _gatesCenter = null!;
    internal Transform _rightGate = null!;
    internal Transform _leftGate = null!;
    internal ParticleEmitter _sparksParticles = null!;
    internal Renderer _rightGateRenderer = null!;
    internal Renderer _leftGateRenderer = null!;
    internal Renderer _screenRenderer = null!;
    internal Renderer _screenLightRenderer = null!;
    internal Renderer _animatedButtonRenderer = null!;

    /// <summary>One entry for each level of the boost.</summary>
    internal List<PartsToHide> _partsToHide = [];

    private int _boostLevel;
    private Sequence? _sequenceTween;
    private Sequence? _hintLoopSequence;
    private Material _leftGateCachedMaterial = null!;
    private Material _rightGateCachedMaterial = null!;
    private Material _screenCachedMaterial = null!;
    private Material _screenLightCachedMaterial = null!;
    private bool _isHuman;

    public void Init(int boostLevel, bool isHuman)
    {
        (_boostLevel, _isHuman) = (boostLevel, isHuman);
        _animatedButtonRenderer.SharedMaterial!.Color = Color.White;
        // The four fields are filled here and destroyed in CleanUp. The button's shared material
        // above is only recoloured and stays out of that clean-up.
        _leftGateRenderer.OwnMaterial(ref _leftGateCachedMaterial);
        _rightGateRenderer.OwnMaterial(ref _rightGateCachedMaterial);
        _screenLightRenderer.OwnMaterial(ref _screenLightCachedMaterial);
        _screenRenderer.OwnMaterial(ref _screenCachedMaterial);
        _screenLightCachedMaterial.SetFloat(CLIP_SHADER_TOP_NAME, 0);
        PlayClip(BOOST_ANIMATION_STATE_DEFAULT_TEMPLATE);
        HideUnusedBoostMeterVisuals();
    }

    /// <summary>Called before a restart.</summary>
    public void Reset()
    {
        // The tweens must end before the values below are set, because a running sequence would
        // move the gates and the band away again. HideButton also kills the hint loop, whose next
        // step would otherwise replace the down sprite.
        KillSequenceTween();
        HideButton();
        _rightGate.LocalPosition = _leftGate.LocalPosition = Vector3.Zero;
        MoveButtonDown();
        // The materials exist only after Init, so a reset before it skips them.
        _screenLightCachedMaterial.OrNull()?.SetFloat(CLIP_SHADER_TOP_NAME, 0);
        _screenCachedMaterial.OrNull()?.SetFloat(CLIP_SHADER_ALPHA_NAME, 0);
    }

    public void CleanUp()
    {
        KillSequenceTween();
        KillLoopTween();
        Destroy(_leftGateCachedMaterial);
        Destroy(_rightGateCachedMaterial);
        Destroy(_screenCachedMaterial);
        Destroy(_screenLightCachedMaterial);
    }

    /// <summary>Runs after the tweens, so that the mask does not trail the sliding panel.</summary>
    protected override void AfterFrameUpdate()
    {
        var center = new Vector4(_gatesCenter.Position, 0);
        _rightGateCachedMaterial.OrNull()?.SetVector(MASK_SHADER_CENTER_NAME, center);
        _leftGateCachedMaterial.OrNull()?.SetVector(MASK_SHADER_CENTER_NAME, center);
    }

    /// <summary>Starts to fill the band of light, which is full when the cool-down ends.</summary>
    public void BeginBoostCooldown(float duration)
    {
        _boostPanel.Hide(playSFX: false, triggerCallback: true);
        _screenLightCachedMaterial.SetColor(CLIP_SHADER_COLOR_NAME, BOOST_COOLDOWN_COLOR);
        KillSequenceTween();
        // The fade and the fill together last as long as the cool-down: with a duration of 5 the
        // fade takes 0.25 and the fill 4.75. Below 0.25 the fill gets no time, and the sequence
        // still lasts as long as the fade.
        _sequenceTween = new Sequence(this)
            .Append(Fade(_screenLightCachedMaterial, 1))
            .Join(Fade(_screenCachedMaterial, 1))
            .Append(Fill(1, duration - FADE_DELAY));
    }

    /// <summary>Called when the boost is ready.</summary>
    public void ShowButton()
    {
        if (
            !ApplicationServices.IsInstanceNull
            && ApplicationServices.Instance.TierService.CurrentTier == TierService.eDeviceTier.HIGH
        )
        {
            _sparksParticles.Play();
        }

        if (_isHuman)
        {
            AudioManager.Instance.PlaySFX(GameConstants.BOOST_READY_SFX);
        }

        KillSequenceTween();
        KillLoopTween();
        // A shortened cool-down ends before the band is full.
        _screenLightCachedMaterial.SetFloat(CLIP_SHADER_TOP_NAME, 1);
        // The gates and both fades run side by side for 0.25 seconds, and the up sprite follows
        // when they are done.
        _sequenceTween = new Sequence(this)
            .Append(_rightGate.MoveLocalTo(GATE_R_OPEN_POSITION, GATE_OPEN_SEQUENCE_DELAY))
            .Join(_leftGate.MoveLocalTo(GATE_L_OPEN_POSITION, GATE_OPEN_SEQUENCE_DELAY))
            .Join(Fade(_screenCachedMaterial, 0))
            .Join(Fade(_screenLightCachedMaterial, 0))
            .AppendCallback(MoveButtonUp);
        PlayClip(BOOST_ANIMATION_STATE_ON_TEMPLATE);

        // One round takes 1.25 seconds: the up sprite for 0.5, then the glow frames 1 to 3 for
        // 0.25 each. A loop count of -1 repeats it without end, so it runs until KillLoopTween is
        // called.
        _hintLoopSequence = new Sequence(this).AppendCallback(MoveButtonUp).AppendInterval(0.5f);
        for (var glow = 1; glow <= 3; glow++)
        {
            // Declared inside the loop so that each callback captures its own name. One variable
            // shared by the rounds would show the last frame three times.
            var frame = string.Format(BOOST_BUTTON_GLOW_EFFECT_TEMPLATE, glow);
            _hintLoopSequence.AppendCallback(() => _boostButtonIcon.SwitchSprite(frame)).AppendInterval(0.25f);
        }

        _hintLoopSequence.SetLoops(-1);
    }

    /// <summary>Called when the boost was pressed.</summary>
    public void HideButton()
    {
        PlayClip(BOOST_ANIMATION_STATE_OFF_TEMPLATE);
        StopHint();
    }

    /// <summary>
    /// Ends the hint but leaves the gates and the animator alone. The icon keeps the frame that the
    /// loop showed last.
    /// </summary>
    public void StopHint()
    {
        _sparksParticles.StopEmitting();
        KillLoopTween();
    }

    public void BeginBoostDrain(float duration)
    {
        // The hint loop has to end here, since its callbacks would put the up and glow sprites
        // back over the down sprite.
        KillLoopTween();
        KillSequenceTween();
        _screenLightCachedMaterial.SetColor(CLIP_SHADER_COLOR_NAME, BOOST_DRAIN_COLOR);
        // Three steps share the duration: the gates close in 0.25, the band fades in during 0.25,
        // and the drain gets the rest. A duration of 3 leaves 2.5 for the drain; at 0.5 or less
        // the drain gets no time, and the first two steps still take their 0.5.
        _sequenceTween = new Sequence(this)
            .AppendCallback(MoveButtonDown)
            .Append(_rightGate.MoveLocalTo(Vector3.Zero, GATE_OPEN_SEQUENCE_DELAY))
            .Join(_leftGate.MoveLocalTo(Vector3.Zero, GATE_OPEN_SEQUENCE_DELAY))
            .Append(Fade(_screenLightCachedMaterial, 1))
            .Join(Fade(_screenCachedMaterial, 1))
            .Append(Fill(0, duration - GATE_OPEN_SEQUENCE_DELAY - FADE_DELAY));
    }

    public void MoveButtonUp() => _boostButtonIcon.SwitchSprite(BOOST_BUTTON_UP);

    public void MoveButtonDown() => _boostButtonIcon.SwitchSprite(BOOST_BUTTON_DOWN);

    public void Pause() => _sequenceTween?.Pause();

    public void Resume() => _sequenceTween?.Play();

    private void HideUnusedBoostMeterVisuals()
    {
        // The level is the index itself, so level 0 takes the first entry. A level beyond the list
        // gives null, and then nothing is hidden.
        foreach (var part in _partsToHide.ElementAtOrDefault(_boostLevel)?._toHide ?? [])
        {
            part.SetActive(false);
        }
    }

    private void PlayClip(string template) => _boostButtonVisualAnimator.Play(string.Format(template, _boostLevel));

    private static Tween Fade(Material material, float alpha) =>
        material.FloatTo(CLIP_SHADER_ALPHA_NAME, alpha, FADE_DELAY);

    /// <summary>
    /// The linear ease keeps the band in step with the time that has passed. Callers subtract their
    /// earlier steps from the duration, which may go below zero, hence the clamp.
    /// </summary>
    private Tween Fill(float level, float seconds) =>
        _screenLightCachedMaterial.FloatTo(CLIP_SHADER_TOP_NAME, level, MathF.Max(seconds, 0)).SetEase(Ease.Linear);

    /// <summary>
    /// Clearing the handle makes a second call harmless and keeps Pause and Resume away from a dead
    /// sequence.
    /// </summary>
    private void KillSequenceTween()
    {
        _sequenceTween?.Kill();
        _sequenceTween = null;
    }

    private void KillLoopTween()
    {
        _hintLoopSequence?.Kill();
        _hintLoopSequence = null;
    }

    [Serializable]
    public sealed class PartsToHide
    {
        internal List<SceneObject> _toHide = [];
    }
}
