using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// The base of the game's carousels. They turn a list of trains or tracks into rows of cards on a scroller, keep the
/// selected row in front, and take no touches for a moment after they are built. A card lights up when it reaches the
/// centre, unless it only passes.
/// </summary>
public class ZVLBaseScrollController : SubjectObserver
{
    public enum eScrollerTypes
    {
        CHARACTER_SELECT = 0,
        CARD_COLLECTION = 1,
        TRACK_COLLECTION = 2,
    }

    public const float TOUCH_DISABLE_TIME = 1;
    public const float TOUCH_DISABLE_TIME_LOW_END = 2;

    /// <summary>How many rows beyond its target a jump lands, so that a short glide follows.</summary>
    protected const int GlideRows = 2;

    private const float SnapStopDelay = 0.1f;

    /// <summary>
    /// The least time between two cards that light up, in seconds. More than three flashes a second can cause a seizure
    /// in a photosensitive child.
    /// </summary>
    private const float LightPause = 0.5f;

    internal CardCollectionUISlider? _uiSlider;

    /// <summary>The scale of the row at the centre.</summary>
    internal float _scrollUpSize = 1.5f;
    internal int _itemsPerRow = 1;
    internal ZVLScrollItemController _scrollItemController = null!;
    internal ScrollTouchController? _scrollTouchController;

    /// <summary>The rows. <c>ShouldSortComponentList</c> must be false, so that they keep their order.</summary>
    internal ScrollData _scrollData = null!;
    internal ZVLScrollRow? _scrollRowTemplate;
    internal BoxCollider? _scrollRowCollider;
    internal bool _isGenieEffect;

    /// <summary>World z of the selected row, of the rows next to it, and of the rows after those.</summary>
    internal float _topItemDepth = -90;
    internal float _middleItemDepth = -60;
    internal float _bottomItemDepth = -30;
    internal eScrollerTypes _scrollerType;

    private readonly Timer _touchDisableTimer = new(TOUCH_DISABLE_TIME);
    private readonly Timer _scrollSnapStopTimer = new(SnapStopDelay) { IsHandlingPauseManager = true };
    private int _memoryScrollIndex = -1;
    private float _selectedAt = float.NegativeInfinity;
    private float _litAt = float.NegativeInfinity;

    /// <summary>Whether the card at the centre is still dim, because it may only be passing.</summary>
    private bool _isLightDue;
    private bool _hasSelected;
    private ZVLScrollRow? _selectedRow;
    private bool _hasOpened;

    public int CurrentScrollItemIndex { get; private set; }

    /// <summary>Number of selection changes, for analytics.</summary>
    public int NbScrolls { get; protected set; }

    public bool CanClickOnElements { get; private set; }

    /// <summary>Whether the cards rest only until the opening glide starts.</summary>
    protected virtual bool IsAboutToGlide => _scrollSnapStopTimer.IsStarted;

    public ZVLScrollItemController ScrollItemController => _scrollItemController;

    public int RowCount => _scrollData.Count;

    /// <summary>Whether cards start dimmed, which they do on every screen except the collection.</summary>
    public bool DisableScrollElementsOnInit =>
        FlowManager.IsInstanceNull
        || FlowManager.Instance.CurrentView.OrNull()?.Name != GameConstants.CARD_COLLECTION_NAME;

