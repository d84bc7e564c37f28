/*
 * Runs the gate where an age is typed and confirmed with a checkmark button. Each key adds a
 * digit, up to three, and restarts a short delay; when the delay ends, or the input is full, the
 * checkmark changes its look. Clearing or deleting everything brings back the plain look. If the
 * challenge is of another kind, key handling is left to the base class. The outcome is logged when
 * the gate is destroyed.
 */
using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The gate at which players of any age type their age. Its checkmark lights up once the age seems complete.
/// </summary>
public class MixedAudienceAgeGate : AgeGate
{
    public const string PassedMixedAudienceAgeGate = "PASSED_MIXED_AUDIENCE_AGE_GATE";

    internal TUIButton? _clearButton;
    internal TUIButton? _validateButton;
    internal TUIImage? _validateButtonImage;
    internal Sprite? _validatedCheckmarkSpriteUnpressed;
    internal Sprite? _validatedCheckmarkSpritePressed;
    internal Color _validatedCheckmarkSpritePressedColor = Color.White;

    private Sprite? _checkmarkSpriteUnpressed;
    private Sprite? _checkmarkSpritePressed;
    private Color _checkmarkSpriteUnPressedColor;
    private AutoTimer _validAgeTimer = null!;
    private bool _hasSucceededGate;

    /// <summary>Whether the gate asks for the age; a configuration can set another question.</summary>
    private bool AsksAge => Challenge is MixedAudienceChallenge;

    /// <summary>
    /// True from the third digit on, and always false for other questions, whose length this class
    /// does not limit.
    /// </summary>
    private bool IsInputFull => AsksAge && UserInput.Length >= MixedAudienceChallenge.MaxAgeStringLength;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (_validateButton != null && _validateButtonImage != null)
        {
            // The plain look is taken from the scene before anything changes it, so that
            // `ShowPlainLook` can restore it.
            _checkmarkSpriteUnpressed = _validateButtonImage.Sprite;
            _checkmarkSpritePressed = _validateButton.Sprites.Pressed;
            _checkmarkSpriteUnPressedColor = _validateButtonImage.Color;
        }

        // Without a configuration the delay is 0.
        _validAgeTimer = new AutoTimer(Configuration.OrNull()?.AgeEnteredDelay ?? 0);
        _validAgeTimer.Completed += OnValidAgeTimerCompleted;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _validAgeTimer.Dispose();
        // Logged for every gate that is destroyed, so "False" also covers one closed without an
        // answer.
        TavroTelemetry.LogEvent(
            "AgeGate.UserType",
            new Dictionary<string, string> { ["result"] = _hasSucceededGate.ToString() }
        );
    }

    protected override void RegisterDelegates()
    {
        base.RegisterDelegates();
        Keypad?.ButtonReleased += OnKeypadButtonReleased;
        _clearButton.OrNull()?.Released += OnClearButtonReleased;
        _validateButton.OrNull()?.Released += OnValidateButtonReleased;
    }

    protected override void UnregisterDelegates()
    {
        base.UnregisterDelegates();
        Keypad?.ButtonReleased -= OnKeypadButtonReleased;
        _clearButton.OrNull()?.Released -= OnClearButtonReleased;
        _validateButton.OrNull()?.Released -= OnValidateButtonReleased;
    }

    /// <summary>
    /// The flag is true only for an age above `UserInfo.AdulthoodAge`, while the saved pass is set
    /// after any success. A younger player who is accepted is therefore saved as passed but logged
    /// as "False".
    /// </summary>
    protected override void OnChallengeSucceeded()
    {
        // Read the age first, because the message clears the input.
        _hasSucceededGate =
            int.TryParse(UserInput, CultureInfo.InvariantCulture, out var age) && age > UserInfo.AdulthoodAge;
        base.OnChallengeSucceeded();
        SaveManager.Instance.Save(PassedMixedAudienceAgeGate, true);
    }

    protected override void OnButtonReleased(string value, string? localizedValue)
    {
        if (!AsksAge)
        {
            base.OnButtonReleased(value, localizedValue);
        }
        else if (IsAsking && !string.IsNullOrEmpty(value) && !IsInputFull)
        {
            // Digits are appended as text, so "1" and then "2" make "12". The third digit locks
            // the keypad in the same call.
            UserInput += value;
            SetUserInputText(UserInput);
            SetKeypadInteractable(!IsInputFull);
        }
    }

    protected override void Backspace()
    {
        base.Backspace();
        // Removing a digit from a full input makes room, so the keys are unlocked again.
        SetKeypadInteractable(!IsInputFull);
        // With digits left, the checkmark keeps its present look.
        if (UserInput.Length == 0)
        {
            ShowPlainLook();
        }
    }

    private void OnKeypadButtonReleased(string value, string? localizedValue)
    {
        // An empty input, or one the challenge would not accept, starts no delay.
        if (Challenge?.IsValidResponse(UserInput) != true)
        {
            return;
        }

        // Each key restarts the delay, so the checkmark lights only after a pause: "12" waits,
        // while "123" lights it at once because no digit can follow.
        _validAgeTimer.Reset();
        if (IsInputFull)
        {
            SetValidateButtonActive();
        }
        else
        {
            _validAgeTimer.Start();
        }
    }

    private void OnClearButtonReleased(ITUIButton button)
    {
        // Clearing is ignored when the gate is not asking, so a late tap cannot disturb a judged
        // answer.
        if (IsAsking)
        {
            ClearUserInput();
            ShowPlainLook();
            UnlockKeypad();
        }
    }

    /// <summary>
    /// The lit look is no precondition: the button submits whatever is typed, and the challenge
    /// decides.
    /// </summary>
    private void OnValidateButtonReleased(ITUIButton button) => AttemptChallenge(UserInput);

    private void OnValidAgeTimerCompleted(ITimer timer) => SetValidateButtonActive();

    private void SetValidateButtonActive() =>
        ShowLook(
            _validatedCheckmarkSpriteUnpressed,
            _validatedCheckmarkSpritePressed,
            _validatedCheckmarkSpritePressedColor
        );

    private void ShowPlainLook()
    {
        // The timer is reset along with the look; otherwise a running delay could light the
        // checkmark over an empty input.
        _validAgeTimer.Reset();
        ShowLook(_checkmarkSpriteUnpressed, _checkmarkSpritePressed, _checkmarkSpriteUnPressedColor);
    }

    private void ShowLook(Sprite? unpressed, Sprite? pressed, Color color)
    {
        if (_validateButton != null && _validateButtonImage != null)
        {
            // Replaces only the pressed sprite and keeps the button's other sprites.
            _validateButton.Sprites = _validateButton.Sprites with { Pressed = pressed };
            (_validateButtonImage.Sprite, _validateButtonImage.Color) = (unpressed, color);
        }
    }
}
