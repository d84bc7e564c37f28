using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Canvases;

/// <summary>
/// The controls of the grown-ups' screens. They look like keys: they sink when pressed, and show a blue ring while they
/// have the keyboard focus. In a column, most are <see cref="RowHeight"/> high.
/// </summary>
internal static class CanvasControls
{
    public const float RowHeight = 66;

    /// <summary>The gap between rows. Together with a list's padding, it leaves room for the focus ring.</summary>
    public const float RowGap = 12;

    private const float Slab = 4;
    private const float RingRoom = 14;

    public static TUIButton AddButton(
        this RectTransform parent,
        string name,
        string label = "",
        KeyLook? look = null
    ) => parent.AddButton<TUIButton>(name, label, look);

    public static T AddButton<T>(this RectTransform parent, string name, string label = "", KeyLook? look = null)
        where T : TUIButton, new()
    {
        look ??= KeyLook.White;
        var button = AddKey<T>(parent, name, look);
        button.DefaultStyleMask = TUIStyleMask.Default;
        button._text = AddLabel(button, label, look.Label);
        button.ForegroundColors = look.LabelColors;
        return button;
    }

    /// <summary>A button with its label on the left and an arrow on the right.</summary>
    public static TUIButton AddLinkRow(this RectTransform parent, string name, string label, KeyLook? look = null)
    {
        var button = parent.AddButton(name, label, look);
        AlignLeft(button.Text!, roomOnTheRight: 70);
        AddArrow(button);
        return button;
    }

    /// <summary>A key that is blue while it is on. Of a group's toggles, only one is on at a time.</summary>
    public static TUIToggleButton AddToggle(
        this RectTransform parent,
        string name,
        string label,
        TUIToggleGroup? group = null
    ) => parent.AddToggle<TUIToggleButton>(name, label, group);

    public static T AddToggle<T>(this RectTransform parent, string name, string label, TUIToggleGroup? group = null)
        where T : TUIToggleButton, new()
    {
        var toggle = AddKey<T>(parent, name, KeyLook.White);
        toggle._text = AddLabel(toggle, label, Paper.Ink);
        toggle.Group = group;
        group.OrNull()?.AddToggle(toggle);
        toggle.SetStyle(Resources.Load<TUIStyleResource>(CanvasAssets.StylePath));
        return toggle;
    }

    /// <summary>A row with its label on the left and a switch on the right.</summary>
    public static TUIToggleSwitch AddSwitchRow(this RectTransform parent, string name, string label)
    {
        var (row, track) = AddSwitch(parent, name);
        AlignLeft(AddLabel(row, label, Paper.Ink), roomOnTheRight: 130);
        track.At(-70, 0, 100, 50, TextAnchor.MiddleRight);
        return row;
    }

    /// <summary>A tile with its label above a switch. Tiles in a row are equally wide.</summary>
    public static TUIToggleSwitch AddSwitchTile(this RectTransform parent, string name, string label)
    {
        var (tile, track) = AddSwitch(parent, name);
        AddLabel(tile, label, Paper.Ink).RectTransform.AnchoredPosition = new Vector2(0, 30);
        track.At(0, -24, 100, 50);
        return tile.Sized(height: 124);
    }

    /// <summary>A section that unfolds below its header; fill the returned `Content`.</summary>
    public static (T Section, RectTransform Content) AddSection<T>(this RectTransform parent, string name, string label)
        where T : TUIExpandableSection, new()
    {
        var holder = parent.AddRect(name).AsColumn();
        var fold = holder.AddRect("Fold");
        var header = AddKey<TUIToggleButton>(holder, "Header", KeyLook.White);
        header.Transform.SiblingIndex = 0;
        // The header keeps its colours when toggled, because the arrow already shows that the section is open.
        header.DefaultStyleMask = TUIStyleMask.SoundEffects;
        header._text = AlignLeft(AddLabel(header, label, Paper.Ink), roomOnTheRight: 70);
        var arrow = AddArrow(header);
        arrow.Transform.LocalEulerAngles = new Vector3(0, 0, -90);
        var (down, area) = (arrow.Sprite!, arrow.Sprite!.Area);
        var up = new Sprite(down.Texture, area with { X = area.XMax, Width = -area.Width }, down.Pivot);

        var content = fold.AsColumn()
            .AddRect("Content")
            .AsColumn(RowGap, new Insets(RingRoom, Slab + RingRoom, RingRoom, RingRoom));
        content.SceneObject.SetActive(false);
        fold.AddComponent<TUIRectClipMask>();
        var expandable = fold.AddComponent<TUIExpandableLayoutElement>(element =>
            (element._matchContentHeight, element._toggleObjects) = (true, [content.SceneObject])
        );
        fold.AddComponent<FoldFollowsContent>(follower => follower._content = content);
        var swapper = arrow.AddComponent<SpriteSwapper>(swapper =>
            (swapper._image, swapper._sprites) = (arrow, [down, up])
        );
        var section = holder.AddComponent<T>(section =>
            (section._expandable, section._toggle, section._stateIndicator) = (expandable, header, swapper)
        );
        return (section, content);
    }

