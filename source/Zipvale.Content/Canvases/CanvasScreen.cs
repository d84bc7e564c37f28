using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Content.Canvases;

/// <summary>The frame of a canvas screen: 768 units high, as wide as the window, with 0 in the middle.</summary>
internal static class CanvasScreen
{
    private const float PanelRadius = 40;

    /// <summary>Adds a view's canvas, event system and shield for the sprites below; returns the canvas.</summary>
    public static RectTransform AddCanvas(this TUIView view)
    {
        var canvas = AddCanvas(view.Transform);
        view._canvas = canvas.GetComponent<TUICanvas>();
        view._canvas!.GetComponent<CanvasGroup>()!.BlocksRaycasts = false;
        view._eventSystem = AddEventSystem(view.Transform, canvas);
        canvas.AddShield();
        return canvas;
    }

    /// <summary>Blocks touches on the sprites below a view; the canvas must be in world space.</summary>
    public static void AddShield(this RectTransform canvas)
    {
        var shield = canvas.AddRect("Shield").At(0, 0, 4000, 4000);
        shield.AddComponent<BoxCollider>();
        shield.AddComponent<TUITouchBlocker>(static blocker => blocker.Priority = TouchPriority.Critical);
        shield.AddComponent<FocusShield>();
    }

    /// <summary>A canvas without a view.</summary>
    public static RectTransform AddCanvas(Transform? parent)
    {
        var canvas = new SceneObject("Canvas", parent, typeof(RectTransform)) { Layer = GameLayers.Gui };
        canvas.AddComponent<CanvasScaler>();
        canvas.AddComponent<CanvasGroup>();
        canvas.AddComponent<TUICanvas>();
        canvas.AddComponent<CanvasElementEvents>();
        return (RectTransform)canvas.Transform;
    }

    public static TUIEventSystem AddEventSystem(Transform? parent, RectTransform canvas)
    {
        // An event system's name is its id, and a second copy of a screen can open before the first is destroyed.
        var holder = new SceneObject($"EventSystem{canvas.InstanceId}", parent);
        var system = holder.AddComponent<TUIEventSystem>(system => system._canvas = canvas.GetComponent<Canvas>());
        holder.AddComponent<TUIEventSystemController>(controller => controller.EventSystem = system);
        return system;
    }

    /// <summary>
    /// An invisible button that fills its parent, such as the area beside a panel. It never gets the keyboard focus.
    /// </summary>
    public static TUIButton AddBackgroundButton(this RectTransform parent) =>
        parent.AddFill("Background", Color.Clear).AddComponent<TUIButton>(static button => button.Navigation = default);

    /// <summary>A popup's sheet of paper. When the view opens, the sheet grows and its canvas fades in.</summary>
    public static RectTransform AddPanel(this RectTransform canvas, float width, float height)
    {
        var panel = canvas.AddFill("Panel", Color.Clear).At(0, 0, width, height).RectTransform;
        panel.AddSheet();
        panel.AddComponent<PanelEntrance>();
        panel.AddComponent<RequestedStyle>();
        return panel;
    }

    /// <summary>Covers a rectangle with the paper of a panel.</summary>
    public static void AddSheet(this RectTransform panel)
    {
        var sheet = panel.AddRect("Sheet").OutsideLayout();
        sheet.AddPlate(Paper.Ink, PanelRadius + 4, inset: -4, drop: 10);
        sheet.AddPlate(Paper.Edge, PanelRadius, drop: 10);
        sheet.AddPlate(Paper.Ink, PanelRadius + 4, inset: -4);
        sheet.AddPlate(Paper.Sheet, PanelRadius);
    }

    /// <summary>
    /// The cross in a panel's upper right corner; Escape presses it too. It closes nothing by itself: the view must
    /// listen to it.
    /// </summary>
    public static TUIButton AddCross(this RectTransform panel, bool takesEscape = true)
    {
        var cross = panel
            .AddButton("Close", look: KeyLook.White with { Radius = 32 })
            .OutsideLayout()
            .At(-50, -50, 64, 64, TextAnchor.UpperRight);
        cross.Face().AddIcon("Cross", 54, Paper.Ink);
        // Dialogs scale the target graphic, so it must be the whole key.
        cross.TargetGraphic = cross.GetComponent<Graphic>();
        return takesEscape ? panel.OnEscape(cross) : cross;
    }

    /// <summary>
    /// Lets Escape press a button while the view is on top. If the button is hidden, Escape does nothing.
    /// </summary>
    public static TUIButton OnEscape(this RectTransform holder, TUIButton button)
    {
        holder.AddComponent<EscapeKey>(key => key._button = button);
        return button;
    }
}
