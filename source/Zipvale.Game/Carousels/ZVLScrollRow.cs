using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>One row of a carousel: a slot for each column, filled with train cards or with track cards.</summary>
public sealed class ZVLScrollRow : Component
{
    internal ZVLScrollDataItem _scrollDataItem = null!;

    /// <summary>From left to right.</summary>
    internal List<ZVLScrollRowItemAnchor> _anchors = [];

    /// <summary>The cards' template; the train card has precedence if both are set.</summary>
    internal TrackCard? _trackCard;
    internal CharacterCard? _characterCard;
    internal float _itemScaleValue = 1;
    internal float _itemOffSetX;
    internal float _itemOffSetY;

    /// <summary>Whether a tap on the button scrolls the row to the centre.</summary>
    internal bool _tapToScroll;
    internal UIButton? _tapButton;

    private ZVLBaseScrollController _controller = null!;
    private ScrollItemController _scrollItemController = null!;

    public ZVLScrollRowItemAnchor FirstAnchor => _anchors[0];

    public float ItemOffSetX => _itemOffSetX;

    /// <summary>The part that moves with the scroller.</summary>
    public Transform Cards => _scrollDataItem.ToBeDisplayed!.Transform;

    public void InitRow(
        ZVLBaseScrollController controller,
        ScrollItemController scrollItemController,
        int itemsPerRow,
        int rowIndex,
        IReadOnlyList<ZVLDataItem> items,
        bool showFaceUp
    )
    {
        (_controller, _scrollItemController) = (controller, scrollItemController);
        if (_tapToScroll && _tapButton != null)
        {
            _tapButton.ButtonFiredResponse += OnTapButtonFired;
        }

        var offset = new Vector3(_itemOffSetX, _itemOffSetY, 0);
        for (var column = 0; column < itemsPerRow; column++)
        {
            var (slot, index) = (_anchors[column], rowIndex * itemsPerRow + column);
            slot.SceneObject.SetActive(index < items.Count);
            if (index >= items.Count)
            {
                continue;
            }

            if (_characterCard != null)
            {
                slot.InitTrainCard(
                    index + 1,
                    items[index],
                    _characterCard,
                    offset,
                    _itemScaleValue,
                    showFaceUp,
                    controller,
                    this
                );
            }
            else if (_trackCard != null)
            {
                slot.InitTrackCard((ZVLTrackDataItem)items[index], _trackCard, offset, _itemScaleValue);
            }

            slot.ActivateCardSelectionVFX(!controller.DisableScrollElementsOnInit);
        }
    }

    public ZVLScrollRowItemAnchor? GetScrollRowItemAnchor(eTrainIDs trainID) =>
        _anchors.Find(slot => slot.Card?.ID == trainID);

    public void ScrollToCurrentRow() => ScrollHere(2 * _scrollItemController.ScrollVelocity);

    private void OnTapButtonFired()
    {
        if (_controller.CanClickOnElements && _scrollItemController.GetSelectedComponent() != _scrollDataItem)
        {
            // The next row arrives beneath the finger.
            Input.IgnoreSecondTap();
            ScrollHere(_scrollItemController.ScrollVelocity);
        }
    }

    /// <summary>Scrolls by index: the tracks are listed twice, so a name would be ambiguous.</summary>
    private void ScrollHere(float velocity) =>
        _scrollItemController.ScrollTo(
            velocity,
            _scrollItemController.GetItemIndexByScrollDataItem(_scrollDataItem),
            scrollToClosest: true,
            ignoreCurrentIndex: false
        );
}