    public static TUISlider AddSlider(this RectTransform parent, string name)
    {
        var area = parent.AddFill(name, Color.Clear).Sized(height: RowHeight).RectTransform;
        var way = area.AddRect("Way").Between(new Vector2(0, 0.5f), new Vector2(1, 0.5f), new Insets(30, -8));
        var track = way.AddPlate(Paper.Edge, 8);
        var filled = way.AddRect("Fill");
        var fill = filled.AddPlate(Paper.Blue, 8);
        var handle = way.AddRect("Handle").At(0, 0, 52, 52);
        return area.AddComponent<TUISlider>(slider =>
        {
            var knob = Dress(slider, handle, KeyLook.White with { Radius = 26 });
            (slider.Fill, slider.Handle) = (filled, handle);
            (slider._background, slider._fill, slider._handle) = (track, fill, knob);
        });
    }

    /// <summary>A field that opens a list of its <see cref="Dropdown.Options"/> below itself.</summary>
    public static TUIDropdown AddDropdown(this RectTransform parent, string name, int rowsShown = 6)
    {
        var dropdown = AddKey<TUIDropdown>(parent, name, KeyLook.White);
        dropdown.Caption = AddLabel(dropdown, "", Paper.Ink);
        AddArrow(dropdown).Transform.LocalEulerAngles = new Vector3(0, 0, -90);

        var list = dropdown.RectTransform.AddFill("List", Color.Clear).RectTransform;
        list.SceneObject.SetActive(false);
        var height = rowsShown * (60 + 8) + 2 * RingRoom;
        list.Between(Vector2.Zero, Vector2.UnitX, new Insets(0, RowGap, 0, -RowGap - height));
        list.AddPlate(Paper.Ink, 20);
        list.AddPlate(Paper.Sheet, 17, inset: 3);
        var rows = list.AddScrollList("Options", spacing: 8).Inset(new Insets(4));
        rows.Content!.AddToggle("Option", "").Sized(height: 60);
        dropdown.ListTemplate = list;
        return dropdown;
    }

    /// <summary>
    /// A column that scrolls when it is higher than its rectangle; fill its <see cref="ScrollArea.Content"/>.
    /// </summary>
    public static TUIScrollArea AddScrollList(this RectTransform parent, string name, float spacing = RowGap)
    {
        const float BarRoom = 28;

        var area = parent.AddFill(name, Color.Clear).RectTransform;
        var window = area.AddRect("Window");
        window.AddComponent<TUIRectClipMask>();
        var content = window.AddRect("Content").AsColumn(spacing, new Insets(BarRoom, RingRoom));
        content.Pivot = new Vector2(0.5f, 1);
        content.Between(Vector2.UnitY, Vector2.One).AddComponent<SizeFitter>();

        var bar = area.AddFill("Bar", Color.Clear)
            .Between(Vector2.UnitX, Vector2.One, new Insets(-BarRoom, RingRoom, 0, RingRoom))
            .RectTransform;
        var handle = bar.AddRect("Handle");
        handle.AddRect("Thumb").Inset(new Insets(10, 0)).AddPlate(Paper.Faint, 4);
        var scrollBar = bar.AddComponent<ScrollBar>(scrollBar => scrollBar.Handle = handle);
        return area.AddComponent<TUIScrollArea>(scroller => (scroller.Content, scroller.Bar) = (content, scrollBar));
    }

