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

    internal HudButton _tapButton = null!;
    internal HudButton _boostButton = null!;
    internal HudButton _eventButton = null!;
    internal TavroSprite? _boostIconSprite;
    internal TapPulseHint? _tapPulseHint;
    internal EliteUIPanel _tapButtonPanel = null!;
    internal EliteUIPanel _boostButtonPanel = null!;
    internal EliteUIPanel _eventButtonPanel = null!;
    internal BoostSequenceManager? _boostSequenceManager;
    internal AccelerationButton? _goButton;

    private readonly Timer _cooldownBoostTimer = new(0) { IsHandlingPauseManager = true };

    /// <summary>Whoever drives the train.</summary>
    public Action<ePlayerInput>? OnPlayerInput { get; set; }

    public Action? OnBoostReady { get; set; }

    public TapPulseHint? TapPulseHint => _tapPulseHint.OrNull();
    public EliteUIPanel AccelerationButtonPanel => _tapButtonPanel;
    public AccelerationButton? GoButton => _goButton.OrNull();
    public BoostSequenceManager? BoostSequenceManager => _boostSequenceManager.OrNull();
    public bool IsBoostReady { get; private set; }

    /// <summary>No boost for so many seconds.</summary>
    public void StartBoostTimer(float timerDuration)
    {
        IsBoostReady = false;
        _cooldownBoostTimer.Start(timerDuration);
        BoostSequenceManager?.BeginBoostCooldown(timerDuration);
    }

    /// <summary>The boost runs for so many seconds.</summary>
    public void StartBoostDrain(float timerDuration) => BoostSequenceManager?.BeginBoostDrain(timerDuration);

    public void SetBoostIcon(GameEnums.eBoostTypes boostType) =>
        _boostIconSprite.OrNull()?.SwitchSprite(GameConstants.BOOST_TYPE_ASSET_NAME[boostType]);

    /// <summary>Shows the jump button; two players do without, their trains jump by themselves.</summary>
    public void ToggleEventPanel(bool visible)
    {
        if (ApplicationServices.Instance.GameStatusService.IsTwoPlayers)
        {
            return;
        }

        if (visible)
        {
            _eventButtonPanel.Show(playSFX: true, triggerCallback: true);
        }
        else
        {
            _eventButtonPanel.Hide(playSFX: false, triggerCallback: true);
        }
    }

    public void TriggerPlayerAction(ePlayerInput input) => OnPlayerInput?.Invoke(input);

    public void OnEventButtonFired() => TriggerPlayerAction(ePlayerInput.EVENT);

    /// <summary>Before a restart.</summary>
    public void Reset()
    {
        _cooldownBoostTimer.Stop();
        _tapButtonPanel.Show(0, playSFX: false, triggerCallback: true);
        _boostButtonPanel.Hide(0, playSFX: false, triggerCallback: true);
        _eventButtonPanel.Hide(0, playSFX: false, triggerCallback: true);
        TapPulseHint?.Reset();
        BoostSequenceManager?.Reset();
        GoButton?.UpdateVelocity(0);
    }

    protected override void OnCreate()
    {
        // Small children drum on the button: what counts is the finger that comes down.
        _tapButton.Pressed += () => TriggerPlayerAction(ePlayerInput.TAP);
        _boostButton.Pressed += OnBoostButtonFired;
        _eventButton.Pressed += OnEventButtonFired;
        _cooldownBoostTimer.OnDone = OnCooldownBoostTimerDone;
        TapPulseHint?.Init(loop: 1, pulse: 0.3f);
    }

    protected override void Update() => _cooldownBoostTimer.Update();

    private void OnBoostButtonFired()
    {
        if (IsBoostReady)
        {
            TriggerPlayerAction(ePlayerInput.BOOST);
        }
    }

    private void OnCooldownBoostTimerDone()
    {
        IsBoostReady = true;
        OnBoostReady?.Invoke();
        _boostButtonPanel.Show(playSFX: true, triggerCallback: true);
        BoostSequenceManager?.ShowButton();
    }
}
