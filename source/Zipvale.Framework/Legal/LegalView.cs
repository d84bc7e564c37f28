/*
 * Runs the legal step from opening to the next flow action. OnViewOpened fixes the form of the
 * notice, and the step ends at once through OnClose if none is due. The modern form can put a
 * parental gate first, whose success leads to ShowNotice and whose failure asks again; the plain
 * form goes straight to ShowNotice. Confirming saves the notice before OnClose, while closing the
 * dialog saves nothing, so the notice stays due. The gate, the dialog and this view are linked by
 * callbacks, which share the fields below.
 */
using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The start-up step that shows the legal notice if one is due, and then continues with its "NEXT_ACTION".
/// </summary>
public class LegalView : View
{
    public const string ActionKey = "GO_TO_LEGAL_PROMPT";
    public const string NextActionKey = "NEXT_ACTION";

    /// <summary>
    /// The action that follows this step; OnClose uses it up, so it is null from then on.
    /// </summary>
    private string? _actionKey;
    /// <summary>
    /// Taken when the view opens, before the gate, so the logged duration includes the time spent
    /// on the gate.
    /// </summary>
    private float _internalStartTime;
    /// <summary>
    /// Set once per opening. The later callbacks read this field, so they keep to the same form
    /// even if the configuration changes meanwhile.
    /// </summary>
    private bool _isModernPopup;
    /// <summary>
    /// The value of NoticeKey when the dialog was built, for comparison on confirmation.
    /// </summary>
    private string _shownNoticeKey = "";

    /// <summary>
    /// The gate's flow node, as long as the back button offers to quit the game there. All gates share the node, so its
    /// setting has to be reset.
    /// </summary>
    private ViewNode? _gateNode;

    /// <summary>Whether the step has anything to show.</summary>
    public static bool IsNoticeDue =>
        ShouldUseLegacyLegalPrompt
            ? LegalRequirementsManager.ShouldShowPopup()
            : LegalRequirementsManager.ShouldShowUpdate();

    /// <summary>
    /// Configuration can be null here despite its type, namely before
    /// LegalRequirementsManager.Initialize. The plain path is then chosen, where ShouldShowPopup
    /// returns false without touching it.
    /// </summary>
    private static bool ShouldUseLegacyLegalPrompt => Configuration == null || !Configuration.UseNewPopup;

    /// <summary>Changes when the server has sent another notice.</summary>
    private static string NoticeKey =>
        ShouldUseLegacyLegalPrompt ? Configuration.MessageKey : Configuration.GetCurrentUpdateSaveKey();

    private static LegalPopupConfiguration Configuration => LegalRequirementsManager.Configuration!;

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        _actionKey = GetParameter(NextActionKey) as string;
        (_isModernPopup, _internalStartTime) = (!ShouldUseLegacyLegalPrompt, Time.Now);
        if (_isModernPopup)
        {
            TryShowLegalPopup();
        }
        else
        {
            TryShowLegacyLegalPopup();
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ReleaseGateNode();
    }

    private void TryShowLegacyLegalPopup()
    {
        if (LegalRequirementsManager.ShouldShowPopup())
        {
            ShowNotice(Configuration.MessageKey);
        }
        else
        {
            OnClose();
        }
    }

    private void TryShowLegalPopup()
    {
        if (!LegalRequirementsManager.ShouldShowUpdate())
        {
            OnClose();
        }
        else if (Configuration.UseAgeGate)
        {
            ShowParentalGate();
        }
        else
        {
            OnParentalGateCompleted();
        }
    }

    private void ShowParentalGate()
    {
        // Any saved version or message key means that a notice was confirmed before, so the gate
        // then speaks of an update instead of a first message.
        var instruction = LegalRequirementsManager.HasSeenLegalPrompt()
            ? "UPDATE_MESSAGE_GROWNUP_REQUIRED"
            : "FIRST_MESSAGE_GROWNUP_REQUIRED";
        var gate = new AgeGateBuilder
        {
            ChallengeObserver = new LegalAgeGateChallengeObserver { InstructionKey = instruction },
            ShowCloseButton = false,
            ShowLeavingAgeGate = false,
            FullScreenCloseButtonEnabled = false,
            ChallengeType = AgeGateChallengeType.Multiplication,
            MaxAttempts = int.MaxValue,
            TitleMessage = instruction,
        };
        // The handlers are attached before ShowAgeGate, so that an event raised during opening is
        // not missed.
        gate.Opened += OnParentalGateOpened;
        gate.Succeeded += OnParentalGateCompleted;
        gate.Closed += _ => ReleaseGateNode();

        // The configuration can replace the challenge by one that can fail.
        gate.Failed += () => StartRoutine(AskAgain());
        gate.ShowAgeGate();
    }

