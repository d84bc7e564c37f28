using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Canvases;

/// <summary>Fits a dialog's panel to its content.</summary>
internal sealed class DialogShape : ViewComponent
{
    public const string IconName = "Icon";

    /// <summary>Number of characters from which a message counts as a long text.</summary>
    private const int LongMessage = 200;

    public override void OpenView(Dictionary<string, object?>? parameters)
    {
        var view = (DialogPromptView)CurrentView!;
        var isLong = IsShown(view._scrollableMessageContainer) || view.MessageText!.Value.Length >= LongMessage;
        ((RectTransform)Transform).SetSize(Axis.Horizontal, isLong ? 900 : 720);

        // Without a title the text begins below the cross.
        var top = !IsShown(view._titleContainer) && IsShown(view._closeButton) ? 72 : 26;
        GetComponent<ColumnLayout>()!.Padding = new Insets(14, top, 14, 40);

        var buttons = view._buttonsContainer!.SceneObject.GetComponentsInChildren<TUIButton>();
        foreach (var button in buttons)
        {
            button.Face().Find(IconName)!.SceneObject.SetActive(button.Text!.Value.Length == 0);
        }

        if (buttons.Count > 2)
        {
            var grid = view._buttonsContainer.GetComponent<GridLayout>()!;
            (grid.ColumnCount, grid.CellSize) = (1, new Vector2(592, buttons.Count > 4 ? 60 : 84));
        }
    }

    private static bool IsShown(Component? part) => part != null && part.SceneObject.IsActive;
}
