/*
 * Turns presses in the pause menu into telemetry and into events that tell the race what was
 * chosen. Init must come first: it binds the buttons and picks the container for one player or for
 * several. Show and Hide then only switch the menu, and CleanUp unbinds the buttons. Every button
 * goes through Choose, which reports the choice and then raises an event or starts the switch of
 * sides. That switch runs over time: the panel shows, a timer driven by Update waits, the panel
 * hides, and its callback ends the switch.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// The pause menu: resume, restart, choose another train and, for one player, move the controls to the other side.
/// </summary>
public class PauseMenuController : Component
{
    private const float DELAY_TIMER_DURATION = 0.3f;

    internal SceneObject _container = null!;
    internal SceneObject _multiplayerContainer = null!;
    internal UIButton? _pauseResumeButtonMP;
    internal UIButton? _pauseRestartButtonMP;
    internal UIButton? _pauseCharacterSelectButtonMP;
    internal SceneObject _singleplayerContainer = null!;
    internal UIButton? _pauseResumeButtonSP;
    internal UIButton? _pauseRestartButtonSP;
    internal UIButton? _pauseCharacterSelectButtonSP;
    internal UIButton? _pauseSwitchControlsButtonSP;

    /// <summary>Briefly shows a go button in the place to which the controls have moved.</summary>
    internal Transform _switchPanelContainer = null!;
    internal EliteUIPanel _switchControlsAnimationPanel = null!;
    internal AccelerationButton _switchControlsAccelerationButton = null!;

    /// <summary>
    /// Keeps the moved panel in view for 0.3 seconds between the end of its showing and the start
    /// of its hiding.
    /// </summary>
    private readonly Timer _swichControlsDelayTimer = new(DELAY_TIMER_DURATION);
    /// <summary>
    /// True from an accepted press until the panel has hidden again, so that one move can't start
    /// inside another.
    /// </summary>
    private bool _isSwitchingControls;
    /// <summary>
    /// Time.Now at the last Show that asked for telemetry, from which Choose works out the
    /// duration.
    /// </summary>
    private double _shownAt;
    private string _placementInRace = "";

    public event Action? OnResumeAction;

    public event Action? OnRestartAction;

    public event Action? OnCharacterSelectAction;

    public event Action? OnSwitchControlsAction;

    public bool IsPauseUIActive { get; private set; }

    public UIButton? PauseResumeButtonSP => _pauseResumeButtonSP.OrNull();
    public UIButton? PauseRestartButtonSP => _pauseRestartButtonSP.OrNull();
    public UIButton? PauseCharacterSelectButtonSP => _pauseCharacterSelectButtonSP.OrNull();
    public UIButton? PauseSwitchControlsButtonSP => _pauseSwitchControlsButtonSP.OrNull();

    private static bool IsSinglePlayer => ApplicationServices.Instance.GameStatusService.IsSinglePlayer;

    /// <summary>The buttons that exist, each with its handler.</summary>
    private IEnumerable<(UIButton Button, UIButtonResponse Handler)> Buttons =>
        new (UIButton Button, UIButtonResponse)[]
        {
            (_pauseResumeButtonMP!, OnResumeButtonFired),
            (_pauseRestartButtonMP!, OnRestartButtonFired),
            (_pauseCharacterSelectButtonMP!, OnCharacterSelectButtonFired),
            (_pauseResumeButtonSP!, OnResumeButtonFired),
            (_pauseRestartButtonSP!, OnRestartButtonFired),
            (_pauseCharacterSelectButtonSP!, OnCharacterSelectButtonFired),
            (_pauseSwitchControlsButtonSP!, OnSwitchControlsButtonFired),
        }.Where(static entry => entry.Button != null);

    /// <summary>
    /// Call this once before use. A second call without CleanUp would add each handler again, and
    /// one press would then run it twice.
    /// </summary>
    public void Init()
    {
        foreach (var (button, handler) in Buttons)
        {
            button.ButtonFiredResponse += handler;
        }

        _switchPanelContainer.SceneObject.SetActive(false);
        _singleplayerContainer.SetActive(IsSinglePlayer);
        _multiplayerContainer.SetActive(!IsSinglePlayer);
        if (IsSinglePlayer)
        {
            // The panel hides itself when it is initialised, which must not call the callback that is set below.
            _switchControlsAnimationPanel.Initialize();
            _switchControlsAnimationPanel.OnCompleteCallback = OnSwitchPanelAnimationComplete;
            // The callback must be on here, because it is what ends the move; without it the
            // switch button would stay blocked.
            _swichControlsDelayTimer.OnDone = () =>
                _switchControlsAnimationPanel.Hide(playSFX: false, triggerCallback: true);
            SetSwitchControlsSprites();
        }

        Hide();
    }

    /// <summary>
    /// May run twice, by hand and again from OnDestroyed, since removing a handler that is no
    /// longer there does nothing.
    /// </summary>
    public void CleanUp()
    {
        OnResumeAction = OnRestartAction = OnCharacterSelectAction = null;
        foreach (var (button, handler) in Buttons)
        {
            // Buttons builds new delegates at each read, but delegates for the same method and
            // object are equal, so these match the ones added in Init.
            button.ButtonFiredResponse -= handler;
        }

        _swichControlsDelayTimer.Stop();
        _swichControlsDelayTimer.OnDone = null;
    }

    protected override void Update() => _swichControlsDelayTimer.Update();

    protected override void OnDestroyed() => CleanUp();

    /// <param name="positionTelemetry">"first" or "second".</param>
    public void Show(bool sendTelemetry, string positionTelemetry)
    {
        IsPauseUIActive = true;
        _container.SetActive(true);
        // Without telemetry the earlier time and placement stay, so a later choice is still
        // measured from the Show that last set them.
        if (sendTelemetry)
        {
            (_placementInRace, _shownAt) = (positionTelemetry, Time.Now);
        }
    }

    public void Hide()
    {
        IsPauseUIActive = false;
        _container.SetActive(false);
    }

    public void SetButtonsEnabled(bool enabled)
    {
        foreach (var (button, _) in Buttons)
        {
            button.SetEnabled(enabled);
        }
    }

    private void OnResumeButtonFired() => Choose("return", OnResumeAction);

    private void OnRestartButtonFired() => Choose("restart", OnRestartAction);

    private void OnCharacterSelectButtonFired() => Choose("switch_train", OnCharacterSelectAction);

    private void OnSwitchControlsButtonFired() => Choose("switch_acceleration_side", SwitchControls);

    private void Choose(string exitReason, Action? action)
    {
        // The cast drops the fraction, so 12.9 is sent as "12".
        var duration = ((int)(Time.Now - _shownAt)).ToString();
        if (IsSinglePlayer)
        {
            Telemetry.Close_pause_menu_individual(duration, _placementInRace, exitReason);
        }
        else
        {
            Telemetry.Close_pause_menu_multi(duration, exitReason);
        }

        // Runs after the report, so nothing a handler does can change the reported values. With no
        // subscriber the action is null and only the report is sent.
        action?.Invoke();
    }

    private void SwitchControls()
    {
        if (_isSwitchingControls)
        {
            return;
        }

        _isSwitchingControls = true;
        var race = GameSceneServices.Instance!.RaceController;
        var (left, right) = (race.TrainControllerLeft!, race.TrainControllerRight!);
        // If the left train is not human, the right one is taken to be, without a check.
        var (human, computer) = left.IsHuman ? (left, right) : (right, left);
        var destination = computer.PlayerRaceUI!.PlayerControls.Transform;
        // The container keeps its own z, which is in front of the dark overlay.
        _switchPanelContainer.Position = destination.Position with
        {
            Z = _switchPanelContainer.Position.Z,
        };
        _switchPanelContainer.LocalScale = destination.LocalScale;
        _switchPanelContainer.SceneObject.SetActive(true);
        _switchControlsAccelerationButton.Init(human.EngineRacingStats.AccelerationStat);
        _switchControlsAnimationPanel.Show(playSFX: false, triggerCallback: true);
        // Raised once the panel is placed, so a handler that moves the controls can't shift where
        // it appears.
        OnSwitchControlsAction?.Invoke();
    }

    private void OnSwitchPanelAnimationComplete(bool isHidden, EliteUIPanel panel)
    {
        // A move comes through here twice: first with isHidden false, which starts the wait, then
        // with true after the hide, which ends the move.
        if (!isHidden)
        {
            _swichControlsDelayTimer.Start();
            return;
        }

        _switchPanelContainer.SceneObject.SetActive(false);
        _isSwitchingControls = false;
        SetSwitchControlsSprites();
    }

    /// <summary>
    /// Reads the preference anew at each call, so it must run again after a change. When it is
    /// true, for example, the button gets "Righty_Up" and "Righty_Press".
    /// </summary>
    private void SetSwitchControlsSprites()
    {
        if (PauseSwitchControlsButtonSP is { } button)
        {
            var (up, down) = ZVLUserPreferences.SwitchPlayerSideEnabled
                ? ("Righty_Up", "Righty_Press")
                : ("Lefty_Up", "Lefty_Press");
            (button.ButtonUpSpriteName, button.ButtonDownSpriteName) = (up, down);
            button.SwitchSprite(up);
        }
    }
}
