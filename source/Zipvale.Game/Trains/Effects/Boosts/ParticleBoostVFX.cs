using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>A boost made of particles that stream from places on the train.</summary>
public abstract class ParticleBoostVFX : TrainBoostVFX
{
    /// <summary>One for each place, in order; more than there are places stay where the train is.</summary>
    internal List<ParticleEmitter> _particleSystems = [];

    /// <summary>Where they stream from.</summary>
    protected virtual IReadOnlyList<eBoostAnchor> Anchors => [eBoostAnchor.DEFAULT];

    public override void InitPosition()
    {
        base.InitPosition();
        if (_trainVisual == null || !_trainVisual.BoostAnchorsDictionary.TryGetValue(BoostType, out var places))
        {
            return;
        }

        for (var i = 0; i < Math.Min(Anchors.Count, _particleSystems.Count); i++)
        {
            if (places.GetValueOrDefault(Anchors[i]).OrNull() is { } place)
            {
                var stream = _particleSystems[i].Transform;
                stream.SetParent(place, keepWorldPlacement: false);
                stream.LocalPosition = Vector3.Zero;
            }
        }
    }

    public override void StartVFX(float duration)
    {
        base.StartVFX(duration);
        foreach (var stream in _particleSystems)
        {
            stream.Play();
        }
    }

    public override void StopVFX()
    {
        base.StopVFX();
        foreach (var stream in _particleSystems)
        {
            stream.StopEmitting();
        }
    }

    public override void Reset()
    {
        base.Reset();
        foreach (var stream in _particleSystems)
        {
            stream.Clear();
        }
    }
}
