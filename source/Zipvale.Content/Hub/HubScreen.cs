/*
 * Builds the hub as a template: its own camera and canvas, a panel for the sections, the header
 * with its advertising label, and the exit buttons. Build works in a fixed order, because the
 * parts are handed on through fields of the hub component. AddCanvas sets the camera and the event
 * system, AddPanel sets the container of the sections, and AddWaysOut reads the last two. The
 * shape and the one-app flag decide only sizes, positions and whether there is a play button.
 */
using System.Numerics;
using Zipvale.Content.Canvases;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Hub;

/// <summary>The hub's frame: header, label, panel and exit buttons, on a background that covers the game.</summary>
/// <param name="isForOneApp">
/// Whether the hub shows one app's poster or film instead of icons. The upright hub can show both, and ignores this.
/// </param>
internal sealed class HubScreen(HubShape shape, bool isForOneApp) : Template
{
    private static readonly Color s_night = Color.FromHex("15224F");

    private bool IsUpright => shape == HubShape.Upright;

    public override void Build(SceneObject root)
    {
        var hub = root.AddComponent<TavroNetworkHubMoreTavro>();
        var canvas = AddCanvas(hub);
        // The ground is a sibling of the content and not part of it. It therefore keeps covering
        // the game while HiddenUnderGate fades the content out.
        canvas.AddFill("Ground", Color.White).Material = new Material("Zipvale/HubGround");

        var content = canvas.AddRect("Content");
        // HiddenUnderGate writes this group's alpha in each frame. The hub's own _canvasGroup is a
        // different one, on the canvas, so the two fades do not overwrite each other.
        content.AddComponent<CanvasGroup>();
        content.AddComponent<HiddenUnderGate>();

        // A point without size in the middle of the content. Header and panel are placed relative
        // to it, so they can be moved and scaled together.
        var stage = content.AddRect("Stage").At(0, 0, 0, 0);
        if (IsUpright)
        {
            AddPanel(hub, stage, top: 352, 688, 820);
            AddHeader(hub, stage, new Rect(0, 430, 400, 56), labelX: 302);
        }
        else if (isForOneApp)
        {
            AddPanel(hub, stage, top: 270, 752, 568);
            AddHeader(hub, stage, new Rect(0, 316, 440, 56), labelX: 318);
        }
        else
        {
            var width = shape == HubShape.Wide ? 1000 : 944;
            AddPanel(hub, stage, top: 226, width, 520);
            // The label's centre is at labelX + 6 and it is 72 wide, so this aligns its right edge
            // with the panel's. For a width of 1000: 458 + 6 + 36 = 500, which is half the width.
            AddHeader(hub, stage, new Rect(0, 290, 560, 64), labelX: width / 2 - 42);
        }

        // Makes room for the play button at the right. The panel, 752 wide, shrinks to about 602
        // and reaches from -391 to 211. The exit buttons are not on the stage, so they keep their
        // size and place.
        if (isForOneApp && shape == HubShape.Narrow)
        {
            stage.At(-90, 0, 0, 0).LocalScale = new Vector3(0.8f, 0.8f, 1);
        }

        AddWaysOut(hub, content);
    }

    private RectTransform AddCanvas(TavroNetworkHubMoreTavro hub)
    {
        // The hub's camera has the position of the GUI camera, because it also draws the gate.
        var eye = ScreenParts.AddGroup(hub.Transform, TavroNetworkHubMoreTavro.HubCameraName, z: -1000);
        // Clearing only depth keeps the picture drawn before by other cameras. From z -1000, the
        // range of 1 to 2000 takes in both the shield at -990 and the canvas at 100.
        hub._camera = eye.AddComponent<Camera>(static camera =>
        {
            (camera.IsOrthographic, camera.OrthographicSize) = (true, 384);
            (camera.Near, camera.Far, camera.DrawsShadows) = (1, 2000, false);
            (camera.ClearMode, camera.Depth, camera.LayerMask) = (ClearMode.Depth, 15, 1 << GameLayers.Hub);
        });
        eye.AddComponent<CameraSetup>(static setup => setup.AddToTouchManager = true);

        // The shield is in front of all buttons of the game.
        var shield = ScreenParts.AddGroup(hub.Transform, "Shield", z: -990);
        shield.AddComponent<BoxCollider>(static box => box.Size = new Vector3(4000, 4000, 0));
        shield.AddComponent<TouchBlocker>(static blocker => blocker.Priority = TouchPriority.Critical);

        // The canvas lies behind the gate.
        var canvas = CanvasScreen.AddCanvas(ScreenParts.AddGroup(hub.Transform, "Depth", z: 100));
        canvas.GetComponent<TUICanvas>()!._renderCamera = hub._camera;
        hub._canvasGroup = canvas.GetComponent<CanvasGroup>();
        hub._eventSystem = hub.AddComponent<TUIEventSystem>(system => system._canvas = canvas.GetComponent<Canvas>());
        // The hub's camera draws only this layer, so anything left on another layer would be
        // missing from the picture. The call comes after the eye, the shield and the canvas are in
        // the tree.
        hub.SceneObject.SetLayerOfTree(GameLayers.Hub);
        if (IsUpright)
        {
            canvas.AddComponent<UprightFit>(fit => fit._camera = hub._camera);
        }

        return canvas;
    }

