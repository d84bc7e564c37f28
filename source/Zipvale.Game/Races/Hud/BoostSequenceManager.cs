using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// The boost button: two gates that open when the boost is ready and close over a band of light, which fills while the
/// train recovers and drains while it boosts.
/// </summary>
public class BoostSequenceManager : Component
{
    private const float GATE_OPEN_SEQUENCE_DELAY = 0.25f;
    private const float OpenGate = 75;
    private const float GlowRhythm = 1.25f;

    private static readonly Color BOOST_COOLDOWN_COLOR = new(0.31f, 0.76f, 1, 1);
    private static readonly Color BOOST_DRAIN_COLOR = new(1, 0.16f, 0.2f, 1);

    internal TavroSprite _boostButtonIcon = null!;
    internal TavroSprite _band = null!;
    internal List<SceneObject> _levels = [];
    internal ParticleEmitter? _sparksParticles;

    private Tween? _sequenceTween;
    private Tween? _hintLoopSequence;
    private bool _isHuman;

    public void Init(int boostLevel, bool isHuman)
    {
        _isHuman = isHuman;
        for (var i = 0; i < _levels.Count; i++)
        {
            _levels[i].SetActive(i <= boostLevel);
        }
    }

    /// <summary>The boost is ready.</summary>
    public void ShowButton()
    {
        Kill();
        if (_isHuman)
        {
            AudioManager.Instance.PlaySFX(GameConstants.BOOST_READY_SFX);
        }

        _sparksParticles.OrNull()?.Play();
        ShowBand(0);
        _boostButtonIcon.SwitchSprite("BoostButton_Up");
        _hintLoopSequence = Tweens.Float(0, 4, GlowRhythm, Glow, this).SetEase(Ease.Linear).SetLoops(-1);
    }

    /// <summary>The boost was pressed.</summary>
    public void HideButton()
    {
        _sparksParticles.OrNull()?.StopEmitting();
        _hintLoopSequence?.Kill();
        _hintLoopSequence = null;
        _boostButtonIcon.SwitchSprite("BoostButton_Down");
    }

    public void BeginBoostDrain(float duration) => Run(1, 0, duration, BOOST_DRAIN_COLOR);

    public void BeginBoostCooldown(float duration) => Run(0, 1, duration, BOOST_COOLDOWN_COLOR);

    public void Reset()
    {
        Kill();
        HideButton();
        ShowBand(0);
    }

    private void Run(float from, float to, float duration, Color color)
    {
        Kill();
        HideButton();
        _band.Color = color;
        _sequenceTween = Tweens.Float(from, to, duration, ShowBand, this).SetEase(Ease.Linear);
    }

    private void ShowBand(float level) => _band.Transform.LocalScale = new Vector3(level, level, 1);

    private void Glow(float phase) =>
        _boostButtonIcon.SwitchSprite(
            (int)phase switch
            {
                1 => "BoostButton_Glow_01",
                2 => "BoostButton_Glow_02",
                3 => "BoostButton_Glow_03",
                _ => "BoostButton_Up",
            }
        );

    private void Kill()
    {
        _sequenceTween?.Kill();
        _hintLoopSequence?.Kill();
        (_sequenceTween, _hintLoopSequence) = (null, null);
    }
}
