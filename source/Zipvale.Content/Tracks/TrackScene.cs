using System.Collections;
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Content.Tracks;

/// <summary>
/// The base of all tracks' scenes. It builds the ground, lanes, plants, friends and events, in steps so short that the
/// game keeps running. Each track adds its air, its set pieces, and its lists of models beside the track.
/// </summary>
internal abstract class TrackScene(TrackPlan plan) : SceneRecipe
{
    protected TrackPlan Plan => plan;

    protected Transform Land { get; private set; } = null!;

    protected Terrain Terrain { get; private set; } = null!;

    protected Planting Plants { get; private set; } = null!;

    /// <summary>Set before <see cref="BuildSetPieces"/> is called.</summary>
    protected TrackLayer Track { get; private set; } = null!;

    protected TrackEffects Effects { get; private set; } = null!;

    /// <summary>
    /// Set before <see cref="BuildSetPieces"/> is called. Its events are for the direction of the coming race.
    /// </summary>
    protected Stage Stage { get; private set; } = null!;

    protected abstract Spot[] Spots { get; }

    protected abstract (Crop Crop, Func<Vector2, float, float> Density)[] Growth { get; }

    /// <summary>Models of set pieces, to be read on a worker thread like the others.</summary>
    protected virtual IEnumerable<string> MoreModels => [];

    /// <summary>
    /// Meshes that set pieces put among the plants or throw as particles, read on a worker thread too.
    /// </summary>
    protected virtual IEnumerable<string> MoreMeshes => [];

    protected virtual bool IsReversable => false;

    /// <summary>The shots that present the track; the last should end at the gate.</summary>
    protected abstract Shot[] FlyBy { get; }

    /// <summary>Cameras that <see cref="TrackEvents.Watch"/> can cut to.</summary>
    protected virtual Vista[] Vistas => [];

    public sealed override IEnumerator BuildInSteps()
    {
        CheckThatTheLapCloses();
        ReadModels();
        Effects = new TrackEffects();
        var light = AddLight(AddAir());
        yield return null;
        Land = new SceneObject("Land") { Layer = GameLayers.Landscape }.Transform;
        var map = new TrackMap(plan);
        Terrain = Shape(map);
        Plants = new Planting(map, Terrain, Land);
        foreach (var spot in Spots)
        {
            var at = plan.At(spot.Place).Beside(spot.Side);
            Plants.Reserve(new Vector2(at.X, at.Z), spot.Radius);
        }

        Plants.Reserve(Flat(plan.At(StartGate.Place).Position), 50);
        Reserve();

        // Ground and plants are generated on worker threads, since they take most of the time.
        var ground = Task.Run(() => Terrain.Build());
        var growth = Task.Run(() => Array.ForEach(Growth, crop => Plants.Scatter(crop.Crop, crop.Density)));
        yield return null;
        MovingModel.Prepare();
        yield return null;
        Track = new TrackLayer(plan, Land);
        yield return null;
        foreach (var _ in new Railway(Track).Build())
        {
            yield return null;
        }

        yield return Task.WhenAll(ground, growth);
        Task.WaitAll(ground, growth);
        foreach (var piece in ground.Result)
        {
            Ground.Show(piece, Land, castsShadow: false).Layer = GameLayers.Landscape;
        }

        var isReversed =
            IsReversable
            && !ApplicationServices.IsInstanceNull
            && ApplicationServices.Instance.GameStatusService.IsReversed;
        Stage = new Stage(Track, new TrackEvents(Track, isReversed), Plants);
        for (var steps = BuildSetPieces(); steps.MoveNext(); )
        {
            yield return steps.Current;
        }

        foreach (var spot in Spots)
        {
            Stage.Place(spot);
            yield return null;
        }

        Plants.OfferByTier(GetType().Name);
        foreach (var _ in Plants.Show())
        {
            yield return null;
        }

        Mirror.LeaveOutDetails(Land);
        AddEvents(new TrackEvents(Track));
        if (IsReversable)
        {
            yield return null;
            AddEvents(new TrackEvents(Track, isReversed: true));
        }

        yield return null;
        Finish(light);
    }

    protected abstract (Atmosphere Air, Light Sun) AddAir();

    protected abstract Terrain Shape(TrackMap map);

    /// <summary>Reserves places without plants, in addition to the spots.</summary>
    protected virtual void Reserve() { }

    /// <summary>Builds what only this track has; may yield after each step to continue in the next frame.</summary>
    protected virtual IEnumerator BuildSetPieces()
    {
        yield break;
    }

    /// <summary>Adds the track's events for trains and cameras; called once for each direction.</summary>
    protected abstract void AddEvents(TrackEvents events);

    protected static Vector2 Flat(Vector3 point) => new(point.X, point.Z);

    private static AmbientLightController AddLight((Atmosphere Air, Light Sun) day) =>
        day.Air.AddComponent<AmbientLightController>(light =>
        {
            (light._ambientMode, light._skyColor, light._equatorColor, light._groundColor) = day.Air.Ambience;
            light._mainLight = day.Sun;
        });

    private void Finish(AmbientLightController light)
    {
        var (left, right) = (
            new CameraRig(plan, "Left cameras", away: 1),
            new CameraRig(plan, "Right cameras", away: -1)
        );
        var race = Track.Finish(IsReversable);
        (race._leftCameraStateMachineController, race._rightCameraStateMachineController) = (
            left.Machine,
            right.Machine
        );
        foreach (var vista in Vistas)
        {
            left.Film(vista, half: -1);
            right.Film(vista, half: 1);
        }

        race._racePreviewCameraSegments = left.FilmFlyBy(FlyBy);
        (race._raceGate, race._reversedRaceGateAnchor) = (StartGate.Build(plan), StartGate.Anchor(plan, direction: -1));
        (race._ambientLightController, race._trackVFXHandler) = (light, Effects.Handler);
    }

    private void CheckThatTheLapCloses()
    {
        var gap = plan.At(plan.Length - 0.01f).Position - plan.At(0).Position;
        if (!plan.IsOpen && gap.Length() > 1)
        {
            Zazoriv.LogError(
                "Tracks",
                $"The lap of {GetType().Name} does not close: it ends at x {gap.X:0}, z {gap.Z:0}."
            );
        }
    }

    private void ReadModels()
    {
        foreach (var model in Spots.Select(static spot => spot.Model).Union(MoreModels).Union(StartGate.Models))
        {
            Resources.LoadAsync<SceneObject>("Models/Scenery/" + model);
        }

        foreach (var model in Growth.SelectMany(static crop => crop.Crop.Models).Union(MoreMeshes))
        {
            Resources.LoadAsync<Mesh>("Models/Scenery/" + model);
            Resources.LoadAsync<Mesh>($"Models/Scenery/{model}.far");
        }
    }
}
