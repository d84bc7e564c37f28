/*
 * Fills one canvas with a column of controls and a column of 200 rows, and puts a sprite window to
 * the right of them. The text at the top is the shared output: AddControls and AddGraphics receive
 * its setter as `report`, and their handlers write to it what was just used. Build creates the
 * touch and camera managers as well as the canvas's event system, because both kits are on the
 * screen. AddControls fills the first column from top to bottom and hands one of its sections to
 * AddGraphics.
 */
using System.Numerics;
using Zipvale.Content.Canvases;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>Every control of the canvas kit, a long list, and on the right a window of the sprite kit.</summary>
[SceneName("Showcase/Canvas", About = "every canvas control, by finger, mouse, wheel, keys or gamepad")]
internal sealed class CanvasShowcase : SceneRecipe
{
    protected override void Build()
    {
        new SceneObject(nameof(TouchManager), typeof(TouchManager));
        new SceneObject(nameof(CameraManager), typeof(CameraManager));
        var canvas = CanvasScreen.AddCanvas((Transform?)null);
        CanvasScreen.AddEventSystem(null, canvas);
        canvas.AddFill("Ground", Paper.Ground);

        var news = canvas
            .AddText("News", "Try anything", Paper.Label, Paper.Blue)
            .At(0, -30, 900, 44, TextAnchor.UpperCenter);
        AddControls(Column("Controls", 0, 0.48f), news.SetValue);
        var rows = Column("Rows", 0.48f, 0.72f);
        for (var i = 1; i <= 200; i++)
        {
            // The text is read from the released row and not from `i`, which all handlers would
            // share and which is 201 once the loop is over.
            rows.AddLinkRow($"Row{i}", $"Row {i}").Released += row => news.Value = ((TUIButton)row).Text!.Value;
        }

        // The columns end at 0.72 of the width, so the free strip has its middle at 0.86, which is
        // 0.36 to the right of the centre. The other factors turn that share into units for a view
        // 768 high: at 4:3 it is 0.36 * 1024, about 369.
        SpriteWindow.Add(0.36f * 768 * Screen.Width / Screen.Height);

        RectTransform Column(string name, float from, float to) =>
            canvas
                .AddScrollList(name)
                .Between(new Vector2(from, 0), new Vector2(to, 1), new Insets(0, 56, 0, 0))
                .Content!;
    }

    private static void AddControls(RectTransform list, Action<string> report)
    {
        var tiles = list.AddRect("Tiles").AsRow(CanvasControls.RowGap);
        foreach (var name in new[] { "Music", "Sounds", "Voices" })
        {
            var tile = tiles.AddSwitchTile(name, name);
            // Set before the handler is attached, so that the starting states are not reported.
            tile.IsOn = name != "Voices";
            tile.ValueChanged += isOn => report($"{name}: {isOn}");
        }

        var buttons = list.AddRect("Buttons").AsRow(CanvasControls.RowGap);
        buttons.AddButton("Cancel", "Cancel", KeyLook.Cancel with { Radius = 33 }).Released += _ => report("Cancel");
        var confirm = buttons.AddButton("Confirm", "Confirm", KeyLook.Confirm with { Radius = 33 });
        confirm.Released += _ => report("Confirm");
        // The switch works inverted: turning it on makes the confirm button inert.
        list.AddSwitchRow("Lock", "Disable the green button").ValueChanged += isOn => confirm.Interactable = !isOn;
        list.AddSlider("Slider").ValueUpdated += value => report($"Slider: {value:P0}");

        var years = list.AddDropdown("Years");
        years.Options = [.. Enumerable.Range(1980, 40).Select(static year => $"{year}")];
        years.ValueChanged += _ => report(years.CurrentSelection());

        var languages = list.AddSection<TUIExpandableSection>("Languages", "One of several")
            .Content.AddRect("Grid")
            .AsGrid(new Vector2(180, 60), new Vector2(12, 14));
        var group = languages.AddComponent<TUIToggleGroup>();
        // The toggles are named after their languages, so the name can be reported as it is.
        group.ActiveToggleChanged += toggle => report(toggle!.Name);
        foreach (var name in new[] { "English", "Français", "Русский", "日本語", "简体中文", "繁體中文" })
        {
            languages.AddToggle(name, name, group);
        }

        AddGraphics(list.AddSection<TUIExpandableSection>("Graphics", "Texts and pictures").Content, report);
        list.AddButton(
            "Reset",
            "A label that is far too long for its key shrinks first, and then takes a second line",
            KeyLook.Warning
        );
    }

    private static void AddGraphics(RectTransform column, Action<string> report)
    {
        var text = column.AddText(
            "Text",
            "Running text wraps, can be <b>bold</b>, <i>slanted</i> or <color=#C51740>red</color>, and may hold <link=\"first\">one link</link> or <link=\"second\">another</link>.",
            Paper.Running
        );
        // The text has to take pointer hits itself, or the LinkReporter on the same object would
        // get no clicks.
        text.IsRaycastTarget = true;
        text.AddComponent<LinkReporter>().Tapped += report;

        var row = column.AddRect("Pictures").Sized(height: 160);
        var porthole = row.AddImage("Porthole", Paper.Icon("Knob"), Color.White).At(-130, 0, 150, 150);
        porthole.AddComponent<TUIMask>();
        // The negative inset makes the picture 30 larger than the porthole on each side, 210
        // against 150, so that the mask gives the outline and not the picture's edge.
        porthole.RectTransform.AddPicture("Characters/Voren").Inset(new Insets(-30));
        row.AddRect("Shirt")
            .At(20, 0, 120, 120)
            .AddComponent<TUIGrayscaleImage>(static shirt =>
            {
                shirt.Sprite = Paper.Icon("Shirt");
                shirt.Style = Resources.Load<TUIStyleResource>(CanvasAssets.StylePath);
            });
        row.AddRect("Curved")
            .At(150, 36, 0, 40)
            .AddComponent<TUICurvedText>(static curved =>
                (curved.Text, curved.FontData, curved.Color) = ("Round and round", Paper.Label, Paper.Ink)
            );
    }

    private sealed class LinkReporter : Component, IPressHandler
    {
        public event Action<string>? Tapped;

        /// <summary>
        /// Needs a CanvasText on its own object, because it asks that text which link lies under
        /// the pointer. A tap beside the links yields null and is reported as well.
        /// </summary>
        public void OnPointerClick(PointerEvent pointer) =>
            Tapped?.Invoke(GetComponent<CanvasText>()!.LinkAt(pointer.Position) ?? "No link");
    }
}
