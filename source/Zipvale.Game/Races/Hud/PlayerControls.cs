using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The buttons of one player, and the time that a boost needs until it is ready again.</summary>
public class PlayerControls : Component
{
    public enum ePlayerInput
    {
        TAP = 0,
        BOOST = 1,
        EVENT = 2,
    }

    private const float MP_PANEL_SCALE = 0.8f;

    /// <summary>The help for the player behind leaves at least this many seconds of the cool-down.</summary>
    private const float ShortestReducedCooldown = 6;

    internal UIButton _tapButton = null!;
    internal UIButton _boostButton = null!;
    internal UIButton _eventButton = null!;
    internal TavroSprite? _boostIconSprite;
    internal TapPulseHint? _tapPulseHint;
    internal EliteUIPanel _tapButtonPanel = null!;
    internal EliteUIPanel _boostButtonPanel = null!;
    internal EliteUIPanel _eventButtonPanel = null!;
    internal BoostSequenceManager _boostSequenceManager = null!;
    internal AccelerationButton? _goButton;

    private readonly Timer _cooldownBoostTimer = new(0) { IsHandlingPauseManager = true };
    private bool _wasTapPanelShownOnPause;
    private bool _wasEventPanelShownOnPause;
    private bool _isPaused;

    /// <summary>Called with every input, which the train's <see cref="TrainMovementContext"/> handles.</summary>
    public Action<ePlayerInput>? OnPlayerInput { get; set; }

    public Action? OnBoostReady { get; set; }

    public TapPulseHint? TapPulseHint => _tapPulseHint.OrNull();
    public UIButton EventButton => _eventButton;
    public EliteUIPanel AccelerationButtonPanel => _tapButtonPanel;
    public EliteUIPanel BoostButtonPanel => _boostButtonPanel;
    public AccelerationButton? GoButton => _goButton.OrNull();
    public BoostSequenceManager BoostSequenceManager => _boostSequenceManager;
    public bool IsBoostReady { get; private set; }
    public bool IsEventPanelShownOrShowing => _eventButtonPanel.IsShownOrShowing;

    private static GameStatusService GameStatus => ApplicationServices.Instance.GameStatusService;

    public void Init()
    {
        if (GameStatus.IsTwoPlayers)
        {
            _tapButtonPanel.Transform.LocalScale = new Vector3(MP_PANEL_SCALE, MP_PANEL_SCALE, 1);
            TapPulseHint?.Transform.LocalScale = _tapButtonPanel.Transform.LocalScale;
        }

        UnbindButtons();
        _tapButton.ButtonFiredResponse += OnTapButtonFired;
        _boostButton.ButtonDownResponse += OnBoostButtonFired;
        _eventButton.ButtonFiredResponse += OnEventButtonFired;
        _cooldownBoostTimer.OnDone = OnCooldownBoostTimerDone;
        TapPulseHint?.Init(loop: 1, pulse: 0.3f);
        ToggleBoostPanel(false);
    }

    /// <summary>Called before a restart. A ready boost stays ready until <see cref="StartBoostTimer"/>.</summary>
    public void Reset()
    {
        CancelTimers();
        _tapButtonPanel.Show(0, playSFX: false, triggerCallback: true);
        _boostButtonPanel.Hide(0, playSFX: false, triggerCallback: true);
        _eventButtonPanel.Hide(0, playSFX: false, triggerCallback: true);
        TapPulseHint?.Reset();
        _boostSequenceManager.Reset();
        GoButton?.Reset();
    }

    public void CleanUp()
    {
        UnbindButtons();
        (OnPlayerInput, OnBoostReady) = (null, null);
        CancelTimers();
        TapPulseHint?.CleanUp();
        _boostSequenceManager.OrNull()?.CleanUp();
    }

    protected override void Update() => _cooldownBoostTimer.Update();

    protected override void OnDestroyed() => CleanUp();

    public void SetVisualEnabled(bool enabled)
    {
        _tapButtonPanel.SceneObject.SetActive(enabled);
        _boostButtonPanel.SceneObject.SetActive(enabled);
        _eventButtonPanel.SceneObject.SetActive(enabled);
    }

    public void SetBoostIcon(GameEnums.eBoostTypes boostType)
    {
        if (_boostIconSprite != null)
        {
            GenericFunctions.SetBoostIcon(boostType, _boostIconSprite);
        }
    }

