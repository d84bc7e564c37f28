/*
 * Shows a chosen train over the collection screen and gives the screen back afterwards. Init has
 * to run first, because it wires the buttons and records the whistle button's position and the
 * default title. SetActive opens the overlay: it sets PreviewTrain, whose setter loads the model
 * through SetUpPreview, then takes over the shared title and the back button action.
 * OnCloseButtonFired undoes this, whether the close button, the back button action or the edit
 * button leads to it. _isOpen and _isTitleActive carry state from opening to closing.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameConstants;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>Shows one train over the collection. The child can turn it, make it whistle, and move its cogs.</summary>
public sealed class ZVLTrainPreviewOverlay : Component
{
    public const string DEFAULT_TITLE_KEY = "TXT_COLLECTION";
    public const string LAYER_MASK_NAME_DEFAULT = "Default";
    public const string LAYER_MASK_NAME_GUI = "GUI";

    private const string EditorPath = "Prefabs/UI/CharacterStatsEditablePanel";
    private const float NameCoolDown = 1;

    /// <summary>Belongs to the collection, as does the title.</summary>
    internal UIButton _backButton = null!;
    internal UIButton _closeButton = null!;
    internal UIButton _whistleButton = null!;
    internal UIButton _editStatsButton = null!;
    internal BoundedText? _title;
    internal CharacterPreview _chrPreview = null!;
    internal Transform _trainPreviewCamera = null!;

    private ZVLTrainDataItem? _train;
    private bool _isOpen;
    private bool _isTitleActive;
    private string _localizedDefaultTitle = "";
    private Vector3 _initialWhistleButtonLocalPosition;
    private Action? _onPreviewOpen;
    private Action? _onPreviewClose;
    private Action<eTrainIDs>? _onEditableCharacterStatsPanelClosed;

    public event Action? OnPreviewOpen
    {
        // Removing the handler before adding it keeps it from being registered twice: if A
        // subscribes two times, the event still calls A once. The other two events do the same.
        add => _onPreviewOpen = _onPreviewOpen - value + value;
        remove => _onPreviewOpen -= value;
    }

    public event Action? OnPreviewClose
    {
        add => _onPreviewClose = _onPreviewClose - value + value;
        remove => _onPreviewClose -= value;
    }

    /// <summary>Raised when a train's cogs have been moved and saved.</summary>
    public event Action<eTrainIDs>? OnEditableCharacterStatsPanelClosed
    {
        add => _onEditableCharacterStatsPanelClosed = _onEditableCharacterStatsPanelClosed - value + value;
        remove => _onEditableCharacterStatsPanelClosed -= value;
    }

    /// <summary>The sparkles of the cards that lie face down; they are stopped while the overlay is open.</summary>
    public List<ParticleEmitter> CardFlipParticleSystems { get; } = [];

    public ZVLTrainDataItem? PreviewTrain
    {
        get => _train;
        set
        {
            if (value is not null)
            {
                // Null is ignored, so the last train stays, while setting the same train again
                // reloads the preview.
                _train = value;
                SetUpPreview(value.TrainID);
            }
        }
    }

    public void Init()
    {
        _closeButton.ButtonFiredResponse += OnCloseButtonFired;
        _whistleButton.ButtonFiredResponse += OnWhistleButtonFired;
        _editStatsButton.ButtonFiredResponse += OnEditStatsButtonFired;
        _initialWhistleButtonLocalPosition = _whistleButton.Transform.LocalPosition;
        _localizedDefaultTitle = TextOf(DEFAULT_TITLE_KEY);
        _title.OrNull()?.UpdateText(_localizedDefaultTitle);
        ZVLView.FitToBoxyScreen(_closeButton);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        (_onPreviewOpen, _onPreviewClose, _onEditableCharacterStatsPanelClosed) = (null, null, null);
        // Without this, a later back press could still call into the destroyed overlay. The check
        // avoids asking for a manager that is already gone.
        if (!FlowManager.IsInstanceNull)
        {
            FlowManager.Instance.BackButtonReleased -= OnCloseButtonFired;
        }
    }

    /// <summary>Opens the overlay.</summary>
    public void SetActive(ZVLTrainDataItem previewTrain)
    {
        // A second finger may have been on another card.
        if (PauseManager.Instance.IsPaused || _isOpen && SceneObject.IsActiveSelf)
        {
            // The && binds before the ||, so a pause alone is enough to refuse. If the object was
            // switched off without closing, _isOpen is still true, but the overlay can be opened
            // again.
            return;
        }

        _isOpen = true;
        SceneObject.SetActive(true);
        PreviewTrain = previewTrain;
        _backButton.SceneObject.SetActive(false);
        CardFlipParticleSystems.ForEach(static stars => stars.Clear());

        CustomVOController.StopAllVoiceOvers();
        if (VOUtilities.TRAIN_IDS_TO_VO_NAME.TryGetValue(previewTrain.TrainID, out var name))
        {
            CustomVOController.PlayVoiceOver(name, timerDelay: NameCoolDown);
        }

        // Read before ShowTitle switches the title on. Read later, it would be true whenever there
        // is a title, and closing would show one that was hidden before.
        _isTitleActive = _title != null && _title.SceneObject.IsActiveSelf;
        ShowTitle(TextOf(TRAIN_IDS_TO_LOCALIZED_FULL_NAME_KEY[previewTrain.TrainID]), true, LAYER_MASK_NAME_GUI);
        HubButton.Remove();
        _onPreviewOpen?.Invoke();
        FlowManager.Instance.ClearBackButtonAction();
        // Added after the call that clears the action, so that the clearing does not take this
        // handler with it.
        FlowManager.Instance.BackButtonReleased += OnCloseButtonFired;
    }

    private void SetUpPreview(eTrainIDs train)
    {
        _chrPreview.LoadTrain(train, playWhistleOnLoad: false, setToUnlit: true);
        _trainPreviewCamera.LocalPosition = _trainPreviewCamera.LocalPosition with
        {
            Z = TRAIN_IDS_TO_TRAIN_PREVIEW_DEPTH_OFFSET[train],
        };

        // The edit button needs a stat sum above 0 and a card that is not FOIL: stats of 1, 0 and
        // 0 can show it, 0, 0 and 0 hide it. The train must have a record here.
        var record = ApplicationServices.Instance.CharactersService.CharacterDatas.GetData(train)!;
        var canMoveCogs =
            record.CurrentStartingSpeedStat + record.CurrentAccelerationStat + record.CurrentBoostStat > 0
            && record.GetCurrentCharacterEvolution() != CharacterCard.eCharacterEvolution.FOIL;
        _editStatsButton.SceneObject.SetActive(canMoveCogs);
        // Without the edit button the whistle button moves to X 0. Starting from the recorded
        // position, not the current one, brings the old X back when a later train does have the
        // edit button.
        _whistleButton.Transform.LocalPosition = _initialWhistleButtonLocalPosition with
        {
            X = canMoveCogs ? _initialWhistleButtonLocalPosition.X : 0,
        };
    }

    private void OnCloseButtonFired()
    {
        // The collection's back button appears in the same place.
        Input.IgnoreSecondTap();
        AudioManager.Instance.PlaySFX("ZVL2_UI_GenericButton");
        _isOpen = false;
        SceneObject.SetActive(false);
        _backButton.SceneObject.SetActive(true);
        ShowTitle(_localizedDefaultTitle, _isTitleActive, LAYER_MASK_NAME_DEFAULT);
        CardFlipParticleSystems.ForEach(static stars => stars.Play());
        CustomVOController.StopAllVoiceOvers();
        HubButton.Show(CARD_COLLECTION_HUB_BUTTON_LOCATION, Transform.Root);
        FlowManager.Instance.ClearBackButtonAction();
        // Raised last, so listeners find the overlay hidden and the title, sparkles and hub button
        // already restored.
        _onPreviewClose?.Invoke();
    }

    private void OnWhistleButtonFired()
    {
        if (_whistleButton.IsEnabled)
        {
            _chrPreview.PlayWhistle(null, spamGuard: true);
        }
    }

    private void OnEditStatsButtonFired()
    {
        // The panel is placed beside the overlay, not under it, because OnCloseButtonFired below
        // switches the overlay's object off and would hide a child with it.
        var editor = SceneObject.Copy(Resources.Require<CharacterStatsEditablePanel>(EditorPath), Transform.Parent);
        editor.Init(_train!.TrainID);
        editor.ShowPanel();
        editor.OnProceedAction += OnEditableStatsProceedPressed;
        OnCloseButtonFired();
    }

    private void OnEditableStatsProceedPressed(eTrainIDs train) => _onEditableCharacterStatsPanelClosed?.Invoke(train);

    private void ShowTitle(string text, bool isShown, string layer)
    {
        if (_title != null)
        {
            _title.UpdateText(text);
            _title.SceneObject.SetActive(isShown);
            _title.SceneObject.SetLayerOfTree(Layers.Find(layer));
        }
    }

    /// <summary>
    /// Gives an empty text if there is no localization service, so callers never get null.
    /// </summary>
    private static string TextOf(string key) => CoreServices.Get<ILocalizationService>()?.GetText(key, "") ?? "";
}
