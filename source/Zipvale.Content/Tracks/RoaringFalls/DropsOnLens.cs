/*
 * Shows water drops on the view of the player whose train passes. AddDrops creates the emitter
 * under a given parent. Trigger hangs the component's emitters in front of that train's camera
 * before the base class plays them, and Reset clears the drops that remain.
 */
using System.Numerics;
using Zipvale.Content.Trains;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Tracks.RoaringFalls;

/// <summary>Plays its particles right in front of the camera that follows the passing train.</summary>
internal sealed class DropsOnLens : ParticleTrackAttachedEventComponent
{
    /// <summary>Just beyond the camera's near plane.</summary>
    private static readonly Vector3 s_lens = new(0, 0.5f, 5);

    public static ParticleEmitter AddDrops(Transform parent) =>
        Sparks.Add(
            parent,
            "Drops on the lens",
            default,
            static drops =>
            {
                // Particles live in the emitter's space, so they stick to the moving camera. At 24
                // a second and 1.2 seconds on average, about 29 exist at once, just under the
                // limit of 30.
                drops.ShowParticle("Drop", light: 0.3f);
                (drops.Rate, drops.MaxParticles, drops.Lifetime, drops.IsInWorld) = (24, 30, (0.9f, 1.5f), false);
                (drops.Shape, drops.BoxSize, drops.Speed) = (EmitterShape.Box, new Vector3(9, 5, 0), 0);
                (drops.MinSize, drops.MaxSize, drops.Gravity) = (
                    new Vector3(0.25f),
                    new Vector3(0.6f),
                    new Vector3(0, -2.2f, 0)
                );
                drops.Colors = new Gradient(Color.White, Color.FromHex("9FE8FF"));
                drops.ColorOverLife = new Gradient(
                    Color.White.WithAlpha(0.7f),
                    Color.White.WithAlpha(0.6f),
                    Color.White.WithAlpha(0)
                );
                drops.MaxDistance = 12;
            }
        );

    public override void Trigger(VehicleBase vehicleBase)
    {
        var view = GameSceneServices.Instance.OrNull()?.GameCamerasController.GetPlayerCamerasController(vehicleBase);
        // Any missing link up to the camera ends the call before the base class runs, so no drops
        // are triggered at the emitter's old place.
        if (view.OrNull()?.CameraStateMachine.OrNull()?.PlayerCamera.OrNull() is not { } camera)
        {
            return;
        }

        foreach (var drops in _particleSystems)
        {
            drops.Transform.SetParent(camera.Transform, keepWorldPlacement: false);
            drops.Transform.LocalPosition = s_lens;
        }

        base.Trigger(vehicleBase);
    }

    public override void Reset()
    {
        base.Reset();
        // The emitters may hang on a camera and be destroyed with it, so each is checked before
        // clearing.
        _particleSystems.ForEach(static drops => drops.OrNull()?.Clear());
    }
}
