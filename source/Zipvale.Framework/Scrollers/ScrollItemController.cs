using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Which <see cref="ScrollBehaviour"/> a scroller makes for itself.</summary>
public enum ScrollItemBehaviour
{
    Standard = 0,
    Momentum = 1,
    Oneslide = 2,

    /// <summary>The behaviour that was set as <see cref="ScrollItemController.CurrentScrollBehaviour"/>.</summary>
    Custom = 3,
}

/// <summary>
/// A row of items that can be dragged, flicked and paged. A few containers show a list of any length: a container that
/// leaves the row at one end comes back at the other with the next item. A <see cref="ScrollBehaviour"/> moves the row.
/// </summary>
public partial class ScrollItemController : BaseItemController
{
    /// <summary>The largest angle between the finger's movement and the row at which the row scrolls.</summary>
    internal float MaxScrollableAngleInDegrees = 30;

    internal ScrollItemBehaviour _scrollBehaviourType;
    internal bool _isLoopable;
    internal bool _snapItems;
    internal float _scrollVelocity = 1136;
    internal float _snapSpeed;
    internal float _decceleration = 5000;
    internal bool _ignoreTapOnScrollingMomentum;
    internal bool _areLimitItemsCentered;
    internal float _velocityThreshold = 1136;
    internal float _scrollThreshold = 0.25f;
    internal bool _useFixedSpacing = true;
    internal bool _evenlySpaceNonScrollable = true;

    private ScrollBehaviour? _scrollBehaviour;

    /// <summary>In the row's own units.</summary>
    private float _padding;

    public ScrollItemBehaviour ScrollBehaviourType
    {
        get => _scrollBehaviourType;
        set => _scrollBehaviourType = value;
    }

    /// <summary>Whether the list is endless: it wraps around.</summary>
    public bool IsLoopable
    {
        get => _isLoopable;
        set => _isLoopable = value;
    }

    /// <summary>Whether the row always comes to rest with an item on the centre point.</summary>
    public bool SnapItems
    {
        get => _snapItems;
        set => _snapItems = value;
    }

    /// <summary>Units per second when code scrolls the row, and when a page turns.</summary>
    public float ScrollVelocity
    {
        get => _scrollVelocity;
        set
        {
            _scrollVelocity = Math.Abs(value);
            if (_scrollBehaviour is not null)
            {
                _scrollBehaviour.ScrollVelocity = _scrollVelocity;
            }
        }
    }

    /// <summary>How fast the row glides to its place after a drag; 0 = at once.</summary>
    public float SnapSpeed
    {
        get => _snapSpeed;
        set
        {
            _snapSpeed = Math.Max(0, value);
            if (_scrollBehaviour is not null)
            {
                _scrollBehaviour.SnapSpeed = _snapSpeed;
            }
        }
    }

    public float Decceleration
    {
        get => _decceleration;
        set
        {
            _decceleration = Math.Abs(value);
            if (_scrollBehaviour is MomentumScrollBehaviour momentum)
            {
                momentum.Decceleration = _decceleration;
            }
        }
    }

    public bool IgnoreTapOnScrollingMomentum
    {
        get => _ignoreTapOnScrollingMomentum;
        set
        {
            _ignoreTapOnScrollingMomentum = value;
            if (_scrollBehaviour is MomentumScrollBehaviour momentum)
            {
                momentum.IgnoreTapOnScrollingMomentum = value;
            }
        }
    }

    public bool AreLimitItemsCentered
    {
        get => _areLimitItemsCentered;
        set => _areLimitItemsCentered = value;
    }

    /// <summary>The speed of the finger, in units per second, from which a drag of any length turns the page.</summary>
    public float VelocityThreshold
    {
        get => _velocityThreshold;
        set
        {
            _velocityThreshold = Math.Abs(value);
            if (_scrollBehaviour is OneSlideScrollBehaviour oneSlide)
            {
                oneSlide.VelocityThreshold = _velocityThreshold;
            }
        }
    }

    /// <summary>The share of an item's space that a slow drag must cover to turn the page.</summary>
    public float ScrollThreshold
    {
        get => _scrollThreshold;
        set
        {
            _scrollThreshold = Math.Clamp(
                value,
                OneSlideScrollBehaviour.MinScrollThreshold,
                OneSlideScrollBehaviour.MaxScrollThreshold
            );
            if (_scrollBehaviour is OneSlideScrollBehaviour oneSlide)
            {
                oneSlide.ScrollThreshold = _scrollThreshold;
            }
        }
    }