    public void Pause()
    {
        if (!_isPaused && GameUIService.IsRacing)
        {
            _boostSequenceManager.Pause();
            _wasTapPanelShownOnPause = _tapButtonPanel.IsShownOrShowing;
            _wasEventPanelShownOnPause = _eventButtonPanel.IsShownOrShowing;
            _tapButtonPanel.Hide(playSFX: false, triggerCallback: true);
            _eventButtonPanel.Hide(playSFX: false, triggerCallback: true);
            TapPulseHint?.HideRings();
        }

        _isPaused = true;
    }

    public void Resume()
    {
        if (_isPaused && GameUIService.IsRacing)
        {
            _boostSequenceManager.Resume();
            if (_wasTapPanelShownOnPause)
            {
                _tapButtonPanel.Show(playSFX: false, triggerCallback: true);
            }

            if (_wasEventPanelShownOnPause)
            {
                _eventButtonPanel.Show(playSFX: false, triggerCallback: true);
            }
        }

        _isPaused = false;
    }

    /// <summary>Makes the boost unavailable for a number of seconds.</summary>
    public void StartBoostTimer(float timerDuration)
    {
        IsBoostReady = false;
        _cooldownBoostTimer.Start(timerDuration);
        _boostSequenceManager.BeginBoostCooldown(timerDuration);
    }

    /// <summary>Shows a boost that lasts a number of seconds.</summary>
    public void StartBoostDrain(float timerDuration) => _boostSequenceManager.BeginBoostDrain(timerDuration);

    public void CancelTimers() => _cooldownBoostTimer.Stop();

    /// <summary>Shortens the cool-down, unless too little is left. Returns false if no cool-down is running.</summary>
    public bool TryReduceBoostCooldown(float reduction)
    {
        if (IsBoostReady || !_cooldownBoostTimer.IsStarted)
        {
            return false;
        }

        if (_cooldownBoostTimer.TimeLeft > ShortestReducedCooldown)
        {
            _cooldownBoostTimer.Start(MathF.Max(_cooldownBoostTimer.TimeLeft - reduction, ShortestReducedCooldown));
        }

        return true;
    }

    public void ToggleBoostPanel(bool visible) => Toggle(_boostButtonPanel, visible);

    /// <summary>Shows or hides the jump button. Two players have none: their trains jump by themselves.</summary>
    public void ToggleEventPanel(bool visible)
    {
        if (!GameStatus.IsTwoPlayers)
        {
            Toggle(_eventButtonPanel, visible);
        }
    }

    /// <summary>Passes an input on to the train, unless the race is paused.</summary>
    public void TriggerPlayerAction(ePlayerInput input)
    {
        if (!_isPaused)
        {
            OnPlayerInput?.Invoke(input);
        }
    }

    public void OnTapButtonFired() => TriggerPlayerAction(ePlayerInput.TAP);

    public void OnEventButtonFired() => TriggerPlayerAction(ePlayerInput.EVENT);

    public void OnBoostButtonFired()
    {
        if (!IsBoostReady || _isPaused)
        {
            return;
        }

        // While the go button is hidden, the train drives itself and ignores the boost. The boost must not look used up
        // then.
        if (_tapButtonPanel.IsShownOrShowing)
        {
            _boostSequenceManager.HideButton();
        }

        TriggerPlayerAction(ePlayerInput.BOOST);
    }

    private void OnCooldownBoostTimerDone()
    {
        IsBoostReady = true;
        OnBoostReady?.Invoke();
        ToggleBoostPanel(true);
        _boostSequenceManager.ShowButton();
    }

    private void UnbindButtons()
    {
        _tapButton.ButtonFiredResponse -= OnTapButtonFired;
        _boostButton.ButtonDownResponse -= OnBoostButtonFired;
        _eventButton.ButtonFiredResponse -= OnEventButtonFired;
    }

    private static void Toggle(EliteUIPanel panel, bool visible)
    {
        if (visible)
        {
            // The computer's panels are inactive, so they slide without sound.
            panel.Show(playSFX: panel.SceneObject.IsActive, triggerCallback: true);
        }
        else
        {
            panel.Hide(playSFX: false, triggerCallback: true);
        }
    }
}
