using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Synchronises a list and its slider, whichever of the two is dragged.</summary>
public sealed class ZVLScrollSliderBehaviour : ScrollBehaviour
{
    private readonly ScrollData _scrollData;
    private readonly CardCollectionUISlider? _uiSlider;
    private readonly int _axis;

    // Lengths in the scroller's own units.
    private readonly float _rowLength;
    private readonly float _visibleLength;
    private readonly float _intialFirstRowToCenterDistance;

    public ZVLScrollSliderBehaviour(
        ScrollItemController scroller,
        ScrollData scrollData,
        CardCollectionUISlider? slider,
        BoxCollider rowCollider
    )
        : base(scroller)
    {
        (_scrollData, _uiSlider) = (scrollData, slider);
        _axis = slider != null && slider.IsHorizontal ? 0 : 1;

        using var size = scroller.Transform.AtFullSize();
        var begin = scroller.BeginClippingPoint!.Position;
        var visible = (scroller.EndClippingPoint!.Position - begin) / Scale;
        _rowLength = rowCollider.Size[_axis];
        _visibleLength = MathF.Abs(visible[_axis]);
        _intialFirstRowToCenterDistance =
            rowCollider.Size.Y / 2 - (begin.Y - scroller.CenterPoint.Position.Y) / Scale.Y;
    }

    /// <summary>Whether the slider moves the list; the list's position is then not fed back to the slider.</summary>
    public bool IsDriven { get; private set; }

    /// <summary>How far the list can move.</summary>
    private float ScrollerLength => Math.Max(0, _rowLength * _scrollData.Count - _visibleLength);

    private Vector3 Scale => ScrollItemController.Transform.WorldScale;

    public override bool OnScrollTouchStart(ScrollTouchController scrollTouchCtrl)
    {
        TakeTheLead();
        return base.OnScrollTouchStart(scrollTouchCtrl);
    }

    public override void OnScrollTouchMoved(ScrollTouchController scrollTouchCtrl)
    {
        TakeTheLead();
        base.OnScrollTouchMoved(scrollTouchCtrl);
    }

    public override void OnScrollTouchEnd(ScrollTouchController scrollTouchCtrl)
    {
        base.OnScrollTouchEnd(scrollTouchCtrl);
        _uiSlider.OrNull()?.IsDriven = false;
    }

    public override void MoveItemContainersByPositionOffset(Vector3 positionOffset)
    {
        base.MoveItemContainersByPositionOffset(positionOffset);
        if (!IsDriven)
        {
            ChangeSliderScrollRatio();
        }
    }

    /// <summary>Called to move the rows back when they were scrolled beyond either end of the list.</summary>
    public override void OffsetContainers(float offset, Vector3 containerOffset)
    {
        base.OffsetContainers(offset, containerOffset);
        ChangeSliderScrollRatio();
    }

    /// <param name="ratio">0 shows the beginning of the list, 1 its end.</param>
    public void MoveBySlider(float ratio)
    {
        if (_scrollData.Count == 0)
        {
            return;
        }

        IsDriven = true;
        using var size = ScrollItemController.Transform.AtFullSize();
        var distance = ScrollerLength * ratio;
        var first = ((ZVLScrollItemController)ScrollItemController).AdjustContainPositions(
            (int)(distance / _rowLength)
        );
        var offset = Vector3.Zero;
        offset[_axis] = (distance - first * _rowLength) * Scale[_axis];
        MoveItemContainersByPositionOffset(offset);

        // Ends a running glide; a drag on the list continues from here.
        ResetScrollState();
        TakeOffsets();
    }

    private void TakeTheLead()
    {
        IsDriven = false;
        _uiSlider.OrNull()?.IsDriven = true;
    }

    private void ChangeSliderScrollRatio()
    {
        if (_uiSlider == null || ScrollerLength == 0)
        {
            return;
        }

        // The first row of a long list has no place while it is out of sight.
        var first = ScrollItemController.ScrollItemReferenceIndex[TopIndex];
        var firstRow = ((ZVLScrollDataItem)_scrollData.ComponentList[first]).ZVLScrollRow;
        var distance =
            (firstRow.Cards.Position.Y - ScrollItemController.CenterPoint.Position.Y) / Scale.Y + first * _rowLength;

        // Setting the value must not move the list, not even during a glide.
        var wasDriven = _uiSlider.IsDriven;
        _uiSlider.IsDriven = true;
        _uiSlider.CurrentValue = 1 - (distance + _intialFirstRowToCenterDistance) / ScrollerLength;
        _uiSlider.IsDriven = wasDriven;
    }
}