    /// <summary>The part of a key that sinks: pictures and further texts go here.</summary>
    public static RectTransform Face(this Selectable key) => (RectTransform)key.Transform.Find("Face")!;

    private static T AddKey<T>(RectTransform parent, string name, KeyLook look)
        where T : Selectable, new()
    {
        var rect = parent.AddFill(name, Color.Clear).Sized(height: RowHeight).RectTransform;
        var key = rect.AddComponent<T>(key => Dress(key, rect, look));
        rect.AddComponent<SoundButtonEffect>(static effect =>
            effect.ReleasedSoundEffect = ScreenParts.Sound("Button_Up")
        );
        if (key is CanvasToggle toggle)
        {
            // Many people double-click everything, which would switch it back. The next row must take a click at once.
            toggle.Toggled += static _ => Input.IgnoreSecondTap(reach: 0.04f);
        }

        return key;
    }

    /// <summary>Builds ring, slab and face of a key in a rectangle, and returns the face's plate.</summary>
    private static TUIImage Dress(Selectable key, RectTransform rect, KeyLook look)
    {
        var ring = rect.AddRect("Ring").Inset(new Insets(0, 0, 0, -Slab));
        ring.AddPlate(Paper.Blue, look.Radius + 8, inset: -8);
        ring.AddPlate(Color.White, look.Radius + 2, inset: -2);
        ring.SceneObject.SetActive(false);

        var slab = rect.AddPlate(look.Rim, look.Radius, drop: Slab);
        var face = rect.AddRect("Face");
        var rim = face.AddPlate(look.Rim, look.Radius);
        var plate = face.AddPlate(Color.White, look.Radius - 2, inset: 2);
        (key.FocusMark, key.TargetGraphic, key.Colors) = (ring.SceneObject, plate, look.FaceColors);
        face.AddComponent<SinkingFace>(sinking =>
            (sinking._key, sinking._depth, sinking._rims, sinking._rimColor) = (key, Slab, [slab, rim], look.Rim)
        );
        return plate;
    }

    /// <summary>Adds a label that is one line high, so that long text shrinks before it wraps.</summary>
    private static TUIText AddLabel(Selectable key, string label, Color color) =>
        key.Face()
            .AddText("Label", label, Paper.Label, color)
            .Between(new Vector2(0, 0.5f), new Vector2(1, 0.5f), new Insets(14, -22));

    private static TUIText AlignLeft(TUIText label, float roomOnTheRight)
    {
        label.FontData = label.FontData with { Alignment = TextAnchor.MiddleLeft };
        label.RectTransform.SetOffsets(
            label.RectTransform.OffsetMin with
            {
                X = 28,
            },
            label.RectTransform.OffsetMax with
            {
                X = -roomOnTheRight,
            }
        );
        return label;
    }

    private static TUIImage AddArrow(Selectable key) =>
        key.Face().AddIcon("Next", 52, Paper.Ink).At(-42, 0, 52, 52, TextAnchor.MiddleRight);

    private static (TUIToggleSwitch Switch, RectTransform Track) AddSwitch(RectTransform parent, string name)
    {
        var toggle = AddKey<TUIToggleSwitch>(parent, name, KeyLook.White);
        var track = toggle.Face().AddRect("Track");
        toggle._background = track.AddPlate(Color.White, 25);
        toggle._offPositionAnchor = track.AddRect("Off").At(-25, 0, 0, 0);
        toggle._onPositionAnchor = track.AddRect("On").At(25, 0, 0, 0);
        var knob = toggle._stateIndicator = track.AddRect("Knob").At(-25, 0, 42, 42);
        knob.AddPlate(Paper.Ink.WithAlpha(0.2f), 21, drop: 2);
        toggle._foreground = knob.AddPlate(Color.White, 21);
        toggle.Mark = knob.AddIcon("Check", 34, Paper.Green);
        (toggle._animationDuration, toggle._easeType) = (0.15f, Ease.OutQuad);
        toggle._style = Resources.Load<TUIStyleResource>(CanvasAssets.StylePath);
        return (toggle, track);
    }
}
