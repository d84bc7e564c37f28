using System.Collections;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// The screen of a race. It loads behind the versus screen, starts and restarts the race, pauses it when the screen or
/// the window loses focus, and unloads everything before the next screen opens.
/// </summary>
public class GameSceneView : BackButtonView
{
    private const float DELAY_LOADING_DURATION = 0.5f;
    private const float RestartFadeDuration = 0.25f;

    internal GameSceneLoadingManager _loadingManager = null!;

    private readonly Timer _loadingDelayTimer = new(DELAY_LOADING_DURATION);
    private string _nextSceneName = GameConstants.GO_TO_MAIN_MENU;
    private PayoffTrainCamera? _payoffTrainCamera;
    private bool _lostCharacterSelection;
    private bool _pauseCharacterSelection;
    private Absence _absence;

    /// <summary>The reasons for the pause, as flags. The race resumes only when none is left.</summary>
    [Flags]
    private enum Absence
    {
        None = 0,
        Covered = 1,
        Unfocused = 2,
        Minimised = 4,
    }

    private static GameSceneServices? Services => GameSceneServices.Instance.OrNull();

    private static GameStatusService Status => ApplicationServices.Instance.GameStatusService;

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        PauseManager.Instance.Resume();
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        SetMainCamera(false);
        _loadingManager.OnLoadingCompleted += OnLoadingCompleted;
        _loadingManager.OnLoadingFailed += OnLoadingFailed;
        StartRoutine(_loadingManager.Load());
    }

    protected override void Update()
    {
        base.Update();
        _loadingDelayTimer.Update();
    }

    protected override void OnViewClosed()
    {
        base.OnViewClosed();
        CleanUpAndUnload();
    }

    /// <summary>
    /// Also cleans up when a popup over the race leads to another screen, which unloads this view without closing it.
    /// </summary>
    internal override void OnViewUnloading()
    {
        base.OnViewUnloading();
        if (State != ViewStateId.Closed)
        {
            PauseManager.Instance.Resume();
            CleanUpAndUnload();
        }
    }

    protected override void OnFocusLost()
    {
        base.OnFocusLost();
        SetAbsent(Absence.Covered, true);
    }

    protected override void OnFocusGain()
    {
        base.OnFocusGain();
        SetAbsent(Absence.Covered, false);
        SetMainCamera(false);
    }

    protected override void OnApplicationFocus(bool hasFocus) => SetAbsent(Absence.Unfocused, !hasFocus);

    protected override void OnApplicationPause(bool isPaused) => SetAbsent(Absence.Minimised, isPaused);

    private static void SetMainCamera(bool isEnabled) =>
        CameraManager.Instance.MainCamera.OrNull()?.IsEnabled = isEnabled;

    private void OnLoadingFailed()
    {
        ApplicationServices.Instance.LoadingScreenService.Hide();
        TriggerNextScene(GameConstants.GO_TO_MAIN_MENU);
    }

    private void OnLoadingCompleted() => StartRoutine(HideLoadingScreen());

    private IEnumerator HideLoadingScreen()
    {
        // The versus screen stays until the window has focus: the race would otherwise start unseen.
        while (!Application.HasFocus)
        {
            yield return null;
        }

        var loading = ApplicationServices.Instance.LoadingScreenService;
        loading.OnLoadingScreenHidden += OnLoadingScreenHidden;
        loading.Hide();
    }

    private void OnLoadingScreenHidden()
    {
        ApplicationServices.Instance.LoadingScreenService.OnLoadingScreenHidden -= OnLoadingScreenHidden;
        Init();
    }

    private void Init()
    {
        var services = Services!;
        var ui = services.GameUIService;
        ui.OnRestartAction += OnRestartButtonFired;
        ui.OnCharacterSelectAction += OnCharacterSelectionButtonFired;
        ui.OnQuitOrMapSelectionAction += OnQuitOrMapSelectionButtonFired;
        services.RaceController.OnMissionSuccess += TriggerCardPayoff;
        SetupLapCount();
        Status.TrainsOnTracksSwitched =
            Status.IsSinglePlayer && !ApplicationServices.Instance.DisableTrackRandomization && Dice.Range(0, 2) == 1;
        services.Init();
        ui.WhiteScreenController.Show(Color.White, 0, Ease.Linear, false);
        services.GameCamerasController.AssignVehicles(
            _loadingManager.TrainControllerOne!.Vehicle!,
            _loadingManager.TrainControllerTwo!.Vehicle!
        );
        _loadingDelayTimer.OnDone = InitRace;
        _loadingDelayTimer.Start();
        SetReflectionCameras(services);
    }

    private static void SetReflectionCameras(GameSceneServices services)
    {
        services.ReflectionService.RegisterCamera(services.GameCamerasController.LeftCamera);
        services.ReflectionService.RegisterCamera(services.GameCamerasController.RightCamera);
    }

    /// <summary>Sets the number of laps. A better card of the first player's train can mean more laps.</summary>
    private static void SetupLapCount()
    {
        var progress = ApplicationServices.Instance.CharactersService.CharacterDatas.GetData(
            Status.TrainData1!.TrainID
        );
        var evolution = progress?.GetCurrentCharacterEvolution() ?? CharacterCard.eCharacterEvolution.COPPER;
        if (
            Status.TrackData is { } track
            && GameConstants.TRACK_IDS_TO_LAP_DICTIONARY.TryGetValue(track.TrackTypeID, out var laps)
            && laps.TryGetValue(evolution, out var count)
        )
        {
            Status.LapCount = count;
        }
    }

    private void InitRace()
    {
        // While the screen is white, free the versus screen's textures and the memory used for loading the sounds.
        Resources.EvictUnused();
        Services!.RaceController.InitRace(_loadingManager.TrainControllerOne!, _loadingManager.TrainControllerTwo!);
    }

    /// <summary>
    /// Adds or removes a reason to pause. The first reason pauses the race and removing the last resumes it, but not
    /// while the pause menu is open.
    /// </summary>
    private void SetAbsent(Absence reason, bool isAbsent)
    {
        var wasAway = _absence != Absence.None;
        _absence = isAbsent ? _absence | reason : _absence & ~reason;
        var isAway = _absence != Absence.None;
        if (
            isAway == wasAway
            || Services is not { } services
            || services.GameUIService.PauseMenuController is { IsPauseUIActive: true }
        )
        {
            return;
        }

        if (isAway)
        {
            PauseRace(services);
        }
        else
        {
            PauseManager.Instance.Resume();
            services.OnResume();
        }
    }

    private static void PauseRace(GameSceneServices services)
    {
        PauseManager.Instance.Pause();
        services.OnPause();
    }

    private void OnRestartButtonFired()
    {
        var services = Services!;
        services.RaceController.IsRaceRestarted = true;
        var white = services.GameUIService.WhiteScreenController;
        white.OnCompleteCallback = (_, _) => OnWhiteScreenShownAndReadyToRestart();
        white.Show(Color.White, RestartFadeDuration, Ease.Linear, true);
        services.RaceController.RaceContext.RaceTelemetryTracker?.TriggerEndRace("restart");
    }

    private void OnWhiteScreenShownAndReadyToRestart()
    {
        if (Services is not { } services)
        {
            return;
        }

        services.GameUIService.WhiteScreenController.OnCompleteCallback = null;
        // Otherwise the sounds of a boost or a celebration would continue in the new race.
        AudioManager.Instance.StopSFX();
        PauseManager.Instance.Resume();
        services.OnResume();
        services.Reset();
        services.Init();
        InitRace();
        if (_absence != Absence.None)
        {
            // The window lost the focus while the menu was still open.
            PauseRace(services);
        }
    }

    private void OnCharacterSelectionButtonFired()
    {
        AudioManager.Instance.StopMusic(fadeOut: false);
        TriggerNextScene(
            Status.IsTwoPlayers ? GameConstants.GO_TO_TWO_PLAYER_SELECTION : GameConstants.GO_TO_PLAYER_SELECTION
        );
    }

    private void OnQuitOrMapSelectionButtonFired() =>
        TriggerNextScene(
            Services!.RaceController.Winner.OrNull() is { IsHuman: true }
                ? GameConstants.GO_TO_MAIN_MENU
                : GameConstants.GO_TO_MISSION_SELECTION
        );

    private void TriggerCardPayoff(PayoffTrainCamera? camera)
    {
        _payoffTrainCamera = camera;
        TriggerNextScene(GameConstants.GO_TO_CARD_EVOLUTION);
    }

    /// <summary>Leaves the race: unloads the track and the trains, and then opens the next screen.</summary>
    private void TriggerNextScene(string action)
    {
        var race = Services!.RaceController;
        race.RaceContext.RaceTelemetryTracker?.TriggerEndRace(action);
        _pauseCharacterSelection = race.Winner == null;
        _lostCharacterSelection = race.Winner != null && !race.Winner.IsHuman;
        _nextSceneName = action;
        PauseManager.Instance.Resume();
        CleanUp();
        _loadingManager.OnUnloadingCompleted += GoToNextScene;
        StartRoutine(_loadingManager.Unload());
    }

    private void GoToNextScene()
    {
        _loadingManager.OnUnloadingCompleted -= GoToNextScene;
        var parameters = new Dictionary<string, object?>();
        if (_payoffTrainCamera != null)
        {
            parameters[CardEvolutionSceneView.PAYOFF_TRAIN_CAMERA_PARAMETER] = _payoffTrainCamera;
            _payoffTrainCamera = null;
        }

        if (_lostCharacterSelection)
        {
            parameters[GameConstants.TELEMETRY_GAME_LOST_KEY] = true;
        }

        if (_pauseCharacterSelection)
        {
            parameters[GameConstants.TELEMETRY_GAME_PAUSE_KEY] = true;
        }

        if (IsLowEnd())
        {
            parameters[BufferView.NEXT_ACTION_KEY] = _nextSceneName;
        }

        FlowManager.Instance.TriggerAction(IsLowEnd() ? "GO_TO_BUFFER" : _nextSceneName, parameters);
    }

    private void CleanUpAndUnload()
    {
        CleanUp();
        StartRoutine(_loadingManager.Unload());
        SetMainCamera(true);
    }

    /// <summary>Runs again when the flow closes the view, and then finds nothing to do.</summary>
    private void CleanUp()
    {
        _loadingDelayTimer.Stop();
        if (Services is { } services)
        {
            var ui = services.GameUIService;
            ui.OnRestartAction -= OnRestartButtonFired;
            ui.OnCharacterSelectAction -= OnCharacterSelectionButtonFired;
            ui.OnQuitOrMapSelectionAction -= OnQuitOrMapSelectionButtonFired;
            services.CleanUp();
        }

        RaceUtilities.Instance.OrNull()?.CleanUp();
        var audio = ApplicationServices.Instance.AudioService;
        audio.ResetAudioListenerParent();

        // Otherwise leaving a race in a tunnel would leave the menus' music muffled.
        audio.SetLowPassFilterFrequency(GameConstants.DEFAULT_LOW_PASS_FILTER_FREQUENCY);
    }
}
