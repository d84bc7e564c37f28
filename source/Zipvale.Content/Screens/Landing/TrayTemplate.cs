/*
 * Builds the tray's objects and hands them to the two components on its root, which work with them
 * afterwards. Each edge of the screen gets a holder and an anchor, and the tray itself starts out
 * below the bottom anchor. The strip, the icon row and the label go into one inactive group, while
 * the crosses and tabs hang on the panel and are inactive by themselves. Depth decides what covers
 * what: smaller z is nearer, so the strip at 0 hides the row at 0.1, which lies before the trough
 * at 0.2.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Screens.Landing;

/// <summary>
/// The tray of other games, laid out for 16:9 around the middle of its strip, so that it fits either edge of the
/// screen. All visible parts stay inactive until it opens.
/// </summary>
[Resource(Path)]
internal sealed class TrayTemplate : Template
{
    public const string Path = "Prefabs/CrossPromo/CrossPromoController";
    public const float IconSize = 104;

    /// <summary>
    /// The tray is as high as the distance it moves to hide, so hiding moves it by exactly its own
    /// height.
    /// </summary>
    private const float HalfHeight = CrossPromoUI.HiddenPositionDifference / 2;
    /// <summary>
    /// Half the width of the window in the strip. The full 1040 units hold ten icons of 104.
    /// </summary>
    private const float HalfTrough = 520;

    /// <summary>Half the strip's length. The strip ends a little beyond the sides of the screen.</summary>
    private const float HalfStrip = 700;

    public override void Build(SceneObject root)
    {
        // In front of the page, behind its popups.
        root.Transform.LocalPosition = new Vector3(0, 0, -1.5f);
        var controller = root.AddComponent<CrossPromoController>();
        var ui = root.AddComponent<CrossPromoUI>();
        (ui._bottomPanel, ui._topScreenAnchor) = AddEdge(root.Transform, "Top", 1);
        (ui._topPanel, ui._bottomScreenAnchor) = AddEdge(root.Transform, "Bottom", -1);
        ui._root = AddGroup(ui._bottomScreenAnchor, "Root");
        // The negative offset hides the panel downwards, below the bottom edge.
        ui._panel = AddPanel(ui._root, "Panel", -CrossPromoUI.HiddenPositionDifference);
        ui._hideOffscreenAnchor = Inactive(AddGroup(ui._panel.Transform, "Open"));

        // Goes before the row, which reads the scroll limits that are created here.
        AddStrip(ui);
        AddRow(ui, controller);
        AddLabel(ui);
        AddCrosses(ui);
        AddTabs(ui);
    }

    /// <summary>Adds the tray's holder at an edge of the screen, about which the tray is scaled.</summary>
    /// <param name="side">1 for the top, -1 for the bottom.</param>
    private static (UIPanel Holder, Transform Anchor) AddEdge(Transform tray, string name, float side)
    {
        // For the top, the edge is at y 384 and the holder hides 100 units further up. The anchor
        // lies half a tray below the edge, so a tray centred on it just touches the edge. For the
        // bottom, all signs are reversed.
        var holder = AddPanel(AddGroup(tray, name + "Edge", y: side * 384), "Holder", side * 100);
        return (holder, AddGroup(holder.Transform, "Anchor", y: -side * HalfHeight));
    }

    private static UIPanel AddPanel(Transform parent, string name, float hiddenY) =>
        AddGroup(parent, name)
            .AddComponent<UIPanel>(panel =>
                (panel.HiddenPositionDiff, panel.ShouldHideOnStart) = (new Vector3(0, hiddenY, 0), true)
            );

    /// <summary>The strip lies in front of the icons, which are seen through its window.</summary>
    private static void AddStrip(CrossPromoUI ui)
    {
        var stretch = AddGroup(ui._hideOffscreenAnchor, "Stretch");
        // The stretch group is handed over here because the component scales it whenever the
        // tray's scale changes.
        ui.AddComponent<TrayStretch>(fit => fit._stretched = stretch);
        var limits = ui._scrollLimitParent = AddGroup(stretch, "Limits");
        ui._background = AddQuad(limits, "Strip", Paint("Strip"), 1, 1, 0);
        // This mesh is already in layout units, so it replaces the unit quad and the quad's scale
        // stays 1 by 1.
        ui._background.GetComponent<MeshFilter>()!.SharedMesh = StripMesh();
        ui._darkenedBackgrounds =
        [
            AddQuad(limits, "Trough", new Material("Zipvale/SpriteBlendColor"), 2 * HalfTrough, 140, 0.2f),
        ];
        // Lies behind the icons and the trough and spans the whole strip, 1400 units.
        ui._touchBlocker = AddBlocker(limits, 0, 2 * HalfStrip, z: 0.3f);

        // Icons that have scrolled under the strip's ends must not be tapped.
        AddBlocker(limits, -HalfTrough - 200, 400, z: 0);
        // Centred at 720 and 400 wide, it reaches from 520, the window's end, to 920, beyond the
        // strip's end at 700.
        AddBlocker(limits, HalfTrough + 200, 400, z: 0);
    }

    /// <summary>Builds the strip, whose picture is stretched except around the two ends of the window.</summary>
    private static Mesh StripMesh()
    {
        // This is 466, so the unstretched part of the picture runs from 466 to 527 on each side.
        // Between the corners u stays 0.5, and outside them it stays 0.02 or 0.98, which repeats
        // one column of the picture over the whole stretch.
        const float Corner = HalfTrough - 54;
        (float X, float U)[] columns =
        [
            (-HalfStrip, 0.02f),
            (-Corner - 61, 0.02f),
            (-Corner, 0.5f),
            (Corner, 0.5f),
            (Corner + 61, 0.98f),
            (HalfStrip, 0.98f),
        ];
        var (vertices, uv) = (new Vector3[2 * columns.Length], new Vector2[2 * columns.Length]);
        for (var i = 0; i < vertices.Length; i++)
        {
            // Vertices come in pairs, lower then upper, for each column. Vertex 5, for example, is
            // the upper one of column 2.
            var (column, isUpper) = (columns[i / 2], i % 2 == 1);
            vertices[i] = new Vector3(column.X, isUpper ? 88 : -88, 0);
            uv[i] = new Vector2(column.U, isUpper ? 1 : 0);
        }

        List<int> triangles = [];
        // Six columns give 12 vertices, so left takes the values 0, 2, 4, 6 and 8: five
        // rectangles.
        for (var left = 0; left < vertices.Length - 2; left += 2)
        {
            // Both triangles run clockwise as seen from the front: lower left, upper left, upper
            // right, then lower left, upper right, lower right.
            triangles.AddRange([left, left + 1, left + 3, left, left + 3, left + 2]);
        }

        return new Mesh
        {
            Name = "Strip",
            Vertices = vertices,
            Uv = uv,
            Triangles = [.. triangles],
        };
    }

    private static void AddRow(CrossPromoUI ui, CrossPromoController controller)
    {
        var limits = ui._scrollLimitParent;
        var row = controller._scrollItemController = AddGroup(ui._hideOffscreenAnchor, "Row", z: 0.1f)
            .AddComponent<ScrollItemController>();
        // The items' data is outside the inactive "Open" group, so it isn't switched off along
        // with the row.
        row.InitialScrollData = AddGroup(ui._panel.Transform, "Items")
            .AddComponent<CrossPromoScrollData>(static items => items.ShouldSortComponentList = false);
        // The clipping points are children of the limits, so they move with the window's ends when
        // the strip is stretched.
        row._beginClippingPoint = AddGroup(limits, "Begin", -HalfTrough);
        row._endClippingPoint = AddGroup(limits, "End", HalfTrough);
        (row._scrollBehaviourType, row._isLoopable, row._decceleration) = (ScrollItemBehaviour.Momentum, true, 2000);
        (row.NbItemContainer, row._fixedColliderSize) = (16, new Vector2(IconSize));
        (row._detectButtonsInItemContainer, row._allowInputOnControllerMove) = (true, true);
        row._touchPriority = TouchPriority.Lowest;

        // A drag cancels the press of the icon on which it began.
        row.AddComponent<ItemManager>(manager => manager.SubjectsList.Add(row));
        // Covers just the window, a little in front of the icons, and passes drags on to the row.
        var area = AddArea(limits, "Touches", 0, 2 * HalfTrough, z: 0.05f);
        area.AddComponent<ScrollTouchController>(touch => touch.ScrollItemController = row);
        controller._scrollTouchController = area;
    }

    private static void AddLabel(CrossPromoUI ui)
    {
        // The label starts in the space between the strip's left end at -700 and the window at
        // -520. The place for use with a button is 56 units lower and further forward.
        ui._adTextNoButtonPosition = new Vector3(-640, 0, -0.1f);
        ui._adTextWithButtonPosition = new Vector3(-640, -56, -0.3f);
        var label = ui._advertisementText = AddText(ui._hideOffscreenAnchor!, "", 0, 0, 30, 96);
        // The label's words come with a dark outline and shadow, which are switched off here.
        var letters = label.GetComponent<TextMesh>()!;
        (letters.Anchor, letters.OutlineWidth, letters.ShadowColor) = (TextAnchor.MiddleLeft, 0, Color.Clear);
        ui._advertisementTextResize = FollowTheSide(label.Transform);
        // Lies between the strip at 0 and the text at -0.1.
        ui._advertisementTextBackground = AddQuad(ui._hideOffscreenAnchor!, "LabelPlate", Paint("Label"), 1, 1, -0.05f);
        // Paint makes a new material on each call, so this colour affects the label's plate alone.
        ui._advertisementTextBackground.SharedMaterial!.Color = Color.FromHex("0C2048");
    }

    private static void AddCrosses(CrossPromoUI ui)
    {
        // Between the window's right end at 520 and the strip's at 700.
        ui._hideButtonAnchor = Inactive(AddGroup(ui._panel.Transform, "Crosses", 596));
        ui._hideButtonResize = FollowTheSide(ui._hideButtonAnchor);
        (ui._hideButtonTop, ui._hideButtonBottom) = (Cross("Top"), Cross("Bottom"));

        UIButton Cross(string name) =>
            AddButton<EliteUIButton>(AddGroup(ui._hideButtonAnchor, name), "TakeBack", 0, 4, z: -0.2f, scale: 0.74f);
    }

    private static void AddTabs(CrossPromoUI ui)
    {
        // Left of the window, whose end is at -520.
        var tabs = AddGroup(ui._panel.Transform, "Tabs", -576);
        ui._trayButtonParent = FollowTheSide(tabs);
        (ui._bottomShowTrayButtonParent, ui._bottomShowTrayButton) = Tab("TabOpen", -1);
        (ui._bottomHideTrayButtonParent, ui._bottomHideTrayButton) = Tab("TabClosed", -1);
        (ui._topShowTrayButtonParent, ui._topShowTrayButton) = Tab("TabOpen", 1);
        (ui._topHideTrayButtonParent, ui._topHideTrayButton) = Tab("TabClosed", 1);

        // The pictures show tabs that hang below the strip. Tabs above the strip are mirrored.
        (SceneObject, UIButton) Tab(string name, float side)
        {
            var holder = Inactive(AddGroup(tabs, side > 0 ? "Top" : "Bottom", y: side * HalfHeight));
            // Side 1 gives a Y scale of -1, which flips the tab, and side -1 gives 1, which leaves
            // it as it is.
            holder.LocalScale = new Vector3(1, -side, 1);
            // The holder is returned with its button, so that a tab can be shown or hidden as a
            // whole. At z 0.25 the button lies behind the strip.
            return (holder.SceneObject, AddButton<EliteUIButton>(holder, name, 0, 0, z: 0.25f));
        }
    }

    private static SceneObject AddBlocker(Transform parent, float x, float width, float z) =>
        AddArea(parent, "Blocker", x, width, z)
            .AddComponent<TouchBlocker>(static blocker => blocker.Priority = TouchPriority.Lowest)
            .SceneObject;

    private static SceneObject AddArea(Transform parent, string name, float x, float width, float z) =>
        AddGroup(parent, name, x, 0, z)
            .AddComponent<BoxCollider>(box => box.Size = new Vector3(width, 2 * HalfHeight, 0))
            .SceneObject;

    private static RepositionToResizeCam FollowTheSide(Transform part) =>
        part.AddComponent<RepositionToResizeCam>(static held =>
            (held.DefaultSize, held.RepositionAxis) = (
                new Vector2(ScreenShapes.Width, 768),
                RepositiontoResizeCamAxis.XOnly
            )
        );

    private static Material Paint(string picture) =>
        new("Zipvale/SpriteBlendColor") { MainTexture = Resources.Load<Texture2D>("Textures/Tray/" + picture) };

    /// <summary>
    /// Returns the part, so that it can be switched off in the expression that creates it. Children
    /// added later stay hidden until it is activated.
    /// </summary>
    private static Transform Inactive(Transform part)
    {
        part.SceneObject.SetActive(false);
        return part;
    }
}
