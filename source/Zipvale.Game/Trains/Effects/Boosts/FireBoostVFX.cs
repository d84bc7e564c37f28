/*
 * Hangs the engine's two flame groups on its wheels, copies two template emitters onto the wheels
 * of each wagon, and drives them all through one list. Init puts the engine's emitters into that
 * list and InitPosition appends the wagons' copies; starting, stopping, pausing and resetting then
 * act on the whole list. CleanUp takes the groups off the train again and empties the list.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Flames shoot from the wheels of the engine and of every wagon.</summary>
public class FireBoostVFX : TrainBoostVFX
{
    internal List<ParticleEmitter> _fireParticles = [];

    /// <summary>The originals from which the wagons' copies are made.</summary>
    internal ParticleEmitter _fireVertical = null!;
    internal ParticleEmitter _fireHorizontal = null!;
    /// <summary>
    /// Home of the two wheel groups while they hang on no train.
    /// </summary>
    internal Transform _vfxContainer = null!;
    internal Transform _leftWheelGroup = null!;
    internal Transform _rightWheelGroup = null!;

    private readonly List<ParticleEmitter> _fireParticleSystems = [];
    /// <summary>
    /// Count of wagons already handled, which is also the index of the next one to handle.
    /// </summary>
    private int _wagonsOnFire;

    public override GameEnums.eBoostTypes BoostType => GameEnums.eBoostTypes.FLASH_FIRE;

    public override void Init(TrainVisual trainVisual, TrainController? trainController)
    {
        base.Init(trainVisual, trainController);
        StopVFX();
        _fireParticleSystems.AddRange(_fireParticles);
    }

    public override void InitPosition()
    {
        if (_trainVisual == null)
        {
            return;
        }

        // Without world placement the group keeps its local offset, now relative to the wheel.
        // AddFlames reads that same offset for the wagons.
        _leftWheelGroup.SetParent(
            BoostAnchorOf(_trainVisual, eBoostAnchor.FIRE_BOOST_LEFT_WHEEL),
            keepWorldPlacement: false
        );
        _rightWheelGroup.SetParent(
            BoostAnchorOf(_trainVisual, eBoostAnchor.FIRE_BOOST_RIGHT_WHEEL),
            keepWorldPlacement: false
        );

        // A train is placed again at every restart; its wagons keep the flames that they have.
        for (; _trainController != null && _wagonsOnFire < _trainController.Wagons.Count; _wagonsOnFire++)
        {
            // With three wagons the first placement counts from 0 to 3, and the next one adds
            // nothing; had two more joined, just indexes 3 and 4 would get flames. A wagon without
            // a visual is counted too, so it is not looked at again.
            if (_trainController.Wagons[_wagonsOnFire].TrainVisual is { } wagon)
            {
                AddFlames(
                    "WagonLeftWheelGroup",
                    _leftWheelGroup,
                    BoostAnchorOf(wagon, eBoostAnchor.FIRE_BOOST_LEFT_WHEEL)
                );
                AddFlames(
                    "WagonRightWheelGroup",
                    _rightWheelGroup,
                    BoostAnchorOf(wagon, eBoostAnchor.FIRE_BOOST_RIGHT_WHEEL)
                );
            }
        }
    }

    public override void StartVFX(float duration)
    {
        base.StartVFX(duration);
        _fireParticleSystems.Play();
    }

    public override void StopVFX()
    {
        base.StopVFX();
        // Flames already in the air burn out by themselves, whereas Reset removes them at once.
        _fireParticleSystems.StopEmitting();
    }

    public override void Reset()
    {
        base.Reset();

        // Clears the flames at once, because paused ones would never burn out.
        _fireParticleSystems.StopAndClear();
    }

    public override void PauseVFX()
    {
        base.PauseVFX();
        if (_isActive)
        {
            _fireParticleSystems.Pause();
        }
    }

    public override void ResumeVFX()
    {
        base.ResumeVFX();
        // Without this check, resuming would light the flames of a train that is not boosting.
        if (_isActive)
        {
            _fireParticleSystems.Play();
        }
    }

    public override void CleanUp()
    {
        base.CleanUp();
        if (_vfxContainer != null)
        {
            // The groups are children of the train's wheels, so they are taken back before the
            // train goes its own way.
            _leftWheelGroup.OrNull()?.SetParent(_vfxContainer, keepWorldPlacement: false);
            _rightWheelGroup.OrNull()?.SetParent(_vfxContainer, keepWorldPlacement: false);
        }

        // Init appends to this list, so leftovers would be driven along with the next train's
        // flames.
        _fireParticleSystems.Clear();
    }

    /// <summary>Adds flames to a wagon's wheel, in the same place as on the engine's wheel.</summary>
    private void AddFlames(string name, Transform engineGroup, Transform wheel)
    {
        var group = new SceneObject(name, wheel).Transform;
        group.LocalPosition = engineGroup.LocalPosition;
        foreach (var template in (ReadOnlySpan<ParticleEmitter>)[_fireVertical, _fireHorizontal])
        {
            var flames = SceneObject.Copy(template, group);
            // The group already carries the offset from the wheel; an offset of the template's own
            // would be added to it.
            flames.Transform.LocalPosition = Vector3.Zero;
            _fireParticleSystems.Add(flames);
        }
    }
}