    public bool UseFixedSpacing
    {
        get => _useFixedSpacing;
        set => _useFixedSpacing = value;
    }

    public bool EvenlySpaceNonScrollable
    {
        get => _evenlySpaceNonScrollable;
        set => _evenlySpaceNonScrollable = value;
    }

    /// <summary>Moves the row. Setting this property changes <see cref="ScrollBehaviourType"/> to `Custom`.</summary>
    public ScrollBehaviour? CurrentScrollBehaviour
    {
        get => _scrollBehaviour;
        set
        {
            _scrollBehaviour = value;
            _scrollBehaviourType = ScrollItemBehaviour.Custom;
            if (IsInitialized)
            {
                InitBehaviour();
            }
        }
    }

    public override bool IsScrollingMomentum =>
        _scrollBehaviour is MomentumScrollBehaviour { IsScrollingMomentum: true };

    public override bool IsItemControllerMoved => _scrollBehaviour?.IsScrollControllerMoved == true;

    public override bool IsItemContainerDragged => _scrollBehaviour?.IsItemContainerDragged == true;

    public bool IsScrolling => _scrollBehaviour?.IsScrolling == true;

    /// <summary>Whether the list is longer than what can be seen of it.</summary>
    public bool IsScrollable => _scrollBehaviour?.IsScrollable == true;

    /// <summary>The tangent of <see cref="MaxScrollableAngleInDegrees"/>.</summary>
    public float MaxScrollableAngleRatio { get; private set; }

    /// <summary>For each container, which item of the list it shows.</summary>
    public int[] ScrollItemReferenceIndex { get; private set; } = [];

    /// <summary>For each container, its position when the row's own position is 0.</summary>
    public Vector3[] ScrollItemContainersOffset { get; private set; } = [];

    /// <summary>The room between two items in the world. After the layout, it grows and shrinks with the row.</summary>
    public float PaddingPerItem
    {
        get => Transform.SizeToWorld(new Vector3(_padding))[Axis];
        private set => _padding = Transform.SizeToLocal(new Vector3(value))[Axis];
    }

    private float VisibleLength => Vector3.Distance(BeginClippingPoint!.Position, EndClippingPoint!.Position);

    public override void ClearScrollController()
    {
        _scrollBehaviour?.ResetScrollState();
        base.ClearScrollController();
    }

    public override void CreateItemContainer(string itemContainerName)
    {
        base.CreateItemContainer(itemContainerName);
        MakeRoomPerContainer();
    }

    public override void AdjustNbItemContainer(int newNbItemContainerAmount)
    {
        var selected = newNbItemContainerAmount < 0 ? -1 : GetSelectedComponentIndex();
        var count = ItemContainers.Count;
        base.AdjustNbItemContainer(newNbItemContainerAmount);
        if (selected >= 0 && ItemContainers.Count != count)
        {
            // The remaining containers may not show adjacent items.
            SnapToItem(selected);
        }
    }

    public override void ReduceContainerSize(int newNbItemContainerAmount)
    {
        base.ReduceContainerSize(newNbItemContainerAmount);
        MakeRoomPerContainer();
    }

    public override void UpdateAllContainerImages(int startIndex)
    {
        var count = ScrollData == null ? 0 : ScrollData.Count;
        if (count == 0)
        {
            ClearScrollController();
            return;
        }

        if (!IsLoopable && count - startIndex < ItemContainers.Count)
        {
            // Near the end of the list, earlier items fill the row.
            startIndex = count - ItemContainers.Count;
        }

        for (var i = 0; i < ItemContainers.Count; i++)
        {
            ScrollItemReferenceIndex[i] = (startIndex + i) % count;
            UpdateContainerImage(i);
        }
    }

    public override void UpdateContainerImage(int index)
    {
        if (
            ScrollData != null
            && index >= 0
            && index < ItemContainers.Count
            && ScrollItemReferenceIndex[index] is >= 0 and var reference
            && reference < ScrollData.Count
        )
        {
            Bind(index, ScrollData.ComponentList[reference], UseFixedSpacing);
        }
    }