    /// <summary>Builds the rows. Call this once for each carousel, also for a copy of one that has rows already.</summary>
    /// <param name="showFaceUp">If false, cards that can be turned over sparkle and are placed for the flip.</param>
    public virtual void Initialize(
        ZVLBaseScrollController controller,
        IReadOnlyList<ZVLDataItem> items,
        bool showFaceUp
    )
    {
        _scrollItemController.OrNull()?.RegisterObserver(this);
        if (_scrollData == null || _scrollRowTemplate == null)
        {
            return;
        }

        RemoveCopiedRows();
        for (var index = 0; index * _itemsPerRow < items.Count; index++)
        {
            var row = SceneObject.Copy(_scrollRowTemplate, _scrollData.Transform);
            row._scrollDataItem.ItemID = row.Name = items[index * _itemsPerRow].Name;
            row.InitRow(controller, _scrollItemController, _itemsPerRow, index, items, showFaceUp);
        }

        _scrollData.FeedComponentList();
        if (_scrollItemController == null)
        {
            return;
        }

        _scrollItemController.CurrentScrollBehaviour = CreateBehaviour();
        if (_scrollTouchController != null)
        {
            _scrollItemController.ResetScrollController();
            _scrollTouchController.SceneObject.SetActive(false);
            _touchDisableTimer.OnDone = ActivateTouchController;
            _touchDisableTimer.Start(
                ApplicationServices.Instance.TierService.CurrentTier == TierService.eDeviceTier.LOW
                    ? TOUCH_DISABLE_TIME_LOW_END
                    : TOUCH_DISABLE_TIME
            );
        }
    }

