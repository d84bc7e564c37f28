using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Tracks;

/// <summary>
/// Puts scenery beside a track and lets passing trains set it off, for one direction of the race. The camera mostly
/// rides ahead of the train and looks back: a joke is seen best when it begins as the train comes abreast.
/// </summary>
internal sealed class Stage(TrackLayer track, TrackEvents events, Planting plants)
{
    private const string Rest = "Rest";
    private const string Speed = "SpeedMultiplier";

    /// <summary>How far behind the train a friend goes on cheering.</summary>
    private const float Farewell = 330;

    /// <summary>How far behind the train what it broke is whole again: out of sight.</summary>
    private const float Mending = 1000;

    private static readonly Lane[] s_lanes = [Lane.Left, Lane.Right];

    private readonly AnimationController _cheering = Cheering();

    public TrackEvents Events => events;

    public TrackPlan Plan => track.Plan;

    /// <summary>
    /// A point so far to the plan's right of the track and above its bed, level whatever the track's lean.
    /// </summary>
    public Vector3 Point(float place, float side = 0, float up = 0) => Plan.Level(place, side, up);

    /// <summary>An empty, upright object in track units that looks the way of the race.</summary>
    public Transform Mark(string name, float place, float side = 0, float up = 0)
    {
        var mark = new SceneObject(name, track.Parent).Transform;
        var forward = Plan.At(place).Forward with { Y = 0 } * events.Direction;
        mark.SetPositionAndRotation(Point(place, side, up), Rotations.Look(forward));
        return mark;
    }

    /// <summary>A model whose parts move by themselves, at so many times its usual size.</summary>
    public SceneObject Add(string model, Transform parent, Vector3 at = default, float scale = 1, float seenFrom = 900)
    {
        var copy = SceneObject.Copy(Resources.Require<SceneObject>("Models/Scenery/" + model), parent);
        copy.Name = model;
        (copy.Transform.LocalPosition, copy.Transform.LocalRotation) = (at, Quaternion.Identity);
        copy.Transform.LocalScale = new Vector3(Planting.ModelScale * scale);
        Enliven(copy, model, seenFrom);
        return copy;
    }

    /// <summary>Stands a model at its spot, where it cheers and is heard as trains pass.</summary>
    public SceneObject Place(Spot spot)
    {
        var angle = spot.Angle + spot.Watch * MathF.Sign(spot.Side) * events.Direction;
        var model =
            plants.Place(spot.Model, spot.Place, spot.Side, angle, spot.Scale, spot.Radius, spot.Up).OrNull()
            ?? throw new MissingResourceException(spot.Model);
        Enliven(model, spot.Model, spot.SeenFrom);
        Cull(model);
        if (MovingModel.CanCheer(spot.Model))
        {
            Cheer(model, events.Before(spot.Place, spot.Notice), events.After(spot.Place, Farewell));
        }

        if (spot.Sound is { } sound)
        {
            events.Sound(sound, events.Before(spot.Place, spot.Notice / 3));
        }

        return model;
    }

    /// <summary>Lets a model make the moves that wait for a train while either is between two places.</summary>
    public void Cheer(SceneObject model, float from, float to)
    {
        var animator = model.AddComponent<Animator>(animator => animator.Controller = _cheering);
        // Trains that start within the stretch have not passed its beginning.
        var isAtStart = MathF.Min(from, to) < events.StartLine && MathF.Max(from, to) > events.StartLine;
        foreach (var lane in s_lanes)
        {
            var (rest, cheer) = (Rest + lane, nameof(Cheer) + lane);
            animator.Play(isAtStart ? cheer : rest);
            TrackEvents.Add<AnimatorTrackAttachedEventComponent>(
                events.On(lane, model.Name, from, to),
                friend =>
                {
                    (friend._animator, friend._initAnimationName) = (animator, isAtStart ? cheer : rest);
                    (friend._animationName, friend._endAnimationName) = (cheer, rest);
                }
            );
        }
    }

