using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Shows the items of a list through a few containers, which borrow from each item the object that displays it.
/// </summary>
public class BaseItemController : SubjectObserver
{
    /// <summary>The list that is shown from the start; <see cref="ScrollData"/> can replace it later.</summary>
    internal ScrollData? InitialScrollData;

    /// <summary>The sounds for the selection of another item, of which one is played at random.</summary>
    internal List<AudioClip> SFXSelectionItems = [];

    /// <summary>How many containers there are at most.</summary>
    internal int NbItemContainer = 10;

    internal bool HandleMultipleTouch = true;

    /// <summary>See <see cref="ItemContainer.MoveThreshold"/>.</summary>
    internal float MoveThreshold;

    /// <summary>Whether a button that fires inside an item is reported under the item's id.</summary>
    internal bool LogButtonEvents;

    /// <summary>Whether the first item is at the begin clipping point rather than at the centre.</summary>
    internal bool _firstItemAtBegin = true;

    /// <summary>A fixed size for all items; an axis with 0 is measured instead.</summary>
    internal Vector2 _fixedColliderSize;

    internal TouchPriority _touchPriority = TouchPriority.Interface6;
    internal bool _allowInputOnControllerMove;
    internal Transform? _beginClippingPoint;
    internal Transform? _endClippingPoint;
    internal Transform? _centerPoint;
    internal SceneObject? _itemContainersParent;
    internal bool _isVertical;
    internal string _layerMask = "GUI";
    internal bool _detectButtonsInItemContainer;

    /// <summary>In the row's own units.</summary>
    internal float _fixedPadding = 50;

    [Stored]
    private ScrollData? _scrollData;

    public bool IsInitialized { get; private set; }

    /// <summary>
    /// The list of items. A new list is shown at once, from its first item. A copy of the scroller shows the list that
    /// was copied with it, or else <see cref="InitialScrollData"/>.
    /// </summary>
    public virtual ScrollData? ScrollData
    {
        get => _scrollData;
        set
        {
            Initialize(force: false);
            if (value != null)
            {
                ClearScrollController();
                _scrollData = value;
                value.Scroller = this;
                value.Initialization(forceInitialized: true);
                AdjustNbItemContainer(-1);
                InitContainers(0, isSnapping: false);
            }
        }
    }

    /// <summary>The authored room between two items, in the world.</summary>
    public virtual float FixedPadding
    {
        get => Transform.SizeToWorld(new Vector3(_fixedPadding))[Axis];
        set => _fixedPadding = Transform.SizeToLocal(new Vector3(value))[Axis];
    }

    public virtual bool IsScrollingMomentum => false;

    /// <summary>Whether the row has moved and not settled yet.</summary>
    public virtual bool IsItemControllerMoved => false;

    /// <summary>Whether items can be touched while the row moves.</summary>
    public virtual bool AllowInputOnControllerMove => _allowInputOnControllerMove;

    public virtual bool IsItemContainerDragged => false;

    /// <summary>
    /// The objects of the containers; each carries an <see cref="ItemContainer"/> and a box collider.
    /// </summary>
    [field: Stored]
    public List<SceneObject> ItemContainers { get; private set; } = [];

    /// <summary>The index of the selected container; -1 while it is not determined.</summary>
    public int SelectedIndex { get; protected set; } = -1;

    public bool FirstItemAtBegin
    {
        get => _firstItemAtBegin;
        set => _firstItemAtBegin = value;
    }

    public Vector2 FixedColliderSize
    {
        get => _fixedColliderSize;
        set => _fixedColliderSize = value;
    }

    public TouchPriority TouchPriority
    {
        get => _touchPriority;
        set => _touchPriority = value;
    }

    public Transform? BeginClippingPoint
    {
        get => _beginClippingPoint;
        set => _beginClippingPoint = value;
    }

    public Transform? EndClippingPoint
    {
        get => _endClippingPoint;
        set => _endClippingPoint = value;
    }

    public bool IsVertical
    {
        get => _isVertical;
        set => _isVertical = value;
    }

