/*
 * Ties the widgets of a race to each other and to the flow of the scene. Init runs before each
 * race and puts the screen into its preview state, while InitOnce holds the set-up that must not
 * be doubled. SetupRaceUI then shows the widgets that fit the mode and hands them to
 * PlayerOneRaceUI and PlayerTwoRaceUI, ShowStartRaceUI slides the go buttons in, and
 * StartRaceCountdown starts the countdown. When one player races alone, the side preference
 * decides which controls and anchors are used, so code that changes it must dock the widgets
 * again.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// The HUD of a race. It holds every widget, assigns them to the trains, and controls them through the start, the
/// pause and the finish.
/// </summary>
public partial class GameUIService : ZVLGameService
{
    private const float FirstCountdownDelay = 1.5f;

    /// <summary>Enough for the fingers of two children, and for palms that rest on the screen.</summary>
    private const int MaxTouches = 20;

    internal PlayerControls _leftPlayerControls = null!;
    internal PlayerControls _rightPlayerControls = null!;
    internal Tachometer _centerTachometer = null!;
    internal Tachometer _leftTachometer = null!;
    internal Tachometer _rightTachometer = null!;
    internal BoostMeter _singlePlayerBoostMeter = null!;
    internal BoostMeter _leftPlayerBoostMeter = null!;
    internal BoostMeter _rightPlayerBoostMeter = null!;
    internal Transform _singlePlayerBoostMeterDefaultAnchor = null!;
    internal Transform _singlePlayerBoostMeterSideSwitchAnchor = null!;
    internal UISpeedLinesVFX _singlePlayerSpeedLinesUI = null!;
    internal UISpeedLinesVFX _leftPlayerSpeedLinesUI = null!;
    internal UISpeedLinesVFX _rightPlayerSpeedLinesUI = null!;
    internal RaceCountdown _raceCountdown = null!;
    internal RaceMeter _raceMeter = null!;
    internal WhiteScreenController _whiteScreenController = null!;
    internal EliteUIPanel _racePreviewSkipPanel = null!;
    internal UIButton _racePreviewSkipButton = null!;
    internal UIButton _cycleCamVideoRecordinButton = null!;
    internal UIButton _autopilotToggle = null!;
    internal UIButton _toggleP2Visual = null!;

    /// <summary>
    /// Set by the first Init and not cleared by Reset, so that a restart does not subscribe the
    /// handlers twice. CleanUp also reads it to learn whether the touch limit was changed.
    /// </summary>
    private bool _isInit;
    /// <summary>
    /// Waits for the go buttons to arrive. It is used once and cleared before it is called.
    /// </summary>
    private Action? _onStartRaceUIShown;
    /// <summary>
    /// The limit found by InitOnce, which CleanUp gives back to the touch manager.
    /// </summary>
    private int _maxTouchesBefore;

    public event Action? OnRestartAction;

    public event Action? OnCharacterSelectAction;

    public event Action? OnQuitOrMapSelectionAction;

    public PlayerRaceUI PlayerOneRaceUI { get; } = new();
    public PlayerRaceUI PlayerTwoRaceUI { get; } = new();
    public RaceMeter RaceMeter => _raceMeter;
    public WhiteScreenController WhiteScreenController => _whiteScreenController;
    public EliteUIPanel SkipPanel => _racePreviewSkipPanel;
    public UIButton SkipButton => _racePreviewSkipButton;

    /// <summary>Whether the race is between the first countdown and the finish, paused or not.</summary>
    internal static bool IsRacing => GameSceneServices.Instance.OrNull()?.RaceController.IsRacing == true;

    private static GameStatusService GameStatus => ApplicationServices.Instance.GameStatusService;

    private PlayerControls[] Controls => [_leftPlayerControls, _rightPlayerControls];
    private Tachometer[] Tachometers => [_leftTachometer, _rightTachometer, _centerTachometer];
    private BoostMeter[] BoostMeters => [_leftPlayerBoostMeter, _rightPlayerBoostMeter, _singlePlayerBoostMeter];

    /// <summary>Called at the start of the scene, and again before every restarted race.</summary>
    public override void Init()
    {
        base.Init();
        // These three buttons stay only in the video recording mode. Whether the services exist is
        // asked first, because the mode is read through their instance.
        if (ApplicationServices.IsInstanceNull || !ApplicationServices.Instance.VideoRecordingMode)
        {
            _cycleCamVideoRecordinButton.SceneObject.SetActive(false);
            _autopilotToggle.SceneObject.SetActive(false);
            _toggleP2Visual.SceneObject.SetActive(false);
        }

        if (!_isInit)
        {
            _isInit = true;
            InitOnce();
        }

        HideForPreview();
        foreach (var meter in BoostMeters)
        {
            meter.Init();
        }

        // OnRestartButtonFired puts the balloons back here after their rise.
        _balloonsStartingPosition = _balloonsParent.LocalPosition;
        // The back button gets its pause action through this callback, when the panel has arrived.
        _pauseButtonPanel.OnCompleteCallback = OnPausePanelCallback;
    }

    public override void Reset()
    {
        base.Reset();
        _raceMeter.Reset();
        _raceCountdown.Reset();
        HideForPreview();
        StopHubButtonRoutine();
        PauseMenuController?.Hide();
        // CloseOtherWaysOut disabled these buttons when a way out was chosen. Without this line
        // the end-of-race buttons would stay dead in the restarted race.
        SetMenuButtonsEnabled(true);
        PlayerOneRaceUI.Reset();
        PlayerTwoRaceUI.Reset();
        ClearConfetti();
    }

    public override void CleanUp()
    {
        base.CleanUp();
        _raceMeter.Cleanup();
        _leftPlayerControls.CleanUp();
        _rightPlayerControls.CleanUp();
        OnCharacterSelectAction = OnQuitOrMapSelectionAction = _onStartRaceUIShown = null;
        _raceCountdown.CleanUp();
        // Buttons builds new delegates each time, but delegates with the same target and method
        // are equal, so these remove the ones that InitOnce added.
        foreach (var (button, handler) in Buttons)
        {
            button.ButtonFiredResponse -= handler;
        }

        _pauseButtonPanel.OnCompleteCallback = null;
        SetBackButtonAction(null);
        PauseMenuController?.CleanUp();
        StopHubButtonRoutine();
        // The manager may be gone already when the scene is torn down, hence the test before its
        // instance is used.
        if (!TavroNetworkHubButtonManager.IsInstanceNull)
        {
            TavroNetworkHubButtonManager.Instance.TavroNetworkHubButtonFinished -= OnHubButtonClosed;
            TavroNetworkHubButtonManager.Instance.TavroNetworkHubButtonOpening -= OnHubButtonOpening;
        }

        // Before InitOnce the stored limit is still 0, and writing that back would replace the
        // manager's own value.
        if (_isInit && !TouchManager.IsInstanceNull)
        {
            TouchManager.Instance.MaxTouchesCount = _maxTouchesBefore;
        }
    }

    /// <summary>Lays the HUD out for the game mode, and assigns its widgets to the players.</summary>
    public void SetupRaceUI()
    {
        ShowRaceStartUI();
        if (GameStatus.IsSinglePlayer)
        {
            SetupRaceSinglePlayer();
        }
        else
        {
            SetupRaceMultiplayer();
        }
    }

    public void SetRacePreviewSkipButtonPanel(bool isEnabled) =>
        Slide(_racePreviewSkipPanel, _racePreviewSkipButton, isEnabled);

    /// <summary>Slides the go buttons in, and calls back once when all visible ones have arrived.</summary>
    public void ShowStartRaceUI(Action? onStartRaceUIShown)
    {
        // The callbacks come off before the panels are hidden, because a hide without duration
        // calls back at once and would look like an arrival. The hide itself is needed because a
        // panel that is already shown ignores Show and would never report.
        foreach (var controls in Controls)
        {
            controls.AccelerationButtonPanel.OnCompleteCallback = null;
            controls.AccelerationButtonPanel.Hide(0, playSFX: false, triggerCallback: true);
        }

        _onStartRaceUIShown = onStartRaceUIShown;
        foreach (var controls in Controls)
        {
            controls.AccelerationButtonPanel.OnCompleteCallback = OnStartRaceUIShown;
            controls.AccelerationButtonPanel.Show(playSFX: false, triggerCallback: true);
        }
    }

    public void StartRaceCountdown(Action? onCountdownDone)
    {
        // The longer of the two counts: a ready line of 2 seconds gives 2, and one of 0.8 gives
        // 1.5.
        _raceCountdown.StartCountdown(onCountdownDone, Math.Max(FirstCountdownDelay, RaceCountdown.ReadyLineLength));
        _raceMeter.StartPositionCheck();
    }

    public void ShowRaceMeter() => _raceMeter.SetVisual(snap: false, 1);

    /// <summary>The service's own buttons that exist, each with its handler.</summary>
    private IEnumerable<(UIButton Button, UIButtonResponse Handler)> Buttons =>
        new (UIButton Button, UIButtonResponse)[]
        {
            (_pauseButton, OnPauseButtonFired),
            (_endRaceRestartButton, OnRestartButtonFired),
            (_endRaceCharacterSelectButton, OnCharacterSelectionButtonFired),
            (_endRaceQuitOrMapSelectionButton, OnQuitOrMapSelectionButtonFired),
        }.Where(static entry => entry.Button != null);

    /// <summary>
    /// Runs once in the life of the service, under the guard of _isInit. A second run would add
    /// each handler again, so that one press would fire twice, and would store the raised touch
    /// limit as the earlier one.
    /// </summary>
    private void InitOnce()
    {
        _raceCountdown.Init();
        _raceMeter.Init();
        _leftPlayerControls.Init();
        _rightPlayerControls.Init();
        _whiteScreenController.Init();
        foreach (var (button, handler) in Buttons)
        {
            button.ButtonFiredResponse += handler;
        }

        if (PauseMenuController is { } menu)
        {
            menu.Init();
            menu.OnResumeAction += OnResumeButtonFired;
            menu.OnRestartAction += OnRestartButtonFired;
            menu.OnCharacterSelectAction += OnCharacterSelectionButtonFired;
            menu.OnSwitchControlsAction += OnSwitchSinglePlayerControls;
        }

        if (!TavroNetworkHubButtonManager.IsInstanceNull)
        {
            TavroNetworkHubButtonManager.Instance.TavroNetworkHubButtonFinished += OnHubButtonClosed;
            TavroNetworkHubButtonManager.Instance.TavroNetworkHubButtonOpening += OnHubButtonOpening;
        }

        if (!TouchManager.IsInstanceNull)
        {
            // Read before the limit is overwritten, since CleanUp needs the earlier value.
            _maxTouchesBefore = TouchManager.Instance.MaxTouchesCount;
            TouchManager.Instance.MaxTouchesCount = MaxTouches;
        }
    }

    /// <summary>
    /// The common starting state of Init and Reset. The calls may meet widgets that are hidden
    /// already; the panels then ignore them, while the buttons and the back action are still set.
    /// </summary>
    private void HideForPreview()
    {
        foreach (var tachometer in Tachometers)
        {
            tachometer.HideVisual();
        }

        SetPauseButtonPanel(false);
        SetRacePreviewSkipButtonPanel(false);
        SetEndRaceUIStatus(false);
        _winnerUITextContainer.OrNull()?.SetActive(false);
    }

    private void ShowRaceStartUI()
    {
        var isAlone = GameStatus.IsSinglePlayer;
        foreach (var tachometer in Tachometers)
        {
            // True when both sides agree. Alone, the centre one gives true == true and is active,
            // and the side ones give true == false. With two players the centre one gives false ==
            // true, and the side ones give false == false and are active.
            tachometer.SetVisualActive(isAlone == (tachometer == _centerTachometer));
            tachometer.HideVisual();
        }

        var switched = ZVLUserPreferences.SwitchPlayerSideEnabled;
        // With two players both sides are visible. Alone, the right side is visible by default and
        // the left one after a switch.
        _leftPlayerControls.SetVisualEnabled(!isAlone || switched);
        _rightPlayerControls.SetVisualEnabled(!isAlone || !switched);
    }

    /// <summary>The computer uses the controls of the other side, which are hidden.</summary>
    private void SetupRaceSinglePlayer()
    {
        // By default player one gets the right controls and player two the left ones; the
        // preference swaps them. The tachometers and boost meters do not depend on it: player one
        // has the centre and single-player ones on either side.
        var switched = ZVLUserPreferences.SwitchPlayerSideEnabled;
        Assign(
            PlayerOneRaceUI,
            isLeft: switched,
            _centerTachometer,
            _singlePlayerBoostMeter,
            _singlePlayerSpeedLinesUI
        );
        Assign(PlayerTwoRaceUI, isLeft: !switched, _rightTachometer, _leftPlayerBoostMeter, _singlePlayerSpeedLinesUI);
        SetupPausePanel();
        SetupSinglePlayerBoostMeter();
    }

    private void SetupRaceMultiplayer()
    {
        // Two players have one fixed anchor for the pause button, because the side preference
        // plays no part in this mode.
        Dock(_pauseButtonPanelContainer, _multiplayerPausePanelAnchor);
        Assign(PlayerOneRaceUI, isLeft: true, _leftTachometer, _leftPlayerBoostMeter, _leftPlayerSpeedLinesUI);
        Assign(PlayerTwoRaceUI, isLeft: false, _rightTachometer, _rightPlayerBoostMeter, _rightPlayerSpeedLinesUI);
    }

    /// <summary>
    /// Reads the preference on each call, so calling it again after a change moves the panel to the
    /// other anchor.
    /// </summary>
    private void SetupPausePanel() =>
        Dock(
            _pauseButtonPanelContainer,
            ZVLUserPreferences.SwitchPlayerSideEnabled
                ? _singlePlayerPausePanelSwitchAnchor
                : _singlePlayerPausePanelAnchor
        );

    /// <summary>
    /// Follows the same rule as SetupPausePanel, and both must be called after the preference
    /// changes.
    /// </summary>
    private void SetupSinglePlayerBoostMeter() =>
        Dock(
            _singlePlayerBoostMeter.Transform,
            ZVLUserPreferences.SwitchPlayerSideEnabled
                ? _singlePlayerBoostMeterSideSwitchAnchor
                : _singlePlayerBoostMeterDefaultAnchor
        );

    /// <summary>
    /// Replaces all five parts of a player's set, so nothing remains from an earlier mode or side.
    /// The side always follows the controls, whichever tachometer and meter are passed.
    /// </summary>
    private void Assign(
        PlayerRaceUI player,
        bool isLeft,
        Tachometer tachometer,
        BoostMeter meter,
        UISpeedLinesVFX lines
    )
    {
        player.PlayerControls = isLeft ? _leftPlayerControls : _rightPlayerControls;
        player.Tachometer = tachometer;
        player.RaceUISide = isLeft ? PlayerRaceUI.eRaceUISide.LEFT : PlayerRaceUI.eRaceUISide.RIGHT;
        player.BoostMeter = meter;
        player.SpeedLinesUI = lines;
    }

    private void OnStartRaceUIShown(bool isHidden, EliteUIPanel panel)
    {
        // Removed on arrival, because OnRaceEnd later hides this panel with a callback, which must
        // not end up here.
        panel.OnCompleteCallback = null;
        foreach (var controls in Controls)
        {
            var other = controls.AccelerationButtonPanel;
            // Inactive panels do not count, or the hidden controls in a race alone could hold the
            // start back. With two players, the first arrival finds the other panel still moving
            // and returns, and the second one goes on to the callback.
            if (other.SceneObject.IsActive && other.CurrentStatus != EliteUIPanel.ePanelStatus.SHOWN)
            {
                return;
            }
        }

        // Cleared before the call, so that the callback may start another ShowStartRaceUI without
        // losing the new one. A later arrival finds null and does nothing.
        var shown = _onStartRaceUIShown;
        _onStartRaceUIShown = null;
        shown?.Invoke();
    }

    private static void Dock(Transform widget, Transform anchor)
    {
        // The world placement is dropped and the local values are reset, so the widget takes over
        // the anchor's position, rotation and scale exactly.
        widget.SetParent(anchor, keepWorldPlacement: false);
        (widget.LocalPosition, widget.LocalRotation, widget.LocalScale) = (
            Vector3.Zero,
            Quaternion.Identity,
            Vector3.One
        );
    }

    private static void Slide(EliteUIPanel panel, UIButton button, bool isShown)
    {
        if (isShown)
        {
            panel.Show(playSFX: false, triggerCallback: true);
        }
        else
        {
            panel.Hide(playSFX: false, triggerCallback: true);
        }

        // Set apart from the panel, which ignores a request that it already fulfils and would then
        // leave the button as it was.
        button.SetEnabled(isShown);
    }

    /// <summary>Replaces what the back button does; with null, the flow handles it.</summary>
    private static void SetBackButtonAction(Action? action)
    {
        if (!FlowManager.IsInstanceNull)
        {
            // Clearing first keeps the actions from piling up, so one press runs one of them.
            // Adding null to an event changes nothing, which is how null leaves it empty.
            FlowManager.Instance.ClearBackButtonAction();
            FlowManager.Instance.BackButtonReleased += action;
        }
    }
}
