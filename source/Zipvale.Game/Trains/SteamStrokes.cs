using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Plays a puff of steam and a sound for every stroke, in time with the wheels.</summary>
public sealed class SteamStrokes : Component
{
    /// <summary>
    /// Distance in track units between two strokes. At high speed they would run together, so a shortest pause, in
    /// seconds, separates them.
    /// </summary>
    private const float Way = 13;
    private const float ShortestPause = 0.11f;

    /// <summary>Seconds between two puffs of an engine that stands; also the longest pause between strokes.</summary>
    private const float IdlePause = 0.9f;

    internal VehicleMotion? _vehicle;
    internal Mesh? _puff;

    /// <summary>There is steam only while this emitter is on. If it is null, one that is always on is added.</summary>
    internal ParticleEmitter? _steam;

    /// <summary>The sounds of the strokes, played in turn; the first is the strongest.</summary>
    internal AudioClip[] _chuffs = [];

    private AudioSource _source = null!;
    private float _untilStroke;
    private int _stroke;

    /// <summary>Adds the emitter for the steam of a chimney.</summary>
    internal static ParticleEmitter AddSteam(SceneObject chimney, Mesh? puff) =>
        chimney.AddComponent<ParticleEmitter>(steam =>
        {
            steam.Mesh = puff;
            steam.SharedMaterial = Material.Bright;
            steam.SparesView = true;
            steam.Rate = 0;
            steam.MaxParticles = 60;
            steam.Lifetime = (0.9f, 1.7f);
            steam.Speed = (16, 26);
            steam.Angle = 14;
            steam.Drag = 0.9f;
            steam.Gravity = new Vector3(0, 6, 0);
            steam.MinSize = new Vector3(5);
            steam.MaxSize = new Vector3(8);
            steam.Rotation = (0, 360);
            steam.Spin = (-40, 40);
            steam.SizeOverLife = new Curve((0, 0.35f), (0.15f, 0.9f), (0.6f, 1.5f), (1, 0));
            steam.CastsShadow = false;
        });

    protected override void OnCreate()
    {
        if (_steam == null)
        {
            _steam = AddSteam(SceneObject, _puff);
        }

        _source = AddComponent<AudioSource>(source =>
        {
            (source.SpatialBlend, source.MinDistance, source.MaxDistance) = (1, 40, 350);
        });
    }

    protected override void Update()
    {
        var speed = _vehicle == null ? 0 : MathF.Abs(_vehicle.Speed);
        _untilStroke -= Time.DeltaTime;
        if (_untilStroke > 0)
        {
            return;
        }

        _untilStroke += speed < 2 ? IdlePause : Math.Clamp(Way / speed, ShortestPause, IdlePause);
        _stroke = (_stroke + 1) % 4;
        if (_steam!.IsEmitting)
        {
            _steam.Emit(_stroke == 0 ? 3 : 2);
        }

        if (_chuffs.Length > 0)
        {
            _source.PlayOneShot(_chuffs[_stroke % _chuffs.Length], _stroke == 0 ? 0.9f : 0.6f);
        }
    }
}
