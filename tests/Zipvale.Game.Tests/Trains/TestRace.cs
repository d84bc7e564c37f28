/*
 * Sets up a whole race scene around one train for tests to drive. The constructor builds the
 * track, then the scene services and the HUD, then the train, and places it last, because each
 * step uses the ones before. Tests act through Press and the train's SetState, and read State,
 * Laps and the HUD.
 */
using Zipvale.Content.Races;
using Zipvale.Content.Tracks;
using Zipvale.Engine;

namespace Zipvale.Game.Tests.Trains;

/// <summary>A train on the start line of a real track, with everything that it has in a race.</summary>
internal sealed class TestRace
{
    public TestRace(GameEnums.eTrainIDs id = GameEnums.eTrainIDs.BRANNOK, bool isHuman = true)
    {
        EngineRacingStats.InitializeStaticDictionaries();
        ApplicationServices.Instance.GameStatusService.GameMode = GameEnums.eGameModes.SINGLE_PLAYER;
        // High enough that a test of fifty laps never reaches the last one.
        ApplicationServices.Instance.GameStatusService.LapCount = 99;
        var layer = new TrackLayer(TrackPlans.FunnelTunnel, new SceneObject("Track").Transform);
        new TrackEvents(layer)
            .Start()
            .Jump(2591, 3131, 2871)
            .Plunge(3791, 5208, GameEnums.eAutoPilotTypes.TRACK_DROP)
            .Tunnel(5480, 6260);
        Track = layer.Finish();
        Track.Load();
        Track.Initialize();

        var scene = new SceneObject("Race");
        // The controller and the HUD service are made first because the scene services below refer
        // to both.
        var race = scene.AddComponent<RaceController>(rules => rules._raceContext = scene.AddComponent<RaceContext>());
        var ui = scene.AddComponent<GameUIService>(service => RaceHudContent.Build(scene, service));
        scene.AddComponent<GameSceneServices>(services =>
        {
            services._raceController = race;
            services._timeScaleService = scene.AddComponent<TimeScaleService>();
            services._gameUIService = ui;
            services._gameCamerasController = scene.AddComponent<GameCamerasController>();
            services._gameSceneAudioService = scene.AddComponent<GameSceneAudioService>();
            services._playerEvaluationService = scene.AddComponent<PlayerEvaluationService>();
        });
        // Laps counts triggers of the lap event on lane 0, the same lane that the train gets
        // below.
        Track.GetTrackAttachedEventComponent<LapTrackAttachedEventComponent>(0)!.TrackAttachedEvent!.OnTriggered += (
            _,
            _
        ) => Laps++;
        Train = RaceTrain.Build(id, Track.GetRaceLane(0)!, isHuman);
        ui.Init();
        ui.SetupRaceUI();
        Hud = ui.PlayerOneRaceUI;
        // The train needs its HUD before it is placed, since placing already enters a state.
        Train.PlayerRaceUI = Hud;
        race._trainControllerLeft = Train;
        Place();
    }

    public RaceUtilities Track { get; }

    public TrainController Train { get; }

    public PlayerRaceUI Hud { get; }

    public int Laps { get; private set; }

    /// <summary>
    /// Null as long as the train has no current state.
    /// </summary>
    public string? State => Train.TrainMovementContext.CurrentState.OrNull()?.StateId;

    public void Place() => RaceTrain.Place(Train);

    /// <summary>
    /// Goes straight to the player controls and so bypasses the keyboard.
    /// </summary>
    public void Press(PlayerControls.ePlayerInput input) => Hud.PlayerControls.TriggerPlayerAction(input);
}
