/*
 * Sets a menu background in motion as soon as the component is created, and ends that motion when
 * it is destroyed. Init places the waves, chooses between the full and the reduced look, and fills
 * two lists with endless tweens, one for waves and one for gears; OnDestroyed kills what those
 * lists hold. Textures move through their own offsetters, which Init must prepare before
 * StartAnimation runs. StartAnimation and StopAnimation reach just these offsetters, so waves and
 * gears keep moving after a stop.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Keeps a menu's background moving: waves drift, gears turn both ways, textures scroll.</summary>
public sealed class ZVLAnimatedBackground : Component
{
    /// <summary>Seconds in which a wave drifts by its own length.</summary>
    public const float PINK_WAVE_SPEED = 7;
    public const float STRETCH_BLUR_EFFECT_HEIGHT = 1000;
    public const float ROTATION_GEAR_ALPHA = 0.7f;

    private const float GearTurnDuration = 5;

    private static readonly Vector3 FULL_Z_ROTATION = new(0, 0, 360);

    /// <summary>If false, waves and track are hidden, and the blur is stretched over their place.</summary>
    internal bool _showEverything;
    internal Transform? _blurEffect;
    internal SceneObject? _trainTrack;
    internal List<TextureOffsetter> _textureOffsetters = [];

    /// <summary>The waves, from left to right. They drift only if there are at least three.</summary>
    internal List<Transform> _pinkWaveLines = [];
    internal List<MeshRenderer> _rotatingGears_Clockwise = [];
    internal List<MeshRenderer> _rotatingGears_CounterClockwise = [];

    /// <summary>Where the waves start. Stored, because those of a copy have already drifted.</summary>
    [Stored]
    private readonly List<Vector3> _waveStarts = [];
    private readonly List<Tween> _pinkWaveLineTweeners = [];
    private readonly List<Tween> _rotatingGearsTweeners = [];
    private float _pinkLineLength;

    protected override void OnCreate()
    {
        base.OnCreate();
        Init();
        StartAnimation();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _pinkWaveLineTweeners.ForEach(static tween => tween.Kill());
        _rotatingGearsTweeners.ForEach(static tween => tween.Kill());
        _pinkWaveLineTweeners.Clear();
        _rotatingGearsTweeners.Clear();
        // An offsetter may already be destroyed when this component goes, hence the OrNull.
        _textureOffsetters.ForEach(static offsetter => offsetter.OrNull()?.CleanUp());
    }

    public void StartAnimation() => _textureOffsetters.ForEach(static offsetter => offsetter.StartMovement());

    public void StopAnimation() => _textureOffsetters.ForEach(static offsetter => offsetter.StopMovement());

    private void Init()
    {
        // In a copy, the stored starts put the drifted waves back before they are measured.
        // Otherwise the stored list is empty, Zip yields no pairs and the waves stay where they
        // are.
        foreach (var (line, start) in _pinkWaveLines.Zip(_waveStarts))
        {
            line.LocalPosition = start;
        }

        _waveStarts.Clear();
        _waveStarts.AddRange(_pinkWaveLines.Select(static line => line.LocalPosition));
        // The distance between the first two waves serves for all, so they need even spacing. With
        // waves at X -800, 0 and 800 it is 800, and each wave drifts to where its left neighbour
        // began. With fewer than three it is 0, and the tweens lead nowhere.
        _pinkLineLength =
            _pinkWaveLines.Count > 2 ? _pinkWaveLines[1].LocalPosition.X - _pinkWaveLines[0].LocalPosition.X : 0;
        foreach (var line in _pinkWaveLines)
        {
            line.SceneObject.SetActive(_showEverything);
            if (_showEverything)
            {
                _pinkWaveLineTweeners.Add(
                    Endless(line.MoveLocalXTo(line.LocalPosition.X - _pinkLineLength, PINK_WAVE_SPEED))
                );
            }
        }

        _trainTrack.OrNull()?.SetActive(_showEverything);
        if (!_showEverything && _blurEffect != null)
        {
            _blurEffect.LocalScale = _blurEffect.LocalScale with { Y = STRETCH_BLUR_EFFECT_HEIGHT };
        }

        foreach (var gear in _rotatingGears_Clockwise)
        {
            // A full turn ends in the pose in which it began, so the loop shows no jump. 360
            // degrees in 5 seconds make 72 a second.
            _rotatingGearsTweeners.Add(Endless(gear.Transform.TurnBy(FULL_Z_ROTATION, GearTurnDuration)));
        }

        foreach (var gear in _rotatingGears_CounterClockwise)
        {
            gear.Tint = gear.Tint.WithAlpha(ROTATION_GEAR_ALPHA);
            _rotatingGearsTweeners.Add(Endless(gear.Transform.TurnBy(-FULL_Z_ROTATION, GearTurnDuration)));
        }

        _textureOffsetters.ForEach(static offsetter => offsetter.Init());
    }

    private static Tween Endless(Tween tween) => tween.SetEase(Ease.Linear).SetLoops(-1);
}