    public override void InitContainers(int startItemIndex, bool isSnapping)
    {
        EnableItemContainers(isEnabled: true);
        SelectedIndex = -1;
        if (ScrollData == null || ScrollData.Count == 0)
        {
            _scrollBehaviour?.IsScrollable = false;
            return;
        }

        using (Transform.AtFullSize())
        {
            LayOut(startItemIndex);
        }

        FindSelectedComponent();
    }

    /// <summary>Shows the list again, from its first item, after items were added, removed or moved.</summary>
    public virtual void ResetScrollController()
    {
        Initialize(force: false);
        if (ScrollData != null)
        {
            ClearScrollController();
            AdjustNbItemContainer(-1);
            InitContainers(0, isSnapping: false);
        }
    }

    /// <summary>Lets another object take the place of a container.</summary>
    public virtual void UpdateItemContainersList(SceneObject newContainerObj, SceneObject oldContainerObj)
    {
        Initialize(force: false);
        var place = ItemContainers.IndexOf(oldContainerObj);
        if (place >= 0)
        {
            ItemContainers[place] = newContainerObj;
        }
    }

    public virtual void InitBehaviour()
    {
        switch (ScrollBehaviourType)
        {
            case ScrollItemBehaviour.Standard:
                _scrollBehaviour = new ScrollBehaviour(this);
                break;
            case ScrollItemBehaviour.Momentum:
                _scrollBehaviour = new MomentumScrollBehaviour(this);
                break;
            case ScrollItemBehaviour.Oneslide:
                _scrollBehaviour = new OneSlideScrollBehaviour(this);
                break;
            case ScrollItemBehaviour.Custom:
                _scrollBehaviour?.Initialize(this);
                break;
        }
    }

    public uint GetVisibleCount()
    {
        var count = 0u;
        foreach (var item in ScrollData!.ComponentList)
        {
            count += item.ShowInTray ? 1u : 0u;
        }

        return count;
    }

    /// <summary>The length of all containers that show something, without the room between them.</summary>
    public virtual float GetTotalColliderSpace()
    {
        var space = 0f;
        foreach (var container in ItemContainers)
        {
            var item = container.GetComponent<ItemContainer>()!.ScrollDataItem;
            if (item != null && item.ShowInTray)
            {
                space += BoundsOf(container).Size[Axis];
            }
        }

        return space;
    }

    public virtual void AssignPadding() =>
        PaddingPerItem = UseFixedSpacing
            ? FixedPadding
            : (VisibleLength - GetTotalColliderSpace()) / Math.Max(1, GetVisibleCount());

    /// <summary>The length of the whole list.</summary>
    public virtual float CalculateScrollerDistance()
    {
        if (!UseFixedSpacing)
        {
            return GetTotalColliderSpace() + PaddingPerItem * (GetVisibleCount() - 1f);
        }

        var distance = 0f;
        var (size, center) = (Vector3.Zero, Vector3.Zero);
        foreach (var item in ScrollData!.ComponentList)
        {
            GetScrollDataItemColliderInfo(item, item.ToBeDisplayed, ref size, ref center);
            distance += Transform.SizeToWorld(size)[Axis] + PaddingPerItem;
        }

        return distance;
    }

    public virtual void DetectIsScrollable()
    {
        if (_scrollBehaviour is not null)
        {
            _scrollBehaviour.IsScrollable = CalculateScrollerDistance() > VisibleLength;
        }
    }

    /// <summary>Lays the containers end to end, from the begin clipping point to the right, or downwards.</summary>
    public override void AdjustItemContainerPosition()
    {
        var edge = BeginClippingPoint!.Position[Axis];
        for (var i = 0; i < ItemContainers.Count; i++)
        {
            var container = ItemContainers[i].Transform;
            var bounds = BoundsOf(ItemContainers[i]);
            var center = edge + Forwards * (PaddingPerItem + bounds.Extents[Axis]);
            var place = container.Position;
            place[Axis] += center - bounds.Center[Axis];
            container.Position = place;
            edge = center + Forwards * bounds.Extents[Axis];
            AlignAcross(ItemContainers[i]);
            ScrollItemContainersOffset[i] = container.Position;
        }
    }

