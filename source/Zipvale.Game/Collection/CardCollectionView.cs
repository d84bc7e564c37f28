/*
 * Runs the card collection screen from loading to closing. OnViewLoaded picks the card layout for
 * the device, fills it, and connects the back button and the train preview; from then on the slots
 * handle taps themselves and reach the preview through TrainPreviewOverlay. The preview's events
 * come back here: opening it takes the screen's back handler away, closing it restores the
 * handler, and closing the stats panel redraws one card. OnViewClosed reports the visit and
 * unloads the train resources.
 */
using System.Globalization;
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameConstants;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>
/// Shows every train's card. A tap turns over a card that lies face down, or else opens the preview of its train.
/// </summary>
public sealed class CardCollectionView : BackButtonView
{
    /// <summary>
    /// Key of an optional parameter that names the screen the player came from, in place of the
    /// last active view.
    /// </summary>
    public const string LAST_ACTIVE_SCENE_BEFORE_BUFFER = "LAST_ACTIVE_SCENE_BEFORE_BUFFER";

    internal UIButton? _backButton;
    internal Transform? _backButton_iPhoneAnchor;
    internal ZVLCardScrollController? _cardCollectionCtrl_iPad;
    internal ZVLCardScrollController? _cardCollectionCtrl_iPhone;
    internal ZVLTrainPreviewOverlay? _trainPreviewOverlay;
    internal ZVLCardScrollController? _cardCollectionCtrl;

    private Tween? _cameraShakeTweener;
    private string _entryPoint = "";
    private float _loadedAt;

    public ZVLTrainPreviewOverlay? TrainPreviewOverlay => _trainPreviewOverlay.OrNull();

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        HubButton.ReloadConfiguration();
        _loadedAt = Time.Now;
        // The parameter wins; without it, a low-end device gives an empty text and others the last
        // view's key. The result is used for telemetry when the screen closes.
        _entryPoint = (
            GetParameter(LAST_ACTIVE_SCENE_BEFORE_BUFFER) as string
            ?? (GenericFunctions.IsLowEndDevice() ? "" : FlowManager.Instance.LastActiveViewKey)
        ).ToLowerInvariant();

        _cardCollectionCtrl = ChooseLayout(_cardCollectionCtrl_iPhone, _cardCollectionCtrl_iPad, _cardCollectionCtrl);
        _cardCollectionCtrl.OrNull()?.Initialize();
        InitBackButton();
        // While the preview is open, the back button must not leave the collection, so the handler
        // is taken off and put back with the preview's events.
        if (_trainPreviewOverlay != null)
        {
            _trainPreviewOverlay.Init();
            _trainPreviewOverlay.OnPreviewOpen += RemoveAndroidBackFunction;
            _trainPreviewOverlay.OnPreviewClose += RegisterAndroidBackFunction;
            _trainPreviewOverlay.OnEditableCharacterStatsPanelClosed += RefreshCardStats;
            _trainPreviewOverlay.SceneObject.SetActive(false);
        }

        var hasNewCards = ApplicationServices.Instance.GameStatusService.TrainCollection.CardsNeedFlipping();
        CustomVOController.StopAllVoiceOvers();
        CustomVOController.PlayVoiceOverQueuedOnce("COLLECTION_ACCESSED_1");
        CustomVOController.PlayVoiceOverQueuedOnce(hasNewCards ? "COLLECTION_NEW_CARDS" : "COLLECTION_ACCESSED_2");
        // The count is static and outlives the screen. A value left over from an earlier visit
        // would make every slot ignore its taps.
        ZVLScrollRowItemAnchor.NumbersOfFlippingCards = 0;
        HubButton.Show(CARD_COLLECTION_HUB_BUTTON_LOCATION, Transform);
    }

    protected override void OnFocusLost()
    {
        base.OnFocusLost();
        HubButton.Remove();
    }

    protected override void OnFocusGain()
    {
        base.OnFocusGain();
        HubButton.ReloadConfiguration();
        HubButton.Show(CARD_COLLECTION_HUB_BUTTON_LOCATION, Transform);
    }

    /// <summary>
    /// The time spent is cut to whole seconds, so 12.9 is logged as 12. Numbers are written in the
    /// invariant culture, so they do not vary with the device's language.
    /// </summary>
    protected override void OnViewClosed()
    {
        // Log this before the base call, which may already open the next screen.
        Telemetry.Close_collecting_screen(
            _entryPoint,
            FlowManager.Instance.LastUsedActionKey == GO_TO_MAIN_MENU ? "main_menu" : "",
            (_cardCollectionCtrl.OrNull()?.TrainDataList.Count ?? 0).ToString(CultureInfo.InvariantCulture),
            ((int)(Time.Now - _loadedAt)).ToString(CultureInfo.InvariantCulture)
        );
        ApplicationServices.Instance.TrainResourcesService.UnloadAllTrainResources();
        FlowManager.Instance.ClearBackButtonAction();
        base.OnViewClosed();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();

        // Complete the shake: the camera outlives the screen and must not stay tilted.
        _cameraShakeTweener?.Kill(complete: true);
    }

    public void OnBackButtonFired()
    {
        // Ignores presses during a change of screen or while another view is current, so that a
        // repeated press does not trigger the action again.
        if (!FlowManager.Instance.IsBusy && FlowManager.Instance.CurrentView == this)
        {
            FlowManager.Instance.TriggerAction(GO_TO_MAIN_MENU);
        }
    }

    /// <summary>Called when a card has been turned over and stamped down.</summary>
    public void TriggerCameraShake()
    {
        // Finishing a running shake first returns the camera to rest; a new one started midway
        // would take the tilted angle as its base.
        _cameraShakeTweener?.Kill(complete: true);
        _cameraShakeTweener = CameraManager.Instance.MainCamera!.Transform.ShakeRotation(
            0.5f,
            new Vector3(0, 0, 3.5f),
            vibrato: 15
        );
    }

    /// <summary>
    /// Looks through the rows until one has the train's card and stops there. If no slot holds that
    /// train, nothing happens.
    /// </summary>
    public void RefreshCardStats(eTrainIDs trainID)
    {
        for (var row = 0; row < _cardCollectionCtrl!.RowCount; row++)
        {
            if (_cardCollectionCtrl.GetRow(row).GetScrollRowItemAnchor(trainID).OrNull() is { } slot)
            {
                slot.Card!.RefreshStatVisuals();
                return;
            }
        }
    }

    private void InitBackButton()
    {
        // Comes before the check for the on-screen button, so the device's back button works even
        // on a layout without one.
        RegisterAndroidBackFunction();
        if (_backButton == null)
        {
            return;
        }

        _backButton.ButtonFiredResponse += OnBackButtonFired;
        FitToBoxyScreen(_backButton);
        if (GenericFunctions.DeviceType == eDeviceType.IPHONE && _backButton_iPhoneAnchor != null)
        {
            var button = _backButton.Transform;
            // The button takes the anchor's place: x and y become zero relative to the new parent,
            // while its own local z is kept.
            button.SetParent(_backButton_iPhoneAnchor, keepWorldPlacement: false);
            button.LocalPosition = new Vector3(0, 0, button.LocalPosition.Z);
        }
    }

    private void RegisterAndroidBackFunction()
    {
        // Removing a handler that is not there does nothing, so this can be called repeatedly, on
        // loading and after each preview, and one press still calls OnBackButtonFired once.
        RemoveAndroidBackFunction();
        FlowManager.Instance.BackButtonReleased += OnBackButtonFired;
    }

    private void RemoveAndroidBackFunction() => FlowManager.Instance.BackButtonReleased -= OnBackButtonFired;
}
