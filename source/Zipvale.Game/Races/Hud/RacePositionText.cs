using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>One side's medal on the HUD: first or second, jumping when the lead changes.</summary>
public class RacePositionText : Component
{
    private const float POSITION_TEXT_ENLARGE_SCALE = 1.7f;
    private const float POSITION_TEXT_SHRINK_SCALE = 1.25f;
    private const float PulseDuration = 0.5f;

    /// <summary>Holds both pictures, and is scaled by the pulses.</summary>
    internal Transform _pulseAnchor = null!;
    internal LocalizedSprite _firstPositionTextLocalizedSprite = null!;
    internal LocalizedSprite _secondPositionTextLocalizedSprite = null!;
    internal ParticleEmitter? _particleBurst;

    /// <summary>The medal's position in a race of two players.</summary>
    internal Transform _multiPlayerAnchor = null!;

    private Tween? _pulse;

    public void Hide() => SceneObject.SetActive(false);

    public void Show(bool isFirst)
    {
        SceneObject.SetActive(true);
        _firstPositionTextLocalizedSprite.SceneObject.SetActive(isFirst);
        _secondPositionTextLocalizedSprite.SceneObject.SetActive(!isFirst);
    }

    public void SetAlpha(float alpha)
    {
        _firstPositionTextLocalizedSprite.GetComponent<TavroSprite>()!.Alpha = alpha;
        _secondPositionTextLocalizedSprite.GetComponent<TavroSprite>()!.Alpha = alpha;
    }

    public void MoveToMultiPlayerAnchor() => Transform.Position = _multiPlayerAnchor.Position;

    /// <summary>
    /// Lets the medal pulse. A hidden one does so too, so that it has the right size when the controls change sides.
    /// </summary>
    public void Pulse(bool isFirst)
    {
        if (isFirst && SceneObject.IsActive)
        {
            _particleBurst.OrNull()?.Play();
        }

        _pulse?.Kill();
        _pulse = _pulseAnchor
            .ScaleTo(isFirst ? POSITION_TEXT_ENLARGE_SCALE : POSITION_TEXT_SHRINK_SCALE, PulseDuration)
            .SetEase(Ease.OutElastic);
    }

    public void Reset()
    {
        _pulse?.Kill();
        _pulseAnchor.LocalScale = Vector3.One;
        Hide();
    }
}
