/*
 * Runs an endless race between a player's train and a rival, and swaps both when the corner button
 * is pressed. Start sets up the game, the scene services and the track once, then calls Begin.
 * Begin builds the trains, HUD and camera and starts a countdown that ends in Go, and from there
 * each completed lap comes back through OnLapCompleted. BringOtherTrain takes down what Begin
 * built and schedules Begin again, so whatever Begin adds has to be removed there.
 */
using System.Numerics;
using Zipvale.Content.Races;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Showcases;

/// <summary>
/// Lap after lap: a countdown, a green light, and the time at the line. The button in the corner brings another train,
/// each with another kind of boost.
/// </summary>
internal sealed class DriveRace : Component
{
    private const float CountdownDelay = 1.5f;
    private const float TimeShown = 4;

    private static readonly GameEnums.eTrainIDs[] s_trains =
    [
        GameEnums.eTrainIDs.VOREN,
        GameEnums.eTrainIDs.PELDOR,
        GameEnums.eTrainIDs.TULKA,
        GameEnums.eTrainIDs.DUMLO,
        GameEnums.eTrainIDs.ROSKA,
    ];

    private GameSceneServices _services = null!;
    private RaceHud? _hud;
    /// <summary>
    /// Only ever grows, and is reduced to an index where it is used.
    /// </summary>
    private int _turn;
    private float _lapBegan;
    private float _bestLap = float.MaxValue;

    protected override void Start()
    {
        // Comes first, since the lines below already use the application services.
        ShowcaseGame.Start();
        ApplicationServices.Instance.GameStatusService.GameMode = GameEnums.eGameModes.SINGLE_PLAYER;
        EngineRacingStats.InitializeStaticDictionaries();
        _services = SceneObject.AddComponent<GameSceneServices>(services =>
        {
            services._raceController = AddComponent<RaceController>();
            services._timeScaleService = AddComponent<TimeScaleService>();
            services._gameUIService = AddComponent<GameUIService>();
            services._gameCamerasController = AddComponent<GameCamerasController>();
            services._gameSceneAudioService = AddComponent<GameSceneAudioService>();
        });
        // Subscribed here and not in Begin, because the race controller outlives the trains and a
        // second handler would count each lap twice.
        _services.RaceController.LapCompleted += OnLapCompleted;
        AudioManager.Instance.SetMusicAsLooping(true);
        AudioManager.Instance.PlayMusic(GameConstants.TRACK_MUSIC[GameEnums.eTrackTypes.FUNNEL_TUNNEL]);
        RaceUtilities.Instance!.Load();
        Begin();
    }

    /// <summary>Puts two trains on the start line and counts down.</summary>
    private void Begin()
    {
        var track = RaceUtilities.Instance!;
        track.Reset();
        track.Initialize();
        var child = RaceTrain.Build(s_trains[_turn % s_trains.Length], track.GetRaceLane(0)!, isHuman: true);
        // The rival is the next train in the list, wrapping at the end: at turn 4 the player has
        // ROSKA and the rival VOREN.
        var rival = RaceTrain.Build(s_trains[(_turn + 1) % s_trains.Length], track.GetRaceLane(1)!, isHuman: false);
        (child.RaceLane!.TrackSide, rival.RaceLane!.TrackSide) = (RaceLane.eTrackSide.LEFT, RaceLane.eTrackSide.RIGHT);
        _hud = new RaceHud(child.TrainId);
        // Each round has a new HUD, so its button needs a new handler.
        _hud.OtherTrain.Pressed += BringOtherTrain;
        child.PlayerRaceUI = _hud.Player;
        _services._gameUIService._raceMeter = _hud.Meter;
        (_services.RaceController._trainControllerLeft, _services.RaceController._trainControllerRight) = (
            child,
            rival
        );
        _services.GameCamerasController._playerCamerasControllers = [PlayerView.Add(child, away: -1)];
        rival.AddComponent<Companion>(companion => (companion._train, companion._child) = (rival, child));
        RaceTrain.Place(child);
        RaceTrain.Place(rival);
        _hud.Player.PlayerControls.Reset();
        child.SetState(eTrainStateID.RACE_START);
        _hud.Countdown.StartCountdown(() => Go(child, rival), CountdownDelay);
    }

    private void Go(TrainController child, TrainController rival)
    {
        _lapBegan = Time.Now;
        _services.GameCamerasController.PlayAnimatorState(child.Vehicle!, Animator.HashOf("FREE"));
        // The rival's boost is fixed in advance at the velocity of zone 1. It is set before the
        // state changes to INITIAL_BOOST.
        rival.EngineRacingStats.InitialBoostResultVelocity = EngineRacingStats.VelocityOfZone(1);
        child.SetState(eTrainStateID.INITIAL_BOOST);
        rival.SetState(eTrainStateID.INITIAL_BOOST);
    }

    private void OnLapCompleted(TrainController train)
    {
        // Each lap is a race of its own.
        train._totalDistance = 0;
        // The distance above is reset for both trains, but only the player's laps are timed and
        // shown. The pattern also gives up when there is no HUD.
        if (!train.IsHuman || _hud is not { LapTime: var sign })
        {
            return;
        }

        var seconds = Time.Now - _lapBegan;
        (_lapBegan, _bestLap) = (Time.Now, MathF.Min(_bestLap, seconds));
        AudioManager.Instance.PlaySFX("ZVL2_IG_Lap");
        // The cast comes before the division, so minutes are whole: 75.34 seconds give 75 / 60 = 1
        // and a rest of 15.34, shown as 1:15.3.
        sign.Text = $"{(int)seconds / 60}:{seconds % 60:00.0}";
        sign.Color = seconds <= _bestLap ? Color.FromHex("FFD54A") : Color.White;
        sign.Transform.LocalScale = Vector3.Zero;
        sign.Transform.ScaleTo(1, 0.5f).SetEase(Ease.OutBack);
        // The delay counts from the start of the lap sign's growth, so the sign shrinks away four
        // seconds after the line was crossed.
        sign.Transform.ScaleTo(0, 0.3f).SetDelay(TimeShown);
    }

    private void BringOtherTrain()
    {
        // Two fingers at once bring one train.
        _hud!.OtherTrain.Pressed -= BringOtherTrain;
        _turn++;
        Destroy(_hud.Player.SceneObject);
        foreach (var cameras in _services.GameCamerasController._playerCamerasControllers)
        {
            Destroy(cameras.SceneObject);
        }

        RaceTrain.Remove(_services.RaceController.TrainControllerLeft!);
        RaceTrain.Remove(_services.RaceController.TrainControllerRight!);
        _services.TimeScaleService.ResetTimeScale(0);
        // Begin runs from the tween and not inside this handler, which was called by the button of
        // the HUD that is being removed.
        Tweens.Delay(0, Begin, this);
    }
}
