/*
 * Chooses a first step from the configured eWarningViewAction when the view opens: a message box,
 * an age gate or the next scene. A dialog or gate stores its follow-up in _nextStep when it
 * closes, and Update runs that step once the FlowManager is idle. The chain ends in
 * TriggerNextSceneFlowAction, or in quitting if the gate was not passed and the configuration asks
 * for that. A saved birth year makes the gate unnecessary.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>When a warning is due, explains that the game has ads, asks for the player's age, or both; then moves on.</summary>
public class AdvertisementWarningView : View
{
    public const string PASSED_AGEGATE_KEY = "PASSED_ADVERTISEMENT_AGEGATE";
    public const string BIRTHYEAR_SAVE_KEY = AdvertisementHelper.BirthYearSaveKey;

    private static Action? s_didPass;

    internal string _nextSceneActionKey = "GO_TO_MAIN_MENU";
    internal LoadMode _sceneLoadingMode = LoadMode.Additive;
    internal string _dialogMessageKey = "AGEGATE_DISABLE_ADS";

    /// <summary>
    /// Runs once the flow is no longer busy: a dialog or gate reports its result while it is still closing.
    /// </summary>
    private Action? _nextStep;

    public static event Action? OnDidPassAdWarningView
    {
        // Removing the callback before adding it means that subscribing twice still leaves one
        // entry, so a screen that is opened repeatedly is notified once. Removing from null is
        // allowed and gives null.
        add => s_didPass = s_didPass - value + value;
        remove => s_didPass -= value;
    }

    private static bool HasBirthYear => SaveManager.Instance.ContainsKey(BIRTHYEAR_SAVE_KEY);

    protected override void Update()
    {
        base.Update();
        if (_nextStep is { } step && !FlowManager.Instance.IsBusy)
        {
            // Cleared before the call, because the step may store its own follow-up, which
            // clearing afterwards would erase.
            _nextStep = null;
            step();
        }
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        // When no warning is due, NONE matches no special case below and falls through to the next
        // scene.
        var action = AdvertisementHelper.ShouldShowAdvertisementWarning()
            ? AdvertisementHelper.GetWarningViewAction()
            : AdvertisementAdConfig.eWarningViewAction.NONE;
        var beginsWithGate =
            action
            is AdvertisementAdConfig.eWarningViewAction.AGE_GATE
                or AdvertisementAdConfig.eWarningViewAction.AGE_GATE_MESSAGE_BOX;
        // The order of the cases matters. With AGE_GATE, a country that has the gate and no saved
        // birth year, the gate opens. With a saved birth year that case is skipped, and an
        // underage player gets the message box while others go straight to the next scene.
        _nextStep = action switch
        {
            AdvertisementAdConfig.eWarningViewAction.MESSAGE_BOX
            or AdvertisementAdConfig.eWarningViewAction.MESSAGE_BOX_AGE_GATE => () =>
                ShowAdvertisementMessageBox(action),
            _ when beginsWithGate
                    && AdvertisementHelper.IsAdvertisementMixedAudienceGateEnabledByCountry()
                    && !HasBirthYear => ShowAdvertisementAgeGate,
            _ when beginsWithGate && AdvertisementHelper.IsUnderage() => ShowLastMessageBox,
            _ => TriggerNextSceneFlowAction,
        };
    }

    /// <summary>
    /// The action decides what follows the dialog: MESSAGE_BOX leads to the next scene, and
    /// MESSAGE_BOX_AGE_GATE to the gate unless a birth year is already saved.
    /// </summary>
    protected virtual void ShowAdvertisementMessageBox(AdvertisementAdConfig.eWarningViewAction viewAction)
    {
        var dialog = new DialogBuilder
        {
            IsLocalized = true,
            ConfirmButtonText = "CONFIRM_BUTTON_MSG",
            MessageText = _dialogMessageKey,
            TextSizeOverride = 32,
        };
        // Confirming only asks the flow to close; the follow-up is set by the Closed handler.
        dialog.Confirmed += TriggerCloseFlowAction;
        dialog.Closed += () =>
            _nextStep =
                viewAction == AdvertisementAdConfig.eWarningViewAction.MESSAGE_BOX_AGE_GATE && !HasBirthYear
                    ? ShowAdvertisementAgeGate
                    : TriggerNextSceneFlowAction;
        dialog.ShowDialog();
    }

    protected virtual void TriggerNextSceneFlowAction()
    {
        // Subscribers are told before the flow is asked for the next scene, so their work is not
        // left until after the change.
        Listeners.Notify(s_didPass);
        FlowManager.Instance.TriggerAction(_nextSceneActionKey, loadingMode: _sceneLoadingMode);
    }

    private static void TriggerCloseFlowAction() => FlowManager.Instance.TriggerAction("CLOSE");

    private void ShowLastMessageBox() =>
        ShowAdvertisementMessageBox(AdvertisementAdConfig.eWarningViewAction.MESSAGE_BOX);

    /// <summary>
    /// Offers one attempt. The title is hidden only when the challenge is Age and the action's name
    /// contains MESSAGE_BOX: AGE_GATE_MESSAGE_BOX hides it, while AGE_GATE keeps it.
    /// </summary>
    private void ShowAdvertisementAgeGate()
    {
        var challenge = AdvertisementHelper.GetChallengeType();
        var gate = new AgeGateBuilder
        {
            ChallengeType = challenge,
            // The challenge that the configuration chooses for all gates may not ask for the age.
            ForceBuilderChallengeType = challenge != AgeGateChallengeType.Default,
            FlowAction = AdvertisementHelper.GetFlowAction(),
            FullScreenCloseButtonEnabled = AdvertisementHelper.FullScreenCloseButtonEnabled(),
            MaxAttempts = 1,
            SaveBirthYear = true,
            ShowResultMessage = false,
            ShowLeavingAgeGate = false,
            ShowTitle =
                challenge != AgeGateChallengeType.Age
                || !AdvertisementHelper.GetWarningViewAction().ToString().Contains("MESSAGE_BOX"),
        };
        gate.Closed += OnAgeGateClosed;
        gate.ShowAgeGate();
    }

    private void OnAgeGateClosed(AgeGateChallengeResult result)
    {
        // Cancelling is no answer, so an earlier saved result stays as it was; other results
        // overwrite it with true or false.
        if (result != AgeGateChallengeResult.Cancelled)
        {
            SaveManager.Instance.Save(PASSED_AGEGATE_KEY, result == AgeGateChallengeResult.Success);
        }

        // Failing and cancelling are treated alike here: the application quits if it is configured
        // to, and otherwise the game goes on.
        _nextStep =
            result == AgeGateChallengeResult.Success ? AgeGateSucceeded
            : AdvertisementHelper.ShouldExitOnAgeGateFailure() ? Application.Quit
            : TriggerNextSceneFlowAction;
    }

    private void AgeGateSucceeded()
    {
        // The message follows a passed gate when the birth year is still unknown or shows an
        // underage player. A player known to be old enough skips it.
        if (
            AdvertisementHelper.ShouldShowMessageBoxAfterAgeGate()
            && (!HasBirthYear || AdvertisementHelper.IsUnderage())
        )
        {
            ShowLastMessageBox();
        }
        else
        {
            TriggerNextSceneFlowAction();
        }
    }
}