    /// <summary>
    /// Plays a clip on an actor each time that a train passes a place; before and after it the actor is as it was
    /// found.
    /// </summary>
    /// <param name="keepsPace">The clip is timed for a train that makes 200 units a second, and runs as fast as the
    /// train.</param>
    /// <param name="lanes">Whose trains set it off; by default both lanes'.</param>
    public void Act(Transform actor, AnimationClip clip, float place, bool keepsPace = false, Lane[]? lanes = null)
    {
        const float Fade = 0.15f;
        var states = new AnimationController(clip.Name).AddParameter(Speed, AnimatorParameterType.Float, 1);
        var rest = states.AddState(Rest);
        var act = states.AddTriggeredState(nameof(Act), clip, Speed, Fade);
        states.Layers[0].AddTransition(new AnimationTransition(act, rest) { ExitTime = 1 });
        var animator = actor.AddComponent<Animator>(animator => animator.Controller = states);
        foreach (var lane in lanes ?? s_lanes)
        {
            TrackEvents.Add<AnimatorTrackAttachedEventComponent>(
                events.On(lane, clip.Name, place),
                cue =>
                {
                    (cue._animator, cue._initAnimationName, cue._animationName) = (animator, Rest, nameof(Act));
                    (cue._smoothTransition, cue._multiplySpeedWithTrainVelocity) = (true, keepsPace);
                }
            );
        }
    }

    /// <summary>Plays particles anew each time that a train passes a place.</summary>
    public void Burst(float place, params ParticleEmitter[] particles) =>
        events.At(particles[0].Name, place, passed => AddParticles(passed, particles));

    public static void AddParticles(TrackAttachedEvent to, params ParticleEmitter[] particles) =>
        TrackEvents.Add<ParticleTrackAttachedEventComponent>(to, burst => burst._particleSystems = [.. particles]);

    /// <summary>
    /// Something soft on each lane that its train bursts into `pieces`, which are made at a given object.
    /// </summary>
    public void Obstacles(
        string model,
        float place,
        float scale,
        string sound,
        Func<Transform, ParticleEmitter[]> pieces
    )
    {
        // From the middle of a train to its nose, and on to the middle of the obstacle.
        const float Reach = 24;
        foreach (var lane in s_lanes)
        {
            var mark = Mark(model, place);
            mark.Position = Plan.At(place, lane).Position;
            var hit = events.On(lane, model, events.Before(place, Reach), events.After(place, Mending));
            TrackEvents.Add<BreakableObstacleTrackAttachedComponent>(
                hit,
                obstacle =>
                    (obstacle._mound, obstacle._particleSystems) = (Add(model, mark, scale: scale), [.. pieces(mark)])
            );
            TrackEvents.AddSound(hit, sound, isForAll: true);
        }
    }

    /// <summary>Adds one component to the events of both lanes between two places.</summary>
    public void Share(TrackAttachedEventComponent component, float from, float to) =>
        events.Between(component.Name, from, to, passed => passed._trackAttachedEventComponents.Add(component));

    /// <summary>Lets the parts of a copy of a model move by themselves.</summary>
    public static void Enliven(SceneObject copy, string model, float seenFrom = 900)
    {
        foreach (var renderer in copy.GetComponentsInChildren<MeshRenderer>(includeInactive: true))
        {
            renderer.MaxDistance = seenFrom;
        }

        if (MovingModel.HasMoves(model))
        {
            copy.AddComponent<MovingModel>(moving => moving._model = model);
        }
    }

    /// <summary>Leaves a model out while it is far from every player's view.</summary>
    private static void Cull(SceneObject model)
    {
        // Its shadow and what it throws are seen before it is.
        const float Margin = 90;
        var culling = model.AddComponent<TavroCullingGroup>();
        culling.Reset();
        var bounds = culling._renderers.Select(static part => part.Bounds).Aggregate(static (a, b) => a.Including(b));
        var sphere = culling._sphereColliders[0];
        (sphere.Center, sphere.Radius) = (bounds.Center - model.Transform.Position, bounds.Extents.Length() + Margin);
    }

    /// <summary>A layer for each lane, so that the train in front does not end what the one behind has begun.</summary>
    private static AnimationController Cheering()
    {
        var states = new AnimationController(nameof(Cheer));
        var clip = new AnimationClip(nameof(Cheer), 1, isLooping: true).Float(
            "",
            static (model, _) => model.GetComponent<MovingModel>()!.Cheer(),
            (0, 1)
        );
        foreach (var lane in s_lanes)
        {
            var layer = states.AddLayer(lane.ToString());
            layer.AddState(Rest + lane);
            layer.AddState(nameof(Cheer) + lane, clip);
        }

        return states;
    }
}
