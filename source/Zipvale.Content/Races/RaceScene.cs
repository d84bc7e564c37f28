/*
 * Builds the object tree of a race and joins its components by filling their fields. The root
 * carries the scene's view and holds the loading manager and the services object, under which the
 * controllers, the state machine and the cameras hang. Build creates the services in turn, taking
 * the state machine from AddStates and the two players' cameras from AddViews. The HUD comes last,
 * because it is handed the UI service that must exist by then.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Races;

/// <summary>What every race has, whatever the track: its rules, its states, the players' views and the HUD.</summary>
[SceneName("GameScene")]
internal sealed class RaceScene : SceneRecipe
{
    protected override void Build()
    {
        var root = new SceneObject("GameScene");
        root.AddComponent<GameSceneView>(view => view._loadingManager = Add<GameSceneLoadingManager>(root.Transform));
        var services = Add<GameSceneServices>(root.Transform);
        var holder = services.Transform;
        services._raceController = Add<RaceController>(holder);
        services._raceController._raceContext = AddStates(holder);
        services._raceController._rubberbandController = Add<RubberbandController>(holder);
        services._timeScaleService = Add<TimeScaleService>(holder);
        services._gameUIService = Add<GameUIService>(holder);
        services._gameCamerasController = AddViews(holder);
        services._gameSceneAudioService = Add<GameSceneAudioService>(holder);
        services._playerEvaluationService = Add<PlayerEvaluationService>(holder);
        services._reflectionService = Add<ReflectionService>(holder);
        RaceHudContent.Build(root, services._gameUIService);
    }

    /// <summary>
    /// The states are components on the machine's own object. INIT leads to PREVIEW, then START,
    /// then RACING through `_nextRaceStateId`; NONE, RACING and END get no successor here.
    /// </summary>
    private static RaceContext AddStates(Transform parent)
    {
        var machine = Add<RaceContext>(parent);
        State<RaceNoneState>(eRaceStateId.NONE);
        State<RaceInitState>(eRaceStateId.INIT)._nextRaceStateId = eRaceStateId.PREVIEW;
        State<RacePreviewState>(eRaceStateId.PREVIEW)._nextRaceStateId = eRaceStateId.START;
        State<RaceStartState>(eRaceStateId.START)._nextRaceStateId = eRaceStateId.RACING;
        State<RaceRacingState>(eRaceStateId.RACING);
        var end = State<RaceEndState>(eRaceStateId.END);
        (end._raceWon, end._raceLost) = (ScreenParts.Sound("RaceWon"), ScreenParts.Sound("RaceLost"));
        return machine;

        // Sets the id in AddComponent's callback and appends the state to States, so the list
        // keeps the order of the calls above, from NONE to END.
        T State<T>(eRaceStateId id)
            where T : RaceBaseState, new()
        {
            var state = machine.AddComponent<T>(state => state._raceStateId = id);
            machine.States.Add(state);
            return state;
        }
    }

    private static GameCamerasController AddViews(Transform parent)
    {
        var cameras = Add<GameCamerasController>(parent);
        cameras._screenDivisionController = Add<ScreenDivisionController>(cameras.Transform);
        // The views stand 20 apart, while a disc reaches only 1.5 from the centre of its view.
        // Both cameras draw the same layer, so this distance alone keeps the tints apart.
        cameras._playerCamerasControllers = [AddView(cameras.Transform, -10), AddView(cameras.Transform, 10)];
        return cameras;
    }

    /// <summary>Adds a player's view, so far from the other that each camera sees only its own tints.</summary>
    private static PlayerCamerasController AddView(Transform parent, float x)
    {
        var view = Add<PlayerCamerasController>(parent);
        view.Transform.LocalPosition = new Vector3(x, 0, 0);
        view._screenFXCamera = view.AddComponent<Camera>(static camera =>
        {
            (camera.IsOrthographic, camera.OrthographicSize, camera.Aspect) = (true, 1, 1);
            (camera.ClearMode, camera.Depth) = (ClearMode.Depth, 1);
            (camera.LayerMask, camera.IsEnabled) = (1 << GameLayers.Tints, false);
        });
        // Starting at 0 keeps the middle clear out to radius 0.45. Starting at 1, as in the next
        // call, tints the whole view evenly.
        view._vignetteController = AddTint(view.Transform, alphaInMiddle: 0);
        view._fullScreenVignetteController = AddTint(view.Transform, alphaInMiddle: 1);
        return view;
    }

    /// <summary>
    /// Adds a disc that covers the view. Its tint grows from `alphaInMiddle` to full strength at the view's edges.
    /// </summary>
    private static VignetteController AddTint(Transform view, float alphaInMiddle)
    {
        // With 24 corners, the straight sides of the outer ring come no nearer to the centre than
        // 1.5 × cos 7.5°, about 1.49. That lies beyond 1.41, the distance to the corners of a view
        // that reaches 1 each way.
        const int Corners = 24;
        var vertices = new List<Vector3>();
        var colors = new List<Color32>();
        var triangles = new List<int>();
        foreach (
            var (radius, alpha) in ((float, float)[])[(0, alphaInMiddle), (0.45f, alphaInMiddle), (1.1f, 1), (1.5f, 1)]
        )
        {
            for (var corner = 0; corner < Corners; corner++)
            {
                var (sine, cosine) = MathF.SinCos(MathF.Tau * corner / Corners);
                // `vertices.Count - corner` is the index at which this ring starts, and the
                // remainder joins the last corner to the first. In the second ring, corner 23 has
                // `here` 47 and `next` 47 - 23 + 0 = 24.
                var (here, next) = (vertices.Count, vertices.Count - corner + (corner + 1) % Corners);
                if (radius > 0)
                {
                    // Two triangles join this side to the same side of the ring before, 24 indices
                    // lower: corner 0 of the second ring gives 0, 24, 25 and 0, 25, 1. The first
                    // ring has none before it, so it adds only vertices.
                    triangles.AddRange([here - Corners, here, next, here - Corners, next, next - Corners]);
                }

                vertices.Add(new Vector3(sine * radius, cosine * radius, 1));
                colors.Add(new Color32(255, 255, 255, (byte)(alpha * 255)));
            }
        }

        var tint = new SceneObject("Tint", view) { Layer = GameLayers.Tints };
        var disc = new Mesh
        {
            Vertices = [.. vertices],
            Colors = [.. colors],
            Triangles = [.. triangles],
        };
        tint.AddComponent<MeshFilter>(filter => filter.SharedMesh = disc);
        var pane = tint.AddComponent<MeshRenderer>(static pane =>
            (pane.SharedMaterial, pane.CastsShadow) = (new Material("Zipvale/Glow"), false)
        );
        return tint.AddComponent<VignetteController>(vignette => vignette._renderer = pane);
    }

    private static T Add<T>(Transform parent)
        where T : Component, new() => new SceneObject(typeof(T).Name, parent).AddComponent<T>();
}