    /// <summary>Returns the offset from the row's line to the middle of a container, as its item requires.</summary>
    public float GetScrollItemContainerAdjustment(SceneObject scrollItemContainer)
    {
        var item = scrollItemContainer.GetComponent<ItemContainer>()!.ScrollDataItem;
        if (item == null || item.Alignment == ScrollDataItemAlignment.Center)
        {
            return 0;
        }

        var padding = Transform.SizeToWorld(new Vector3(item.AlignmentPadding))[1 - Axis];
        var distance = padding + BoundsOf(scrollItemContainer).Extents[1 - Axis];
        return item.Alignment == ScrollDataItemAlignment.LeftOrBottom ? distance : -distance;
    }

    public virtual void ResetScrollItemContainerOffset()
    {
        for (var i = 0; i < ItemContainers.Count; i++)
        {
            ScrollItemContainersOffset[i][Axis] = ItemContainers[i].Transform.Position[Axis];
        }
    }

    /// <summary>
    /// Moves an item of the laid-out row to the start of the row, or to the centre point. A row that starts at the begin
    /// clipping point and fits stays there.
    /// </summary>
    public virtual void CenterItemContainers(int startingIndex)
    {
        if (_scrollBehaviour is null)
        {
            return;
        }

        var index = GetItemContainerIndex(startingIndex);
        if (!FirstItemAtBegin)
        {
            Shift(CenterPoint.Position[Axis] - ScrollItemContainersOffset[index][Axis]);
        }
        else if (IsScrollable && ScrollData!.Count - startingIndex < ItemContainers.Count)
        {
            var half = BoundsOf(ItemContainers[index]).Extents[Axis];
            Shift(
                BeginClippingPoint!.Position[Axis]
                    + Forwards * (PaddingPerItem + half)
                    - ItemContainers[index].Transform.Position[Axis]
            );
        }

        _scrollBehaviour.ResetScrollState();
    }

    protected override void Update()
    {
        base.Update();
        _scrollBehaviour?.Update();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _scrollBehaviour = null;
    }

    private protected override void PrepareMovement()
    {
        InitBehaviour();
        _scrollBehaviour?.IsScrollable = false;
        ScrollItemReferenceIndex = [];
        ScrollItemContainersOffset = [];
        MakeRoomPerContainer();
        MaxScrollableAngleRatio = MathF.Tan(float.DegreesToRadians(MaxScrollableAngleInDegrees));
    }

    /// <summary>The sign of the direction in which later items lie: to the right, or downwards.</summary>
    internal int Forwards => IsVertical ? -1 : 1;

    internal static Bounds BoundsOf(SceneObject container) => container.GetComponent<Collider>()!.Bounds;

    /// <summary>
    /// Aligns the middle of a container with the row's line, or offsets it from there as its item requires.
    /// </summary>
    internal void AlignAcross(SceneObject container)
    {
        var across = 1 - Axis;
        var line = container.Transform.Parent!.Position[across] + GetScrollItemContainerAdjustment(container);
        var place = container.Transform.Position;
        place[across] += line - BoundsOf(container).Center[across];
        container.Transform.Position = place;
    }

    private void LayOut(int startItemIndex)
    {
        UpdateAllContainerImages(startItemIndex);
        AssignPadding();
        DetectIsScrollable();
        if (!IsScrollable && EvenlySpaceNonScrollable)
        {
            PaddingPerItem = (VisibleLength - GetTotalColliderSpace()) / (ItemContainers.Count + 1);
        }

        AdjustItemContainerPosition();
        if (_scrollBehaviour is not null)
        {
            _scrollBehaviour.Initialize(this);
            _scrollBehaviour.ResetBounds();
        }

        CenterItemContainers(startItemIndex);
        ResetScrollItemContainerOffset();
    }

    private void Shift(float distance)
    {
        var offset = Vector3.Zero;
        offset[Axis] = distance;
        if (distance * Forwards > 0)
        {
            _scrollBehaviour!.MoveDownwards(offset);
        }
        else
        {
            _scrollBehaviour!.MoveUpwards(offset);
        }
    }

    private protected void MakeRoomPerContainer()
    {
        // The containers that stay keep their items and places.
        var (references, offsets) = (ScrollItemReferenceIndex, ScrollItemContainersOffset);
        Array.Resize(ref references, ItemContainers.Count);
        Array.Resize(ref offsets, ItemContainers.Count);
        (ScrollItemReferenceIndex, ScrollItemContainersOffset) = (references, offsets);
    }
}