    /// <summary>
    /// The value top is the height of the panel's upper edge above the stage's centre. The backing
    /// starts 130 higher, is 32 wider on each side and ends 38 lower. With top 226 and height 520,
    /// the panel reaches down to -294 and the backing from 356 to -332. The backing is added first,
    /// so that it lies behind the panel.
    /// </summary>
    private static void AddPanel(
        TavroNetworkHubMoreTavro hub,
        RectTransform stage,
        float top,
        float width,
        float height
    )
    {
        // The backing connects the header to the panel. For apps without branding, header and backing are hidden.
        hub._blurbHeader = HangFrom(
            top + 130,
            stage.AddImage("Blurb", Paper.Plate(64), s_night.WithAlpha(0.16f)),
            width + 64,
            height + 168
        );
        var panel = HangFrom(top, stage.AddRect("Panel"), width, height);
        panel.AddSheet();
        hub._layoutContainer = panel.AddRect("Sections");
        hub._layoutContainer.AddComponent<UIContentContainer>(container =>
            (container._panelTransform, container._blurbTransform) = (panel, hub._blurbHeader.RectTransform)
        );
    }

    /// <param name="place">The header's centre and size.</param>
    private static void AddHeader(TavroNetworkHubMoreTavro hub, RectTransform stage, Rect place, float labelX)
    {
        var header = stage.AddPicture("Hub/Header").At(place.X, place.Y, place.Width, place.Height);
        hub._uiMoreTavroHeader = header.AddComponent<UIMoreTavroHeader>(component => component._headerImage = header);

        var backing = stage.AddFill("AdLabel", Color.Clear).At(labelX + 6, place.Y, 72, 44);
        // The dark plate lies 3 units inside the white one, which leaves a white border. The word
        // has 56 by 38 units, and shrinks from size 24 to no less than 12 to fit a long
        // translation.
        backing.RectTransform.AddPlate(Color.White, 14);
        backing.RectTransform.AddPlate(Color.FromHex("2B3E84"), 11, inset: 3);
        var word = backing
            .RectTransform.AddText("Word", "AD_WORD", Paper.Label with { MinSize = 12, MaxSize = 24 }, Color.White)
            .Inset(new Insets(8, 3));
        hub._uiLocalizedAdText = backing.AddComponent<UILocalizedAdText>(label =>
            (label._adText, label._adTextColorFill) = (word, backing)
        );
    }

    private void AddWaysOut(TavroNetworkHubMoreTavro hub, RectTransform content)
    {
        var ways = content.AddRect("WaysOut");
        var cross = IsUpright
            ? AddRoundButton(hub, ways, "Close", 104).At(-292, 430, 128, 128)
            : AddRoundButton(hub, ways, "Close", 104).At(95, 290, 128, 128, TextAnchor.MiddleLeft);
        // Depends on the child name that AddRoundButton gives the image; change both together.
        var picture = cross.Transform.Find("Picture")!.GetComponent<TUIImage>()!;
        // The hub gets the whole group as its close button, so hiding it also hides the play
        // button and its rings.
        hub._closeButton = ways.SceneObject;
        hub._closeButtonImageAlpha = ways.AddComponent<UIImageAlpha>(fade => fade._targetImage = picture);
        hub._eventSystem!.FirstByKeys = [cross];
        // Only a hub that shows nothing but icons goes without the play button. The upright one
        // always gets it, since it can show both kinds, and BackToGameButton switches itself off
        // if no poster or film is found.
        if (!isForOneApp && !IsUpright)
        {
            return;
        }

        var corner = IsUpright
            ? ways.AddRect("Corner").At(236, -370, 186, 186)
            : ways.AddRect("Corner").At(-137, -246, 186, 186, TextAnchor.MiddleRight);
        // The rings are added before the button, so they lie behind it. They start out
        // transparent, and BackToGameButton sets their size and colour in each frame.
        var rings = Enumerable
            .Range(0, 2)
            .Select(_ => corner.AddImage("Ring", CanvasParts.AtlasSprite("Effects", "HintRing"), Color.Clear))
            .ToList();
        AddRoundButton(hub, corner, "Play", 186).At(0, 0, 210, 210);
        // BackToGameButton looks up this group when it is activated, so the group has to be there
        // first.
        corner.AddComponent<CanvasGroup>();
        corner.AddComponent<BackToGameButton>(button =>
            (button._cross, button._rings, button._sections) = (picture, rings, hub._layoutContainer)
        );
    }

    /// <summary>
    /// The name serves both as the object's name and as the start of the sprite's name: "Close"
    /// loads "Close_Up". Whatever its name, the button closes the hub. The caller sets the size of
    /// the touch area, which may be larger than the picture.
    /// </summary>
    private static TUIButton AddRoundButton(
        TavroNetworkHubMoreTavro hub,
        RectTransform parent,
        string name,
        float diameter
    )
    {
        var area = parent.AddFill(name, Color.Clear).RectTransform;
        var sprite = CanvasParts.AtlasSprite("Buttons", name + "_Up");

        // The plate's lower edge makes the picture higher than it is wide.
        var size = sprite.Size * (diameter + 4) / sprite.Size.X;
        // Moves the picture down by half its extra height, so that the round part stays centred on
        // the area. A picture of 108 by 116 would move by -4, and its top would be 54 above the
        // centre, half its width.
        area.AddImage("Picture", sprite, Color.White).At(0, (size.X - size.Y) / 2, size.X, size.Y);
        return area.AsButton(hub.OnClosePressed);
    }

    /// <summary>
    /// Puts the pivot at the middle of the upper edge, so that top is where the part begins and a
    /// greater height only extends it downwards. The part needs a RectTransform, or the cast fails.
    /// </summary>
    private static T HangFrom<T>(float top, T part, float width, float height)
        where T : Component
    {
        ((RectTransform)part.Transform).Pivot = new Vector2(0.5f, 1);
        return part.At(0, top, width, height);
    }
}
