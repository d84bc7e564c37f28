using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>An effect made of particles alone. It runs until it is stopped, and only on devices that are fast enough.</summary>
public class ParticleSystemVFX : TrainVFX
{
    internal List<ParticleEmitter> _particleSystems = [];
    internal TrainVFXController.eTrainVFX _trainVFX;
    internal TierService.eDeviceTier _cutVFXBelowTier;

    private bool _isEnabled;

    public override TrainVFXController.eTrainVFX Type => _trainVFX;

    public override void Init(TrainVisual trainVisual, TrainController? trainController)
    {
        base.Init(trainVisual, trainController);
        _isEnabled = TrainVFXController.OptionalEffectsTier >= _cutVFXBelowTier;

        // In menus a chimney smokes by itself; in a race it waits to be started.
        if (trainController != null)
        {
            Clear();
        }
    }

    public override void StartVFX(float duration)
    {
        if (!_isEnabled)
        {
            return;
        }

        base.StartVFX(duration);
        foreach (var particles in _particleSystems)
        {
            particles.Play();
        }
    }

    public override void StopVFX()
    {
        base.StopVFX();
        foreach (var particles in _particleSystems)
        {
            particles.StopEmitting();
        }
    }

    public override void Reset()
    {
        base.Reset();
        Clear();
    }

    public override void CleanUp()
    {
        base.CleanUp();
        Clear();
    }

    private void Clear()
    {
        foreach (var particles in _particleSystems)
        {
            if (particles != null)
            {
                particles.Clear();
            }
        }
    }
}
