using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Tracks;

/// <summary>
/// Puts scenery beside a track and lets passing trains trigger it, for one direction of the race. The camera mostly
/// rides ahead of the train and looks back, so a joke is seen best if it begins when the train is beside it.
/// </summary>
internal sealed class Stage(TrackLayer track, TrackEvents events, Planting plants)
{
    private const string Rest = "Rest";
    private const string Speed = "SpeedMultiplier";

    /// <summary>How far past a cheering model a train is when the model stops cheering.</summary>
    private const float Farewell = 330;

    /// <summary>How far behind the train broken obstacles are restored: out of sight.</summary>
    private const float Mending = 1000;

    private static readonly Lane[] s_lanes = [Lane.Left, Lane.Right];

    private readonly AnimationController _cheering = Cheering();

    public TrackEvents Events => events;

    public TrackPlan Plan => track.Plan;

    /// <summary>A point to the plan's right of the track and above its bed, level even where the track leans.</summary>
    public Vector3 Point(float place, float side = 0, float up = 0) => Plan.Level(place, side, up);

    /// <summary>Adds an empty, upright object that faces the direction of the race, in track units.</summary>
    public Transform Mark(string name, float place, float side = 0, float up = 0)
    {
        var mark = new SceneObject(name, track.Parent).Transform;
        var forward = Plan.At(place).Forward with { Y = 0 } * events.Direction;
        mark.SetPositionAndRotation(Point(place, side, up), Rotations.Look(forward));
        return mark;
    }

    /// <summary>Adds a model whose parts move by themselves. Its scale is relative to its usual size.</summary>
    public SceneObject Add(string model, Transform parent, Vector3 at = default, float scale = 1, float seenFrom = 900)
    {
        var copy = SceneObject.Copy(Resources.Require<SceneObject>("Models/Scenery/" + model), parent);
        copy.Name = model;
        (copy.Transform.LocalPosition, copy.Transform.LocalRotation) = (at, Quaternion.Identity);
        copy.Transform.LocalScale = new Vector3(Planting.ModelScale * scale);
        Enliven(copy, model, seenFrom);
        return copy;
    }

    /// <summary>Places a model at its spot, where it cheers and plays its sound as trains pass.</summary>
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

    /// <summary>Lets a model make its cheering moves while either lane's train is between two places.</summary>
    public void Cheer(SceneObject model, float from, float to)
    {
        var animator = model.AddComponent<Animator>(animator => animator.Controller = _cheering);
        // Trains that start within the stretch have not passed its beginning, so the model cheers from the start.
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
    /// Plays a clip on an actor each time that a train passes a place; before and after that, the actor has its
    /// original pose.
    /// </summary>
    /// <param name="keepsPace">
    /// Whether the clip plays faster for a faster train. Its usual speed suits a train at 200 units a second.
    /// </param>
    /// <param name="lanes">The lanes whose trains trigger the clip; by default both.</param>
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
    /// Adds a soft obstacle to each lane, which bursts when a train hits it. `pieces` creates its particles at a given
    /// object.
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

    /// <summary>Culls a model while it is outside every player's view.</summary>
    private static void Cull(SceneObject model)
    {
        // The model's shadow and its particles can be in view before the model itself.
        const float Margin = 90;
        var culling = model.AddComponent<TavroCullingGroup>();
        culling.Reset();
        var bounds = culling._renderers.Select(static part => part.Bounds).Aggregate(static (a, b) => a.Including(b));
        var sphere = culling._sphereColliders[0];
        (sphere.Center, sphere.Radius) = (bounds.Center - model.Transform.Position, bounds.Extents.Length() + Margin);
    }

    /// <summary>
    /// Returns a controller with a layer for each lane, so that one train does not end the cheering for the other.
    /// </summary>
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