    public bool DetectButtonsInItemContainer
    {
        get => _detectButtonsInItemContainer;
        set => _detectButtonsInItemContainer = value;
    }

    /// <summary>Where the selected item rests: midway between the clipping points unless set.</summary>
    public Transform CenterPoint
    {
        get
        {
            if (_centerPoint == null)
            {
                using var size = _beginClippingPoint!.AtFullSize();
                _centerPoint = new SceneObject("CenterPoint", _beginClippingPoint.Parent).Transform;
                _centerPoint.Position = (_beginClippingPoint.Position + _endClippingPoint!.Position) / 2;
                _centerPoint.EulerAngles = Vector3.Zero;
            }

            return _centerPoint;
        }
        set => _centerPoint = value;
    }

    public SceneObject ItemContainersParent
    {
        get
        {
            if (_itemContainersParent == null)
            {
                _itemContainersParent = new SceneObject("ItemContainer", Transform);
            }

            return _itemContainersParent;
        }
        set => _itemContainersParent = value;
    }

    /// <summary>The name of the layer on which the containers are.</summary>
    public string LayerMask
    {
        get => _layerMask;
        set
        {
            if (value != _layerMask)
            {
                _layerMask = value;
                SetLayerMask();
            }
        }
    }

    /// <summary>The axis along which the row scrolls.</summary>
    internal int Axis => _isVertical ? 1 : 0;

    /// <summary>0 when no item has the id.</summary>
    public int GetItemIndexByItemId(string itemId) => Math.Max(0, _scrollData.OrNull()?.GetIndex(itemId) ?? 0);

    /// <summary>0 when the item is not in the list.</summary>
    public int GetItemIndexByScrollDataItem(ScrollDataItem item) =>
        Math.Max(0, _scrollData.OrNull()?.ComponentList.IndexOf(item) ?? 0);

    public virtual void ClearScrollController()
    {
        // The containers may show items that are no longer in the list.
        foreach (var container in ItemContainers)
        {
            RemoveScrollDataItem(container.GetComponent<ItemContainer>());
        }

        if (_scrollData != null)
        {
            foreach (var item in _scrollData.ComponentList)
            {
                TakeBack(item);
            }
        }

        foreach (var container in ItemContainers)
        {
            UpdateItemContainerData(container.GetComponent<ItemContainer>(), null);
        }
    }

    public virtual ScrollDataItem? GetSelectedComponent()
    {
        var index = SelectedIndex;
        return _scrollData != null && index >= 0 && index < _scrollData.Count ? _scrollData.ComponentList[index] : null;
    }

    public virtual void UpdateAllContainerImages(int startIndex)
    {
        for (var i = 0; i < ItemContainers.Count; i++)
        {
            UpdateContainerImage(i);
        }
    }

    /// <summary>Makes a container show its item.</summary>
    public virtual void UpdateContainerImage(int index)
    {
        if (_scrollData != null && index >= 0 && index < ItemContainers.Count && index < _scrollData.Count)
        {
            Bind(index, _scrollData.ComponentList[index], FixedColliderSize != Vector2.Zero);
        }
    }

    /// <summary>Binds the containers to the items, beginning with `startItemIndex`, and lays them out.</summary>
    public virtual void InitContainers(int startItemIndex, bool isSnapping)
    {
        EnableItemContainers(isEnabled: true);
        if (_scrollData != null && _scrollData.Count > 0)
        {
            SelectedIndex = -1;
            UpdateAllContainerImages(startItemIndex);
            AdjustItemContainerPosition();
            FindSelectedComponent();
        }
    }

    public virtual void FindSelectedComponent() => SelectedIndex = 0;

    public virtual void Scroll360Momentum() { }

    public virtual void SnapToItem(int index) { }

    public virtual void SnapToItem(string name) { }

    /// <param name="force">Whether to recreate the containers if they already exist.</param>
    public virtual void Initialize(bool force)
    {
        if (IsInitialized && !force)
        {
            return;
        }

        IsInitialized = true;
        ClearScrollController();
        CreateItemContainers();
        if (_scrollData != null)
        {
            _scrollData.Initialization(forceInitialized: true);
        }

        PrepareMovement();
    }

