using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameConstants;

namespace Zipvale.Game;

/// <summary>Two children choose a track, and its direction where it has two. Then the race starts.</summary>
public sealed class TrackSelectionView : BackButtonView
{
    internal UIButton? _backButton;
    internal UIButton? _proceedButton;

    /// <summary>What is drawn above the cards, and has to stay below a view that covers the screen.</summary>
    internal List<Renderer> _nonCardsRenderers = [];
    internal TouchBlocker? _touchBlocker;
    internal ZVLTrackScrollController? _trackSelectScrollCtrl;

    private readonly CoveredMaterials _nonCardsMaterialCopies = new();
    private ZVLTrainDataItem? _train2;
    private bool _isLeaving;

    private static ApplicationServices Services => ApplicationServices.Instance;

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        // The versus screen is still visible if a race failed to load.
        Services.LoadingScreenService.Hide();
        _touchBlocker.OrNull()?.SceneObject.SetActive(false);
        FitToBoxyScreen(_backButton);
        _backButton.OrNull()?.ButtonFiredResponse += OnBackButtonFired;
        _proceedButton.OrNull()?.ButtonFiredResponse += OnProceedButtonFired;
        FlowManager.Instance.ClearBackButtonAction();
        FlowManager.Instance.BackButtonReleased += OnBackButtonFired;
        _train2 = Services.GameStatusService.TrainData2;

        if (_trackSelectScrollCtrl != null)
        {
            _trackSelectScrollCtrl.Initialize();
            _trackSelectScrollCtrl.OnButtonSwitch += SwitchButtons;
            _trackSelectScrollCtrl.ScrollTo(
                _trackSelectScrollCtrl.TrackCollectionData.FindByType(GameEnums.eTrackTypes.FUNNEL_TUNNEL)?.Name ?? ""
            );
        }
    }

    public override void GainFocus(Dictionary<string, object?>? parameters)
    {
        base.GainFocus(parameters);
        _nonCardsMaterialCopies.Uncover();
    }

    protected override void OnFocusLost()
    {
        base.OnFocusLost();
        _nonCardsMaterialCopies.Cover(_nonCardsRenderers.Select(static renderer => renderer.Material));
    }

    protected override void OnViewClosed()
    {
        FlowManager.Instance.BackButtonReleased -= OnBackButtonFired;
        base.OnViewClosed();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!ApplicationServices.IsInstanceNull)
        {
            Services.LoadingScreenService.OnLoadingScreenShown -= OnLoadingScreenShown;
        }
    }

    private void SwitchButtons() =>
        _proceedButton.OrNull()?.SceneObject.SetActive(_trackSelectScrollCtrl!.Track is not null);

    private void OnProceedButtonFired()
    {
        if (_isLeaving || _trackSelectScrollCtrl == null || _trackSelectScrollCtrl.Track is not { } track)
        {
            return;
        }

        if (!_trackSelectScrollCtrl.CanClickOnElements)
        {
            // The cards are still gliding in, and this track is only passing.
            return;
        }

        // The device's back button keeps its handler, which now does nothing. Without a handler it would trigger the
        // default action.
        _isLeaving = true;
        _touchBlocker.OrNull()?.SceneObject.SetActive(true);
        _trackSelectScrollCtrl.OnButtonSwitch -= SwitchButtons;
        var status = Services.GameStatusService;
        if (status.IsTwoPlayers)
        {
            var race = GenericFunctions.GetGenericTelemetryData();
            Telemetry.Race_Location_Selected_Multi(track.Name, $"{race.TrainPlayer1},{race.TrainPlayer2}");
        }

        AudioManager.Instance.PlaySFX("ZVL2_UI_LocationSelect");
        _trackSelectScrollCtrl.SceneObject.SetActive(false);
        (status.TrackData, status.IsReversed) = (track, track.IsReversed);
        Services.LoadingScreenService.OnLoadingScreenShown += OnLoadingScreenShown;
        Services.LoadingScreenService.Show();
    }

    private void OnLoadingScreenShown()
    {
        Services.LoadingScreenService.OnLoadingScreenShown -= OnLoadingScreenShown;
        Services.CharactersService.CleanUpCharacterDataAsset();
        FlowManager.Instance.TriggerAction(GO_TO_GAMESCENE);
    }

    private void OnBackButtonFired()
    {
        if (!_isLeaving && !FlowManager.Instance.IsBusy && FlowManager.Instance.CurrentView == this)
        {
            _isLeaving = FlowManager.Instance.TriggerAction(
                _train2 is null ? GO_TO_PLAYER_SELECTION : GO_TO_TWO_PLAYER_SELECTION
            );
        }
    }
}