    protected override void Update()
    {
        base.Update();
        _touchDisableTimer.Update();
        _scrollSnapStopTimer.Update();
        if (!_hasOpened && CanClickOnElements && !IsAboutToGlide && !_scrollItemController.IsScrolling)
        {
            _hasOpened = true;
            SelectFirstRow();
        }

        if (_isLightDue && !IsPassing())
        {
            LightUp();
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _scrollItemController.OrNull()?.UnregisterObserver(this);
    }

    /// <summary>Jumps a little beyond an entry, and glides back to it.</summary>
    public void SnapToItem(string itemName)
    {
        _memoryScrollIndex = _scrollData.GetIndex(itemName);
        _scrollSnapStopTimer.OnDone = ScrollToMemoryIndex;
        _scrollSnapStopTimer.Start();
        _scrollItemController.SnapToItem(Mod(_memoryScrollIndex + GlideRows));
    }

    public void ActivateCardSelectionVFX(int index, bool isActive) =>
        GetRow(index).FirstAnchor.ActivateCardSelectionVFX(isActive);

    /// <summary>Puts the selected row in front, its neighbours behind it, and their neighbours behind those.</summary>
    public void ChangeScrollItemsDepth()
    {
        if (RowCount >= 1)
        {
            SetDepth(0, _topItemDepth);
        }

        if (RowCount >= 3)
        {
            SetDepth(1, _middleItemDepth);
            SetDepth(-1, _middleItemDepth);
        }

        if (RowCount >= 5)
        {
            SetDepth(2, _bottomItemDepth);
            SetDepth(-2, _bottomItemDepth);
        }
    }

    /// <summary>Maps an index of the endless list to its row.</summary>
    public int Mod(int value) => RowCount == 0 ? 0 : (value % RowCount + RowCount) % RowCount;

    public ZVLScrollRow GetRow(int index) => ((ZVLScrollDataItem)_scrollData.ComponentList[index]).ZVLScrollRow;

    /// <summary>Selects the scroller's current row and dims the previous one. False when nothing changed.</summary>
    protected bool FollowSelection(ISubject subject)
    {
        if (subject is not ScrollItemController { SelectedIndex: >= 0 } scroller)
        {
            return false;
        }

        // The index alone does not tell whether the row has changed, because rows may have been removed.
        var index = scroller.ScrollItemReferenceIndex[scroller.SelectedIndex];
        var row = GetRow(index);
        if (index == CurrentScrollItemIndex && (!_hasSelected || row == _selectedRow))
        {
            return false;
        }

        _selectedRow.OrNull()?.FirstAnchor.ActivateCardSelectionVFX(isActive: false);
        (CurrentScrollItemIndex, _selectedRow, _hasSelected) = (index, row, true);
        ChangeScrollItemsDepth();
        return true;
    }

    /// <summary>Lights the card at the centre, at once or as soon as it does not only pass.</summary>
    protected void LightUpUnlessPassing()
    {
        // This comes first, because it needs the time of the previous change.
        var isPassing = IsPassing();
        (_isLightDue, _selectedAt) = (true, Time.Now);
        if (!isPassing)
        {
            LightUp();
        }
    }

    protected virtual void LightUp()
    {
        (_isLightDue, _litAt) = (false, Time.Now);
        ActivateCardSelectionVFX(CurrentScrollItemIndex, isActive: true);
    }

    /// <summary>Stops the hint if it is playing, and starts its countdown again.</summary>
    protected static void RestartHint(ZVLMenuCheckmarkHint? hint)
    {
        if (hint != null && hint.IsInitialized)
        {
            hint.ResetHintCountDown();
            hint.StartHintCountDown(isButtonUnlocked: true);
        }
    }

    protected static void StopHint(ZVLMenuCheckmarkHint? hint)
    {
        if (hint != null && hint.IsInitialized)
        {
            hint.ResetHintCountDown();
        }
    }

    protected void GlideTo(int index, float velocity) =>
        _scrollItemController.ScrollTo(velocity, index, scrollToClosest: true, ignoreCurrentIndex: false);

    /// <summary>Stops the rows for good, even before the opening glide has started.</summary>
    protected void Freeze()
    {
        _touchDisableTimer.Stop();
        _scrollSnapStopTimer.Stop();
        CanClickOnElements = false;
        if (_scrollTouchController != null)
        {
            _scrollTouchController.CancelTouches();
            _scrollTouchController.SceneObject.SetActive(false);
        }

        _scrollItemController.StopScroll();
    }

    /// <summary>
    /// Selects the first row, unless another one was selected during the opening glide. Without this, a carousel that
    /// opens there would regard it as selected already, and report nothing.
    /// </summary>
    private void SelectFirstRow()
    {
        if (!_hasSelected)
        {
            var scrolls = NbScrolls;
            CurrentScrollItemIndex = -1;
            OnNotify(_scrollItemController, null);
            (CurrentScrollItemIndex, NbScrolls) = (Math.Max(0, CurrentScrollItemIndex), scrolls);
        }
    }

    /// <summary>In a copy of a carousel: removes the original's rows, with the cards that the scroller holds.</summary>
    private void RemoveCopiedRows()
    {
        var rows = _scrollData.SceneObject.GetComponentsInChildren<ZVLScrollRow>(includeInactive: true);
        if (rows.Count > 0)
        {
            _scrollItemController.OrNull()?.ClearScrollController();
            rows.ForEach(static row => DestroyNow(row.SceneObject));
        }
    }

    private ScrollBehaviour CreateBehaviour() =>
        _scrollerType switch
        {
            eScrollerTypes.CARD_COLLECTION => new ZVLScrollSliderBehaviour(
                _scrollItemController,
                _scrollData,
                _uiSlider,
                _scrollRowCollider!
            ),
            eScrollerTypes.TRACK_COLLECTION => new ZVLOneSlideScaleScrollBehavior(
                _scrollItemController,
                _scrollData,
                _isGenieEffect,
                _scrollUpSize
            ),
            _ => new ZVLScaleScrollBehaviour(_scrollItemController, _scrollData, _isGenieEffect, _scrollUpSize),
        };

    private void ActivateTouchController()
    {
        CanClickOnElements = true;
        _scrollTouchController!.SceneObject.SetActive(true);
        _uiSlider.OrNull()?.IsDriven = false;
        NbScrolls = 0;
    }

    /// <summary>
    /// Returns whether the card at the centre will soon move on, or would light up too soon after others. A held arrow
    /// or a finger may stop the cards anywhere, so then it counts how fast they change.
    /// </summary>
    private bool IsPassing()
    {
        var cards = _scrollItemController.CurrentScrollBehaviour!;
        var isHeld = cards.IsScrollLooping || cards.IsLeftBetweenItems;
        return cards.IsPassing
            || IsAboutToGlide
            || Time.Now - _litAt < LightPause
            || isHeld && Time.Now - _selectedAt < LightPause;
    }

    private void ScrollToMemoryIndex() => GlideTo(_memoryScrollIndex, _scrollItemController.ScrollVelocity);

    private void SetDepth(int rowsAway, float depth)
    {
        var cards = GetRow(Mod(CurrentScrollItemIndex + rowsAway)).Cards;
        using var size = cards.AtFullSize();
        cards.Position = cards.Position with { Z = depth };
    }
}