    public virtual void CreateItemContainers()
    {
        foreach (var container in ItemContainers)
        {
            Destroy(container);
        }

        ItemContainers.Clear();
        NbItemContainer = Math.Max(0, NbItemContainer);
        IncreaseContainerSize(NbItemContainer);
    }

    public virtual void EnableItemContainers(bool isEnabled)
    {
        foreach (var container in ItemContainers)
        {
            container.SetActive(isEnabled);
        }
    }

    public virtual void CreateItemContainer(string itemContainerName)
    {
        var container = new SceneObject(itemContainerName, ItemContainersParent.Transform);
        container.AddComponent<BoxCollider>();
        container.AddComponent<ItemContainer>(item =>
        {
            item.IsVertical = IsVertical;
            item.ScrollController = this;
            item.TouchPriority = TouchPriority;
            item.HandleMultipleTouch = HandleMultipleTouch;
            item.MoveThreshold = MoveThreshold;
        });
        ItemContainers.Add(container);
    }

    /// <summary>
    /// Adapts the number of containers to the number of items. If the number is already right, it is set to the
    /// argument, unless the argument is negative. There are never more containers than items.
    /// </summary>
    public virtual void AdjustNbItemContainer(int newNbItemContainerAmount)
    {
        if (_scrollData == null)
        {
            return;
        }

        var wanted = Math.Min(_scrollData.Count, NbItemContainer);
        if (_scrollData.Count < ItemContainers.Count)
        {
            AdjustContainerSize(_scrollData.Count);
        }
        else if (ItemContainers.Count < wanted)
        {
            AdjustContainerSize(wanted);
        }
        else if (newNbItemContainerAmount >= 0)
        {
            AdjustContainerSize(Math.Min(newNbItemContainerAmount, _scrollData.Count));
            NbItemContainer = newNbItemContainerAmount;
        }
    }

    public virtual void AdjustContainerSize(int newNbItemContainerAmount)
    {
        if (newNbItemContainerAmount < ItemContainers.Count)
        {
            ReduceContainerSize(newNbItemContainerAmount);
        }
        else if (newNbItemContainerAmount > ItemContainers.Count)
        {
            IncreaseContainerSize(newNbItemContainerAmount);
        }
    }

    public virtual void ReduceContainerSize(int newNbItemContainerAmount)
    {
        for (var i = ItemContainers.Count - 1; i >= newNbItemContainerAmount; i--)
        {
            RemoveScrollDataItem(ItemContainers[i].GetComponent<ItemContainer>());
            Destroy(ItemContainers[i]);
            ItemContainers.RemoveAt(i);
        }
    }

    public virtual void IncreaseContainerSize(int newNbItemContainerAmount)
    {
        for (var i = ItemContainers.Count; i < newNbItemContainerAmount; i++)
        {
            CreateItemContainer($"ItemContainer{i}");
        }

        SetLayerMask();
    }

    /// <summary>
    /// Takes the displayed object back from a container, or destroys it if its item does not exist any more.
    /// </summary>
    public virtual void RemoveScrollDataItem(ItemContainer? itemContainer)
    {
        itemContainer.OrNull()?.ReleaseMovedItem();
        if (itemContainer == null || itemContainer.Item == null)
        {
            return;
        }

        if (itemContainer.ScrollDataItem == null)
        {
            itemContainer.Item.SetActive(false);
            Destroy(itemContainer.Item);
        }
        else
        {
            TakeBack(itemContainer.ScrollDataItem);
        }

        UpdateItemContainerData(itemContainer, null);
    }

