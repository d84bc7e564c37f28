/*
 * Collects optional scenery under one handler object, which holds the list of effects with their
 * tier and player limits. Each public method gets a fresh effect component from Add, which
 * registers it with the handler, and then fills in what that effect controls. Flyer and SunFlare
 * also create the objects themselves, while Meshes and Particles take existing ones.
 */
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Game;
using static Zipvale.Game.TierService;

namespace Zipvale.Content.Tracks;

/// <summary>Decoration that weak devices leave out. Each item has a device tier above which it is shown.</summary>
internal sealed class TrackEffects
{
    public TrackVFXHandler Handler { get; } = new SceneObject("Effects").AddComponent<TrackVFXHandler>();

    public void Meshes(IEnumerable<Transform> objects, eDeviceTier above = eDeviceTier.LOW) =>
        Add<OpitonalMeshVFX>(above, isForOne: false)._optionalMeshes.AddRange(objects);

    public void Particles(IEnumerable<ParticleEmitter> emitters, eDeviceTier above = eDeviceTier.LOW) =>
        Add<OptionalParticleVFX>(above, isForOne: false)._optionalParticleSystems.AddRange(emitters);

    /// <summary>Adds a scenery model that circles through the points once every `seconds`, and returns it.</summary>
    public SceneObject Flyer(string model, float seconds, Vector3[] points, float scale = 1, bool turns = false)
    {
        // Waypoints hang on the flight and not on the flyer, because they would otherwise move
        // along with it.
        var flight = new SceneObject(model + " flight", Handler.Transform);
        var flyer = new SceneObject("Flyer", flight.Transform).Transform;
        var copy = SceneObject.Copy(Resources.Require<SceneObject>("Models/Scenery/" + model), flyer);

        // Models look along z, flyers along x.
        copy.Transform.LocalEulerAngles = new Vector3(0, 90, 0);
        copy.Transform.LocalScale = new Vector3(Planting.ModelScale * scale);
        // `points` needs at least one entry, in world coordinates; an empty array fails here.
        flyer.Position = points[0];

        // The first point is repeated at the end to close the circle: four points make five
        // waypoints. `turns` selects either rotation along the top or the Full3D path mode, never
        // both.
        var follower = flight.AddComponent<AerialPathFollower>(follower =>
        {
            (follower._flyer, follower._timeForFullCircle, follower._rotateAlongTop) = (flyer, seconds, turns);
            follower._pathMode = turns ? AerialPathFollower.ePathMode.Ignore : AerialPathFollower.ePathMode.Full3D;
            follower._paths = [.. points.Append(points[0]).Select(Waypoint)];
        });
        Add<OptionalAerialVFX>(eDeviceTier.LOW, isForOne: false)._aerialObjects.Add(follower);
        return copy;

        Transform Waypoint(Vector3 point)
        {
            var waypoint = new SceneObject("Waypoint", flight.Transform).Transform;
            waypoint.Position = point;
            return waypoint;
        }
    }

    /// <summary>Adds a lens flare for single players. The sun's light falls along the rotation's z axis.</summary>
    public void SunFlare(Quaternion light)
    {
        // Both flares are children of this object, so its rotation sets the light's direction for
        // the two lanes.
        var flares = Add<OptionalLensFlare>(eDeviceTier.LOW, isForOne: true);
        flares.Transform.Rotation = light;
        // The handler has one slot for the controller. A second call would add another controller
        // and replace this reference.
        Handler._lensFlareController = Handler.AddComponent<LensFlareController>(controller =>
            (controller._leftTrackLensFlare, controller._rightTrackLensFlare) = (Flare("Left"), Flare("Right"))
        );

        LensFlare Flare(string lane) => new SceneObject(lane, flares.Transform).AddComponent<LensFlare>();
    }

    private T Add<T>(eDeviceTier above, bool isForOne)
        where T : OptionalVFX, new()
    {
        // Limits are set before the effect joins the handler's list; callers fill its contents
        // only after this method returns.
        var effect = new SceneObject(typeof(T).Name, Handler.Transform).AddComponent<T>(effect =>
            (effect._cutVFXBelowTier, effect._singlePlayerOnly) = (above, isForOne)
        );
        Handler._optionalVFX.Add(effect);
        return effect;
    }
}
