/*
 * Lets two players pick a train on separate carousels and moves on once both have confirmed.
 * SetUpChoice settles on one carousel per player and subscribes CheckConfirmStatus to each, so a
 * confirmation by either player re-evaluates both. When both have chosen, the view either shows
 * the track selection button or calls that button's handler directly. The handler locks the
 * carousels and schedules the change of screen, which OnDestroyed cancels if the view goes first.
 * The list of carousels holds just the ones that exist, so loops over it need no null checks.
 */
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameConstants;

namespace Zipvale.Game;

/// <summary>Two children choose a train each, side by side. Then the track selection opens.</summary>
public sealed class TwoPlayerSelectionView : TrainSelectionView
{
    public const float FLOW_PROCEED_DELAY = 1.5f;

    internal UIButton? _trackSelectionButton;
    internal CharacterPreview? _p1Preview;
    internal CharacterPreview? _p2Preview;
    internal Transform? _p1ScrollButtonsContainer;
    internal Transform? _p2ScrollButtonsContainer;
    internal ZVLCharacterScrollController? _p1SelectScrollCtrl_iPhone;
    internal ZVLCharacterScrollController? _p2SelectScrollCtrl_iPhone;
    internal ZVLCharacterScrollController? _p1SelectScrollCtrl_iPad;
    internal ZVLCharacterScrollController? _p2SelectScrollCtrl_iPad;

    /// <summary>Whether to wait for a tap on the track selection button when both have chosen.</summary>
    internal bool _showProceedButton;
    internal ZVLCharacterScrollController? _p1SelectScrollCtrl;
    internal ZVLCharacterScrollController? _p2SelectScrollCtrl;