    public virtual void UpdateItemContainerData(ItemContainer? itemContainer, ScrollDataItem? dataItem)
    {
        if (itemContainer == null)
        {
            return;
        }

        itemContainer.ScrollDataItem = dataItem;
        itemContainer.Item = dataItem == null ? null : dataItem.Picture;
        if (dataItem == null)
        {
            return;
        }

        itemContainer.ItemID = dataItem.ItemID;
        itemContainer.DetectButtons = DetectButtonsInItemContainer;
        itemContainer.SfxTouchBegin = dataItem.SfxTouchBegin;
        itemContainer.SfxTouchEnded = dataItem.SfxTouchEnded;
        itemContainer.SfxTap = dataItem.SfxTap;
        if (dataItem.ItemTappedFeedbackEnabled)
        {
            itemContainer.FeedbackPositionOffset = dataItem.FeedbackPositionOffset;
            itemContainer.FeedbackScaleOffset = dataItem.FeedbackScaleOffset;
        }
    }

    public virtual void SetLayerMask()
    {
        if (Layers.Find(_layerMask) is >= 0 and var layer)
        {
            foreach (var container in ItemContainers)
            {
                container.Layer = layer;
            }
        }
    }

    public virtual void PlayRandomSelectionSFX()
    {
        if (SFXSelectionItems.Count > 0)
        {
            AudioManager.Instance.PlaySFX(Dice.Pick(SFXSelectionItems));
        }
    }

    /// <summary>Measures an item's size and centre. Values that cannot be measured stay unchanged.</summary>
    public virtual void GetScrollDataItemColliderInfo(
        ScrollDataItem? dataItem,
        SceneObject? toBeDisplayed,
        ref Vector3 colliderSize,
        ref Vector3 colliderCenter
    )
    {
        using var fullSize = Transform.AtFullSize();
        var itemCollider = dataItem == null ? null : dataItem.ItemCollider;
        var shownBox = toBeDisplayed == null ? null : toBeDisplayed.GetComponent<BoxCollider>();
        var isShown = dataItem == null || dataItem.ShowInTray;
        var measured = Vector3.Zero;
        if (itemCollider != null)
        {
            measured = SizeInContainer(itemCollider.Bounds, toBeDisplayed.OrNull() ?? itemCollider.SceneObject);
            colliderCenter = itemCollider is BoxCollider box ? box.Center : itemCollider.Bounds.Center;
        }
        else if (shownBox != null)
        {
            measured = shownBox.Size * toBeDisplayed!.Transform.LocalScale;
            colliderCenter = shownBox.Center;
        }
        else if (toBeDisplayed != null)
        {
            measured = LargestPicture(toBeDisplayed);
            colliderSize.Z = 0;
        }
        else if (isShown)
        {
            return;
        }

        colliderSize.X =
            !isShown ? 0
            : FixedColliderSize.X > 0 ? FixedColliderSize.X
            : measured.X;
        colliderSize.Y =
            !isShown ? 0
            : FixedColliderSize.Y > 0 ? FixedColliderSize.Y
            : measured.Y;
    }

    /// <summary>Gives a container the size of its item.</summary>
    public virtual void AdjustItemObjectsColliderSize(SceneObject itemObj, ScrollDataItem? dataItem)
    {
        var box = itemObj.GetComponent<BoxCollider>();
        if (box != null)
        {
            var (size, center) = (box.Size, box.Center);
            var shown = dataItem == null ? null : dataItem.ToBeDisplayed;
            GetScrollDataItemColliderInfo(dataItem, shown, ref size, ref center);
            (box.Size, box.Center) = (size, center);
        }
    }

    /// <summary>Hides the item that a container has shown, and moves the object of the next item into it.</summary>
    public virtual void SwapItemContainerData(
        SceneObject itemObj,
        ItemContainer currentItemContainer,
        ScrollDataItem? dataItem
    )
    {
        if (dataItem == null)
        {
            return;
        }

        _scrollData!.SetComponentVisible(currentItemContainer.ScrollDataItem, visible: false);
        if (dataItem.Picture.OrNull() is { } picture)
        {
            picture.Transform.SetParent(itemObj.Transform, keepWorldPlacement: false);
            picture.Transform.LocalPosition = Vector3.Zero;
        }

        _scrollData.SetComponentVisible(dataItem, dataItem.ShowInTray);
    }

