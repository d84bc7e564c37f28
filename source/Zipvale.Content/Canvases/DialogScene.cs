/*
 * Creates the scene's DialogPromptView and fills its fields with the canvas, texts and buttons of
 * a message box. Build only makes the object; Furnish does the rest on the view it is given.
 * AddCanvas has to come first, since it also sets the event system that Furnish uses near its end.
 * The panel's width, its top padding and the icons are provisional until DialogShape adjusts them
 * when the view opens.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Canvases;

/// <summary>The one screen of all message boxes.</summary>
[SceneName("DialogPrompt")]
internal sealed class DialogScene : SceneRecipe
{
    protected override void Build() => Furnish(new SceneObject("DialogPrompt").AddComponent<DialogPromptView>());

    /// <summary>Builds all parts of a dialog below its view, and returns the scrolling column of its texts.</summary>
    public static RectTransform Furnish(DialogPromptView view)
    {
        var canvas = view.AddCanvas();
        view._overlay = canvas.AddFill("Overlay", Paper.Shade).SceneObject;
        view._backgroundButton = canvas.AddBackgroundButton();

        var panel = canvas.AddPanel(720, 0).AsColumn(spacing: 12);
        panel.AddComponent<SizeFitter>(static fitter => fitter.MaxSize = new Vector2(900, 660));
        // DialogShape resizes the object it sits on and reads that object's ColumnLayout, so it
        // belongs on the panel itself. It picks a width of 720 or 900, and 900 is also the
        // fitter's limit.
        panel.AddComponent<DialogShape>();

        view._titleContainer = panel.AddRect("Heading").AsColumn(padding: new Insets(80, 0));
        view._title = view._titleContainer.AddText("Title", "", Paper.Title);

        var texts = panel.AddScrollList("Texts").Content!;
        view._messageContainer = texts.AddRect("Short").AsColumn(CanvasControls.RowGap);
        view._message = view._messageContainer.AddText(
            "Message",
            "",
            Paper.Running with
            {
                Alignment = TextAnchor.UpperCenter,
                IsBestFit = true,
                MinSize = 26,
                MaxSize = 30,
            }
        );
        view._scrollableMessageContainer = texts.AddRect("Long").AsColumn();
        view._scrollableMessage = view._scrollableMessageContainer.AddTextContent("ScrollableMessage");

        var buttons = view._buttonsContainer = panel
            .AddRect("Buttons")
            .AsGrid(new Vector2(280, 84), new Vector2(32, 16));
        view._cancelButton = AddAnswer(buttons, "Cancel", KeyLook.Cancel, "Cross");
        view._confirmButton = AddAnswer(buttons, "Confirm", KeyLook.Confirm, "Check");
        view._closeButton = panel.AddCross();

        view._eventSystem!.FirstByKeys = [view._cancelButton, view._confirmButton];
        var group = buttons.AddComponent<NavigationGroup>();
        canvas.AddComponent<DialogNavigationLayout>(layout =>
            (layout._buttonNavigationGroup, layout._closeButton) = (group, view._closeButton)
        );
        return texts;
    }

    /// <summary>A button that shows an icon for as long as it has no label.</summary>
    private static TUIButton AddAnswer(RectTransform buttons, string name, KeyLook look, string icon)
    {
        var button = buttons.AddButton(name, look: look);
        // DialogShape looks for this name under the face of the buttons in the container, with no
        // null check, and shows the icon only while the text is empty. A button added there
        // without such an icon would fail on opening.
        button.Face().AddIcon(icon, 64, look.Label).Name = DialogShape.IconName;
        return button;
    }
}
