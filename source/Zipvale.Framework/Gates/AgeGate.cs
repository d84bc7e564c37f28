/*
 * Once created, a gate waits for ActivateChallenge, which builds the challenge for ChallengeType
 * and has InitializeChallenge open the input. Keypad presses, the OK button and the dropdown all
 * lead to AttemptChallenge, and the challenge answers through OnChallengeResponseReceived. Each
 * verdict then passes through DisplayMessage, which closes the input, stores the next step and
 * starts the wait timer. When the timer completes, that step either asks again or raises
 * ResultReceived. The user info is static and so shared by all gates.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Runs the challenge of a gate: takes the input, shows each verdict for a moment, then asks again or reports. While
/// the time scale is 0, the verdict stays.
/// </summary>
public class AgeGate : Component
{
    /// <summary>
    /// Filled by the first read of UserInfo and shared between gates; after ForgetUserInfo the next
    /// read builds and loads a new one.
    /// </summary>
    private static UserInfo? s_userInfo;

    internal AgeGateEventSystemInitializer? EventSystemInitializer;
    /// <summary>
    /// How long a verdict stays when the challenge's own delay is -1.
    /// </summary>
    internal float _messageDisplayDelayDuration = 1;
    internal bool _saveBirthYear;
    /// <summary>
    /// When false, the typed input stays visible in place of a verdict text; the delay before the
    /// next step still applies.
    /// </summary>
    internal bool _showResultMessage = true;
    internal AgeGateViewUi? _ageGateViewUI;
    internal TUIDropdown? _dropdown;
    internal TUIButton? _dropdownConfirm;

    /// <summary>
    /// Holds one step, which the next DisplayMessage replaces; the step is set before the timer
    /// starts.
    /// </summary>
    private Action? _postWaitActions;
    private AutoTimer? _waitTimer;

    public event Action<AgeGateChallengeResult>? ResultReceived;

    /// <summary>
    /// Loaded once. Removing <see cref="UserInfo.SaveManagerKeys.BirthYear"/> from the save file does not clear it.
    /// </summary>
    public static UserInfo UserInfo
    {
        get
        {
            if (s_userInfo is null)
            {
                s_userInfo = new UserInfo();
                // Without a save manager the new object is cached as it is, and later reads return
                // it without loading.
                if (!SaveManager.IsInstanceNull)
                {
                    s_userInfo.Load(SaveManager.Instance);
                }
            }

            return s_userInfo;
        }
    }

    public AgeGateConfiguration? Configuration { get; private set; }

    /// <summary>The input as it is compared with the answer.</summary>
    public string UserInput { get; protected set; } = "";

    /// <summary><see cref="UserInput"/> in the digits of the current language, for display.</summary>
    public string LocalizedUserInput { get; private set; } = "";

    /// <summary>
    /// Read by ActivateChallenge, which overwrites it with Sequence if the challenge cannot be
    /// built.
    /// </summary>
    public AgeGateChallengeType ChallengeType { get; set; } = AgeGateChallengeType.Sequence;

    public IAgeGateKeypad? Keypad { get; private set; }

    public IAgeGateLabels? Labels { get; private set; }

    /// <summary>
    /// Set as soon as a success or failure arrives, but reported only after the message time. A
    /// retry leaves it unchanged.
    /// </summary>
    public AgeGateChallengeResult Result { get; private set; }

    public AgeGateChallenge? Challenge { get; private set; }

    /// <summary>
    /// Handed to the challenge's constructor, so it must be set before ActivateChallenge.
    /// </summary>
    public Dictionary<string, object?>? ChallengeParameters { get; set; }

    /// <summary>Shown in place of the challenge's title.</summary>
    public string? LocalizedTitle { get; set; }

    public IAgeGateChallengeObserver? ChallengeObserver { get; set; }

    /// <summary>
    /// The <see cref="AgeGateChallenge.MaxRetryCount"/> of the current challenge; 0 without a challenge.
    /// </summary>
    public int MaxRetryCount
    {
        get => Challenge?.MaxRetryCount ?? 0;
        // Without a challenge the value is dropped, so set it from the `configure` callback of
        // ActivateChallenge or later.
        set => Challenge?.MaxRetryCount = value;
    }

    /// <summary>
    /// Whether the gate accepts input. While a message is shown and after the verdict, only its close buttons work.
    /// </summary>
    public bool IsAsking { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        // The duration of 0 is only a start value; DisplayMessage sets the real one before each
        // start.
        _waitTimer = new AutoTimer(0);
        _waitTimer.Completed += OnWaitTimerCompleted;
        // Inactive children are searched too, so a keypad or labels that are hidden at this moment
        // are still found.
        Keypad = GetComponentInChildren<IAgeGateKeypad>(includeInactive: true);
        Labels = GetComponentInChildren<IAgeGateLabels>(includeInactive: true);
        AgeGateInitializer.ConfigurationUpdated += OnConfigurationUpdated;
        // The event reports only later updates, so the configuration that is already there is
        // taken by a direct call.
        OnConfigurationUpdated(AgeGateInitializer.Configuration);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        // Paired with OnDeactivated, so that switching the object off and on does not attach the
        // handlers twice.
        RegisterDelegates();
    }

    protected override void Update()
    {
        base.Update();
        // The check of IsAsking keeps the key from overwriting a verdict, which is shown in the
        // same label as the input.
        if (Input.KeyWentDown(Key.Backspace) && IsAsking)
        {
            Backspace();
        }
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        UnregisterDelegates();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (_ageGateViewUI != null)
        {
            Challenge?.DisableUI();
        }

        // Drops the pending step together with the timer, so that no late completion acts on a
        // destroyed gate.
        _waitTimer?.Dispose();
        (_waitTimer, _postWaitActions) = (null, null);
        // A static event would otherwise keep a reference to this gate and go on calling it.
        AgeGateInitializer.ConfigurationUpdated -= OnConfigurationUpdated;
    }

    /// <summary>Returns the type for a name from a configuration or a flow; the default for an unknown name.</summary>
    public static AgeGateChallengeType GetChallengeType(string? name) =>
        name switch
        {
            BirthYearChallenge.Name => AgeGateChallengeType.BirthYear,
            MultiplicationChallenge.Name => AgeGateChallengeType.Multiplication,
            SequenceChallenge.Name => AgeGateChallengeType.Sequence,
            ShapeChallenge.ChallengeName => AgeGateChallengeType.Shape,
            ShapeImageChallenge.Name => AgeGateChallengeType.ShapeImage,
            AccessCodeChallenge.Name => AgeGateChallengeType.AccessCode,
            ExitGateChallenge.Name => AgeGateChallengeType.ExitGate,
            ExitGateImageChallenge.Name => AgeGateChallengeType.ExitShapeImage,
            DropdownChallenge.Name => AgeGateChallengeType.YearDropdownGate,
            _ => AgeGateChallengeType.Default,
        };

    /// <summary>
    /// Starts the challenge. If it lacks required options, starts the number sequence instead, which needs none. Call
    /// this once: a gate shows one kind of challenge, and <see cref="InitializeChallenge"/> asks its next question.
    /// </summary>
    /// <param name="configure">Called before the first question is chosen.</param>
    public void ActivateChallenge(Action? configure = null)
    {
        try
        {
            Challenge = CreateChallenge(ChallengeType);
        }
        catch (ArgumentException exception)
        {
            // Changing ChallengeType as well keeps the property in line with what is shown. An
            // exception from this second attempt reaches the caller.
            Log.Exception(exception, this);
            ChallengeType = AgeGateChallengeType.Sequence;
            Challenge = CreateChallenge(ChallengeType);
        }

        // The challenge exists here but has not been reset yet, so the callback can still change
        // its settings before the first question.
        configure?.Invoke();
        Challenge.EnableUI();
        InitializeChallenge();
    }

    /// <summary>
    /// Only builds the challenge; storing it and enabling its UI is up to the caller. Without a
    /// configuration it gets the default ages and no images.
    /// </summary>
    public AgeGateChallenge CreateChallenge(AgeGateChallengeType type)
    {
        var (ui, options, configuration) = (_ageGateViewUI.OrNull(), ChallengeParameters, Configuration.OrNull());
        var min = configuration.OrNull()?.MinimumAge ?? AgeGateChallenge.DefaultMinAge;
        var max = configuration.OrNull()?.MaximumAge ?? AgeGateChallenge.DefaultMaxAge;
        var images = configuration.OrNull()?.ExitGateImages ?? [];
        if (type == AgeGateChallengeType.ExitShapeImage)
        {
            ExitGateImageChallenge.SetShowESRBLogoInExitGate(
                ui,
                configuration.OrNull()?.ShowESRBLogoInExitGate ?? false
            );
        }

        // An AdulthoodAge below 1 counts as not set: 0 gives 18, while 16 stays 16. A type without
        // its own arm, such as Default, gives the number sequence.
        return type switch
        {
            AgeGateChallengeType.Age or AgeGateChallengeType.CustomMixedAudienceGate => new MixedAudienceChallenge(ui)
            {
                MinAge = min,
                MaxAge = max,
            },
            AgeGateChallengeType.BirthYear => new BirthYearChallenge(ui)
            {
                AdultAge = UserInfo.AdulthoodAge >= 1 ? UserInfo.AdulthoodAge : 18,
                MinAge = min,
                MaxAge = max,
                MixedAudienceChallenge = _saveBirthYear,
            },
            AgeGateChallengeType.Multiplication => new MultiplicationChallenge(ui),
            AgeGateChallengeType.Shape => new ShapeChallenge(ui, options),
            AgeGateChallengeType.ShapeImage => new ShapeImageChallenge(ui, options),
            AgeGateChallengeType.AccessCode => new AccessCodeChallenge(ui),
            AgeGateChallengeType.ExitGate => new ExitGateChallenge(ui, images),
            AgeGateChallengeType.ExitShapeImage => new ExitGateImageChallenge(ui, images, options),
            AgeGateChallengeType.YearDropdownGate => new DropdownChallenge(ui, options),
            _ => new SequenceChallenge(ui, options),
        };
    }

    /// <summary>
    /// Neither enables the challenge's UI nor asks a question; InitializeChallenge does the latter.
    /// The input is cleared because it was meant for the previous challenge.
    /// </summary>
    public void SetChallenge(AgeGateChallenge? challenge)
    {
        Challenge = challenge;
        ClearUserInput();
    }

    /// <summary>Asks a new question.</summary>
    public void InitializeChallenge()
    {
        if (Challenge is not null)
        {
            // Must come first, because the button states and texts below are read from the
            // challenge after its reset.
            Challenge.Reset();
            Keypad?.EnableOkButton = Challenge.EnableOkButton;
            Keypad?.EnableResetInputButton = Challenge.EnableResetInputButton;
            _ageGateViewUI.OrNull()?.DebugPromptText.OrNull()?.SetDebugDisplay(Challenge);
            Localize(_ageGateViewUI.OrNull()?.Keypad);
            ShowTexts(Challenge);
        }

        // Also wipes the verdict text that DisplayMessage left in the input label before a retry.
        ClearUserInput();
        UnlockKeypad();
        // Set before the observer is told, so the gate already accepts input when
        // OnChallengePresented runs.
        IsAsking = true;
        NotifyObserver(observer => observer.OnChallengePresented(this));
    }

    public static void Localize(AgeGateKeypad? keypad)
    {
        // The position in the list is the digit: the third label gets AGEGATE_DIGIT_2. A missing
        // label is skipped without shifting the others.
        foreach (var (digit, label) in (keypad.OrNull()?.ButtonDigitTexts ?? []).Index())
        {
            label.OrNull()?.SetLocalizationKey($"AGEGATE_DIGIT_{digit}");
        }
    }

    public void AttemptChallenge(string? text)
    {
        if (!IsAsking || Challenge is null || string.IsNullOrEmpty(text))
        {
            return;
        }

        // Some challenges are tried at every key press, so partial input is not reported as an
        // attempt. With the answer "471", the observer hears of "471" but not of "4" or "47"; the
        // challenge itself receives all three. Challenges without a fixed answer report each text.
        if (Challenge is not IAnswerableChallenge answerable || answerable.Answer.Length == text.Length)
        {
            NotifyObserver(observer => observer.OnChallengeAttempted(this, text));
        }

        Challenge.Attempt(text, OnChallengeResponseReceived);
    }

    public void ClearUserInput()
    {
        (UserInput, LocalizedUserInput) = ("", "");
        SetUserInputText("");
    }

    /// <summary>
    /// Changes only the display, not UserInput, which is why DisplayMessage can use it for
    /// verdicts.
    /// </summary>
    public void SetUserInputText(string? text) => Labels?.UserInput = text;

    public void LockKeypad() => SetKeypadInteractable(false);

    public void UnlockKeypad() => SetKeypadInteractable(true);

    /// <summary>
    /// Affects only the keypad; the dropdown and the Backspace key are held back by IsAsking.
    /// </summary>
    public void SetKeypadInteractable(bool isInteractable) => Keypad?.IsInteractable = isInteractable;

    public void SignalResult() => Listeners.Notify(ResultReceived, Result);

    internal static void ForgetUserInfo() => s_userInfo = null;

    protected virtual void RegisterDelegates()
    {
        if (Keypad is not null)
        {
            Keypad.ButtonReleased += OnButtonReleased;
            Keypad.OkButtonReleased += OnOkButtonPressed;
            Keypad.ResetInputButtonReleased += ClearUserInput;
        }

        // The confirm handler reads the dropdown without a null check, so it is attached only if
        // there is one.
        if (_dropdown != null)
        {
            _dropdownConfirm.OrNull()?.Released += OnDropdownConfirmPressed;
        }
    }

    protected virtual void UnregisterDelegates()
    {
        if (Keypad is not null)
        {
            Keypad.ButtonReleased -= OnButtonReleased;
            Keypad.OkButtonReleased -= OnOkButtonPressed;
            Keypad.ResetInputButtonReleased -= ClearUserInput;
        }

        // Needs no check of the dropdown, since removing a handler that was never added does
        // nothing.
        _dropdownConfirm.OrNull()?.Released -= OnDropdownConfirmPressed;
    }

    protected virtual void OnChallengeFailed()
    {
        Result = AgeGateChallengeResult.Failed;
        DisplayMessage("AGEGATE_FAIL", SignalResult);
    }

    /// <summary>
    /// Asks a new question after the message, without touching Result or raising ResultReceived.
    /// </summary>
    protected virtual void OnChallengeRetry() => DisplayMessage("AGEGATE_TRY", InitializeChallenge);

    protected virtual void OnChallengeSucceeded()
    {
        Result = AgeGateChallengeResult.Success;
        DisplayMessage("AGEGATE_VALID", SignalResult);
    }

    protected virtual void OnButtonReleased(string value, string? localizedValue)
    {
        if (string.IsNullOrEmpty(value) || !CanAppendToInput())
        {
            return;
        }

        UserInput += value;
        LocalizedUserInput += localizedValue;
        // Must precede the attempt, whose verdict may replace the text in this label.
        ShowUserInput();
        // Challenge cannot be null here, because CanAppendToInput has checked it.
        if (Challenge!.ChallengeOnButtonPress)
        {
            AttemptChallenge(UserInput);
        }
    }

    protected virtual void Backspace()
    {
        // Each text loses one character, so the two stay in step if each press adds one character
        // to both. A button without a localized value leaves the second text shorter, hence the
        // limit at 0: "12" and "" become "1" and "".
        if (UserInput.Length + LocalizedUserInput.Length > 0)
        {
            UserInput = UserInput[..Math.Max(UserInput.Length - 1, 0)];
            LocalizedUserInput = LocalizedUserInput[..Math.Max(LocalizedUserInput.Length - 1, 0)];
            ShowUserInput();
        }
    }

    /// <summary>
    /// A negative MaxInputLength means no limit. With a maximum of 3, the fourth press is ignored;
    /// with 0, each press is.
    /// </summary>
    private bool CanAppendToInput() =>
        IsAsking
        && Challenge is not null
        && (Challenge.MaxInputLength < 0 || UserInput.Length < Challenge.MaxInputLength);

    private void ShowUserInput() => SetUserInputText(LocalizedUserInput.Length > 0 ? LocalizedUserInput : UserInput);

    private void ShowTexts(AgeGateChallenge challenge)
    {
        if (Labels is null)
        {
            return;
        }

        Labels.ChallengePrompt = challenge.Prompt;
        if (string.IsNullOrEmpty(LocalizedTitle))
        {
            Labels.Title = challenge.Title;
        }
        else
        {
            // Here Labels.Title is left alone. With the title "3 x 4" and no prompt, the message
            // is LocalizedTitle, a line break and "3 x 4"; Trim removes the break if the title is
            // empty.
            _ageGateViewUI.OrNull()?.SetDetailedMessageActive(true);

            // Without a prompt, the title that this replaces is the question itself.
            Labels.DetailedMessage = string.IsNullOrEmpty(challenge.Prompt)
                ? $"{LocalizedTitle}\n{challenge.Title}".Trim()
                : LocalizedTitle;
        }

        (Labels.TopTitle, Labels.MiddleTitle) = (challenge.TopTitle, challenge.MiddleTitle);
    }

    /// <summary>
    /// Pressing OK without input does nothing, as AttemptChallenge ignores empty text.
    /// </summary>
    private void OnOkButtonPressed() => AttemptChallenge(UserInput);

    private void OnDropdownConfirmPressed(ITUIButton button) => AttemptChallenge(_dropdown!.CurrentSelection());

    private void OnChallengeResponseReceived(AgeGateChallengeResponse response)
    {
        // The observer is told first, so Result does not yet hold this verdict. A response without
        // a case below leaves the gate asking.
        NotifyObserver(observer => observer.OnChallengeResponseReceived(this, response));
        switch (response)
        {
            case AgeGateChallengeResponse.Fail:
                OnChallengeFailed();
                break;
            case AgeGateChallengeResponse.Success:
                OnChallengeSucceeded();
                break;
            case AgeGateChallengeResponse.Retry:
                OnChallengeRetry();
                break;
        }
    }

    /// <summary>An observer that fails must not lock a grown-up out.</summary>
    private void NotifyObserver(Action<IAgeGateChallengeObserver> notify)
    {
        if (ChallengeObserver is { } observer)
        {
            Listeners.Notify(notify, observer);
        }
    }

    private void DisplayMessage(string key, Action afterwards)
    {
        // Stops further attempts at once, including those from the dropdown, which LockKeypad does
        // not cover.
        IsAsking = false;
        LockKeypad();
        if (_showResultMessage)
        {
            ClearUserInput();
            SetUserInputText(AgeGateUtilities.GetLocalizedText(key));
        }

        _postWaitActions = afterwards;
        // A delay of -1 selects the gate's own value, so -1 gives 1 by default, while 0.5 or 0 is
        // used as it is.
        _waitTimer?.Duration = Challenge!.MessageDisplayDelayDuration is not -1 and var delay
            ? delay
            : _messageDisplayDelayDuration;
        _waitTimer?.Start();
    }

    private void OnWaitTimerCompleted(ITimer timer) => _postWaitActions?.Invoke();

    /// <summary>
    /// A null update keeps the last configuration. CreateChallenge reads it, so an update does not
    /// rebuild a challenge that is already running.
    /// </summary>
    private void OnConfigurationUpdated(AgeGateConfiguration? configuration) =>
        Configuration = configuration != null ? configuration : Configuration;
}