    public virtual void AdjustItemContainerPosition() { }

    /// <summary>Handles a container's notification of its own touches, or of a button inside its item.</summary>
    public virtual void HandleItemContainerTouchEvents(ItemContainer itemContainer, object? aArgs)
    {
        if (aArgs is UIButton button)
        {
            if (LogButtonEvents && button.ButtonComponentState == ButtonComponentState.ButtonFire)
            {
                TavroTelemetry.LogEvent(itemContainer.ItemID);
            }

            OnItemContainerButtonClick(button);
            return;
        }

        switch (itemContainer.TouchState)
        {
            case ItemContainerTouchStates.TouchStart:
                OnItemContainerTouchStart(itemContainer);
                break;
            case ItemContainerTouchStates.TouchMove:
                OnItemContainerTouchMoved(itemContainer);
                break;
            case ItemContainerTouchStates.TouchEnd:
                OnItemContainerTouchEnd(itemContainer);
                break;
        }
    }

    public virtual void OnItemContainerTouchStart(ItemContainer itemContainer) { }

    public virtual void OnItemContainerTouchMoved(ItemContainer itemContainer) { }

    public virtual void OnItemContainerTouchEnd(ItemContainer itemContainer) { }

    /// <summary>Returns whether the controller claims the touch.</summary>
    public virtual bool OnTouchStart(ScrollTouchController touchCtrl) => false;

    public virtual void OnTouchMoved(ScrollTouchController touchCtrl) { }

    public virtual void OnTouchEnd(ScrollTouchController touchCtrl) { }

    public virtual void OnItemContainerButtonClick(UIButton btnClicked) => NotifyObservers(btnClicked);

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!IsInitialized)
        {
            TakeCopies();
        }

        ScrollData = InitialScrollData;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ItemContainers = [];
        _scrollData = null;
    }

    /// <summary>Called after the containers were created. Scrolling subclasses create their behaviour here.</summary>
    private protected virtual void PrepareMovement() { }

    private protected void Bind(int index, ScrollDataItem item, bool isSizeAdjusted)
    {
        var container = ItemContainers[index].GetComponent<ItemContainer>()!;
        container.AssignItemAsScrollDataItemChild();
        SwapItemContainerData(ItemContainers[index], container, item);
        UpdateItemContainerData(container, item);
        if (isSizeAdjusted)
        {
            AdjustItemObjectsColliderSize(ItemContainers[index], item);
        }
    }

    private static void TakeBack(ScrollDataItem item)
    {
        if (item != null && item.Picture.OrNull() is { } picture)
        {
            picture.Transform.SetParent(item.Transform, keepWorldPlacement: false);
            picture.Transform.LocalPosition = Vector3.Zero;
            picture.SetActive(false);
        }
    }

    /// <summary>
    /// In a copy: keeps only what was copied with it. Its containers are emptied, and soon replaced by new ones.
    /// </summary>
    private void TakeCopies()
    {
        ItemContainers.RemoveAll(static container => container.GetComponent<ItemContainer>()!.ScrollController != null);
        foreach (var container in ItemContainers)
        {
            UpdateItemContainerData(container.GetComponent<ItemContainer>(), null);
        }

        if (_scrollData != null && _scrollData.Scroller == this)
        {
            InitialScrollData = _scrollData;
        }
        else
        {
            _scrollData = null;
        }
    }

    /// <summary>Returns a part's size in the units of the container that shows or will show the item.</summary>
    private static Vector3 SizeInContainer(Bounds part, SceneObject item) =>
        item.Transform.Parent.OrNull()?.SizeToLocal(part.Size) ?? part.Size;

    private static Vector3 LargestPicture(SceneObject shown)
    {
        var largest = Vector3.Zero;
        using var renderers = TemporaryList<Renderer>.Rent();
        shown.GetComponentsInChildren(renderers.Items);
        foreach (var renderer in renderers.Items)
        {
            largest = Vector3.Max(largest, SizeInContainer(renderer.Bounds, shown));
        }

        return largest;
    }
}