    private readonly List<ZVLCharacterScrollController> _carousels = [];
    /// <summary>
    /// Stays -1 until OnTrackSelectionButtonFired schedules the change of screen; OnDestroyed
    /// passes it on in either case.
    /// </summary>
    private int _proceedCall = -1;

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // The delayed callback does not depend on this view, so without the cancellation it could
        // still trigger the flow action after the view is gone.
        DelayCall.CancelWithID(_proceedCall);
    }

    protected override void SetUpChoice()
    {
        TouchManager.Instance.CancelAllTouches();
        Status.GameMode = GameEnums.eGameModes.TWO_PLAYERS;

        // The controllers are kept per player as well as in the list, because previews, telemetry
        // and the final choice must know whose carousel is whose.
        _p1SelectScrollCtrl = ChooseLayout(_p1SelectScrollCtrl_iPhone, _p1SelectScrollCtrl_iPad, _p1SelectScrollCtrl);
        _p2SelectScrollCtrl = ChooseLayout(_p2SelectScrollCtrl_iPhone, _p2SelectScrollCtrl_iPad, _p2SelectScrollCtrl);
        foreach (
            var carousel in (ReadOnlySpan<ZVLCharacterScrollController?>)[_p1SelectScrollCtrl, _p2SelectScrollCtrl]
        )
        {
            // A missing carousel is left out of the list. Its player can then never count as
            // having chosen, so the view does not proceed.
            if (carousel != null)
            {
                _carousels.Add(carousel);
                carousel.Initialize([]);
                carousel.OnConfirmAction += CheckConfirmStatus;
            }
        }

        _trackSelectionButton.OrNull()?.ButtonFiredResponse += OnTrackSelectionButtonFired;
        Show(_trackSelectionButton, false);
        Show(_p1Preview, false);
        Show(_p2Preview, false);
    }

    protected override void EnableNameVOs() => _carousels.ForEach(static carousel => carousel.EnableVOs = true);

    protected override void SetButtonsEnabled(bool isEnabled)
    {
        base.SetButtonsEnabled(isEnabled);
        _trackSelectionButton.OrNull()?.IsEnabled = isEnabled;
        _carousels.ForEach(carousel => carousel.SetButtonsEnabled(isEnabled));
    }

    protected override void LogClosing(string exitReason) =>
        Telemetry.Close_multi_race_screen(
            TelemetryFromPause ? "race_pause"
                : IsAfterRace ? "race_ended"
                : LastViewKey.ToLowerInvariant(),
            exitReason,
            SecondsSpent,
            NameOf(_p1SelectScrollCtrl),
            TierOf(_p1SelectScrollCtrl),
            NameOf(_p2SelectScrollCtrl),
            TierOf(_p2SelectScrollCtrl),
            ScrollsOf(_p1SelectScrollCtrl),
            ScrollsOf(_p2SelectScrollCtrl)
        );

    private void CheckConfirmStatus()
    {
        // The single & evaluates both sides. If only player two has confirmed, && would stop at
        // player one's false and leave player two's preview hidden.
        var haveBothChosen = ShowChoice(_p1SelectScrollCtrl, _p1Preview) & ShowChoice(_p2SelectScrollCtrl, _p2Preview);
        Show(_trackSelectionButton, haveBothChosen && _showProceedButton);
        if (!haveBothChosen)
        {
            // Runs while at least one choice is open, and the early return keeps the scroll
            // buttons visible for the player who is still choosing.
            _carousels.ForEach(static carousel => carousel.RefreshUnavailableTrain());
            return;
        }

        Show(_p1ScrollButtonsContainer, false);
        Show(_p2ScrollButtonsContainer, false);
        HubButton.Remove();
        // Without the proceed button, its handler is called directly, so both routes share the
        // same guards, telemetry and delay.
        if (!_showProceedButton)
        {
            _carousels.ForEach(static carousel => carousel.SetButtonsEnabled(false));
            OnTrackSelectionButtonFired();
        }

        TouchManager.Instance.CancelAllTouches();
    }

    private void OnTrackSelectionButtonFired()
    {
        // Returning here leaves the subscriptions and the schedule untouched, so a later call can
        // still succeed once both cards exist. The patterns also capture both cards for the
        // telemetry below.
        if (
            IsLeaving
            || _p1SelectScrollCtrl.OrNull()?.TrainCard is not { } first
            || _p2SelectScrollCtrl.OrNull()?.TrainCard is not { } second
        )
        {
            return;
        }

        BeginLeaving();
        foreach (var carousel in _carousels)
        {
            // Unsubscribing keeps a late confirmation from running CheckConfirmStatus during the
            // delay and loading the previews again.
            carousel.OnConfirmAction -= CheckConfirmStatus;
            carousel.DisableScrolling();
        }

        Telemetry.Character_SelectionMulti($"{first.TrainID},{second.TrainID}");
        _proceedCall = DelayCall.BySeconds(
            FLOW_PROCEED_DELAY,
            static () => FlowManager.Instance.TriggerAction(GO_TO_TRACK_SELECTION)
        );
    }

    /// <summary>
    /// Shows a confirmed player's train in place of the cards. Returns whether the player has confirmed.
    /// </summary>
    private static bool ShowChoice(ZVLCharacterScrollController? carousel, CharacterPreview? preview)
    {
        // Null stands for a missing carousel, an unconfirmed player or a missing card alike. The
        // result does not depend on the preview: a confirmed player without one still counts.
        var train = carousel != null && carousel.IsPlayerConfirmed ? carousel.TrainCard : null;
        Show(preview, train is not null);
        if (train is not null && preview != null)
        {
            // Occurs when the second player confirms, for example: CheckConfirmStatus then visits
            // the first player's preview again, which already has its train.
            if (preview.ActiveTrain?.TrainID == train.TrainID)
            {
                // The train never stops turning, and may have its back to the children by now.
                preview.FaceViewer();
            }

            preview.LoadTrain(train.TrainID, playWhistleOnLoad: true, setToUnlit: false);
        }

        return train is not null;
    }

    /// <summary>
    /// Skips a part that is absent, so callers can pass optional fields unchecked.
    /// </summary>
    private static void Show(Component? part, bool isShown) => part.OrNull()?.SceneObject.SetActive(isShown);
}
