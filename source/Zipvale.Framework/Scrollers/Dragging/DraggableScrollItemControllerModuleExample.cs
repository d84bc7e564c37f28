/*
 * Turns the callbacks for taps, drops, scrolling and buttons into short messages. OnNotify in the
 * base class picks the override, and each override passes its wording to Show, which chooses
 * between text and log. The overrides of OnScrollTouchMove, OnButtonDown and OnButtonUp must keep
 * calling the base, which tracks the pressed button there and cancels it on scrolling.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Shows how a screen listens to a draggable row: it writes what happens into two texts, or else into the log.</summary>
public class DraggableScrollItemControllerModuleExample : ItemManager
{
    private const string ItemLog = "****** DraggableScrollItemControllerModuleExample, ";
    private const string ButtonLog = "****** ScrollItemControllerModuleExample, ";

    internal TextMesh? SelectedItemId;
    internal TextMesh? SelectedButtonId;

    /// <summary>
    /// Set by the first scroll move and cleared when an item is touched, so that repeated moves
    /// don't write the same message again.
    /// </summary>
    private bool _isScrolling;

    protected override void OnItemTouchBegin(ItemContainer itemContainer)
    {
        _isScrolling = false;
        Show(SelectedItemId, "Tap Begin: ", ItemLog + "OnItemTouchBegin: ", itemContainer.ItemID);
    }

    protected override void OnItemTouchTap(ItemContainer itemContainer) =>
        Show(SelectedItemId, "Tap End: ", ItemLog + "OnItemTouchTap: ", itemContainer.ItemID);

    protected override void OnItemTouchDrop(ItemContainer itemContainer) =>
        Show(SelectedItemId, "Drop: ", ItemLog + "OnItemTouchDrop: ", itemContainer.ItemID);

    protected override void OnScrollTouchMove(ScrollTouchController scrollTouchController)
    {
        base.OnScrollTouchMove(scrollTouchController);
        if (!_isScrolling)
        {
            _isScrolling = true;
            Show(SelectedItemId, "Tap Cancelled.", ItemLog + "OnScrollTouchMove.", "");
        }
    }

    protected override void OnButtonDown(UIButton button)
    {
        base.OnButtonDown(button);
        Show(SelectedButtonId, "Button Down: ", ButtonLog + "OnButtonDown: ", NameOf(button));
    }

    /// <summary>
    /// Also runs for a cancelled press, because the base class routes ButtonCancel here as well as
    /// ButtonUp.
    /// </summary>
    protected override void OnButtonUp(UIButton button)
    {
        base.OnButtonUp(button);
        Show(SelectedButtonId, "Button Up: ", ButtonLog + "OnButtonUp: ", NameOf(button));
    }

    protected override void OnButtonFire(UIButton button) =>
        Show(SelectedButtonId, "Button Tap: ", ButtonLog + "OnButtonTap: ", NameOf(button));

    private static string NameOf(UIButton button) => $"{button.Name}({button.UIButtonID})";

    /// <summary>
    /// A button named Play with the id 7 gives "Button Down: Play(7)" in the text. Each call
    /// replaces the previous message.
    /// </summary>
    private static void Show(TextMesh? display, string text, string logLine, string subject)
    {
        if (display != null)
        {
            display.Text = text + subject;
        }
        else
        {
            Log.Info(logLine + subject);
        }
    }
}