    private IEnumerator AskAgain()
    {
        // A new gate is requested only once the flow is idle and this view is open again, since
        // the failed gate may still be closing.
        while (FlowManager.Instance.IsBusy || State != ViewStateId.Opened)
        {
            yield return null;
        }

        ShowParentalGate();
    }

    private void OnParentalGateOpened()
    {
        // The current node is the gate's only once the gate has opened, which is why this waits
        // for the Opened event.
        _gateNode = FlowManager.Instance.CurrentViewNode;
        _gateNode?.ExitsOnBack = true;
    }

    private void ReleaseGateNode()
    {
        // Runs when the gate closes and again when this view is destroyed; clearing the field
        // turns the second call into a no-op.
        _gateNode?.ExitsOnBack = false;
        _gateNode = null;
    }

    private void OnParentalGateCompleted()
    {
        var update = Configuration.GetUpdateMessageKey();
        // The update text needs a plain message key that is already confirmed, and a translation.
        // With "KEY_A" configured and nothing saved, ShouldShowPopup is true and ModernMessageKey
        // is shown; once "KEY_A" is saved, a later notice date shows the update text.
        var isUpdate =
            !LegalRequirementsManager.ShouldShowPopup() && LegalRequirementsManager.HasLocalizedString(update);
        ShowNotice(isUpdate ? update! : Configuration.ModernMessageKey);
    }

    private void ShowNotice(string messageKey)
    {
        _shownNoticeKey = NoticeKey;
        var dialog = new DialogBuilder
        {
            FlowAction = ActionKey,
            IsLocalized = true,
            TitleText = Configuration.TitleKey,
            MessageText = messageKey,
            ConfirmButtonText = "CONFIRM_BUTTON_MSG",
            IsCloseButtonActive = Configuration.ShowCloseButton,
            FlowParameters = { [LegalPromptView.ConfigKey] = Configuration },
        };
        // LegalPromptView tests only whether this parameter is present, so it must be left out for
        // the modern notice, not set to false.
        if (!_isModernPopup)
        {
            dialog.FlowParameters[LegalPromptView.MessageKey] = true;
        }

        dialog.Closed += OnClose;
        dialog.Confirmed += OnConfirmed;
        LegalPopupTelemetry.LogEvent(LegalPopupTelemetry.Events.PopupShown);
        dialog.ShowDialog();
    }

    private void OnConfirmed()
    {
        // A notice that has arrived while this one was open stays due.
        if (_shownNoticeKey == NoticeKey)
        {
            LegalRequirementsManager.SaveLastShown();
        }

        if (_isModernPopup)
        {
            // The tap counts run since LegalRequirementsManager.Initialize, not since this notice
            // opened. The cast cuts off the fraction: 62.9 is logged as 62.
            TavroTelemetry.LogEvent(
                "CloseLegalPopup",
                new Dictionary<string, string>
                {
                    ["nb_eula_tapped"] =
                        $"{LegalRequirementsManager.TimesLinkWasClicked(LegalPopupConfiguration.LinkTag.Eula)}",
                    ["nb_privacy_tapped"] =
                        $"{LegalRequirementsManager.TimesLinkWasClicked(LegalPopupConfiguration.LinkTag.PrivacyPolicy)}",
                    ["duration"] = $"{(int)(Time.Now - _internalStartTime)}",
                },
                ignoreWhitelist: true
            );
        }

        OnClose();
    }

    private void OnClose()
    {
        // The key is cleared before the trigger, so if both Confirmed and Closed are raised, the
        // second call passes null instead of repeating the next action.
        var action = _actionKey;
        _actionKey = null;
        DialogBuilder.TriggerFlowAction(action, null);
    }
}
