using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Content.Trains;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Content.Races.HudParts;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Races;

/// <summary>
/// One player's go, jump and boost buttons. They are laid out from the right edge of the screen, and mirrored as a
/// whole for the left one.
/// </summary>
internal static class ControlsContent
{
    private const float DrumRadius = 176;

    private static readonly Vector2 s_go = new(520 - Edge, -212);
    private static readonly Vector2 s_boost = new(548 - Edge, 62);

    /// <summary>The go button shrinks towards this point for two players.</summary>
    private static readonly Vector2 s_corner = new(630 - Edge, -332);

    /// <param name="side">-1 left, 1 right.</param>
    public static PlayerControls Add(Transform hud, int side)
    {
        var name = side < 0 ? "Left" : "Right";
        var root = AddGroup(AddGroup(hud, name + "Edge", side * Edge, 0, -10).HeldToSide(), name + "Controls");
        root.LocalScale = new Vector3(side, 1, 1);
        var hint = HintParts.AddTapHint(root, 400, s_corner.X, s_corner.Y, -4);
        foreach (var ring in hint.Transform)
        {
            ring.LocalPosition = new Vector3(s_go - s_corner, 0);
        }

        var (goPanel, dial) = AddGoPanel(root);
        var go = AddDrumButton(dial.Center, "Go");

        var jumpPanel = AddPanel(root, "JumpPanel", s_go);
        // Otherwise a child that drums on the go button would press the jump button before seeing it.
        jumpPanel._enableButtonsWhileMovingIn = false;
        var jump = AddDrumButton(AddUpright(jumpPanel), "Jump");

        var boostPanel = AddPanel(root, "BoostPanel", s_boost);
        var boostDial = new BoostDial(AddUpright(boostPanel));
        var boost = AddGroup(boostDial.Root, "Boost", z: -1);
        AddRoundArea(boost, 118);
        var boostButton = boost.AddComponent<RaceButton>();

        var (goKey, boostKey) = side < 0 ? (Key.A, Key.W) : (Key.L, Key.I);
        Key[] goKeys = [Key.A, Key.L, Key.Space];
        AddKeys(goPanel, go, goKey, goKeys, AddKeyCap(dial.Root, goKey, side * 118, -112, 1.25f));
        AddKeys(jumpPanel, jump, goKey, goKeys, AddKeyCap(jump.Transform, goKey, side * 100, -90, 1));
        AddKeys(
            boostPanel,
            boostButton,
            boostKey,
            [Key.W, Key.I, Key.Up],
            AddKeyCap(boostDial.Root, boostKey, side * 84, -84, 1)
        );

        return root.AddComponent<PlayerControls>(controls =>
        {
            (controls._tapButton, controls._boostButton, controls._eventButton) = (go, boostButton, jump);
            (controls._tapButtonPanel, controls._boostButtonPanel) = (goPanel, boostPanel);
            controls._eventButtonPanel = jumpPanel;
            (controls._boostIconSprite, controls._tapPulseHint) = (boostDial.Icon, hint);
            controls._boostSequenceManager = boostDial.AddSequence(boostPanel);
            controls._goButton = dial.AddAccelerationButton();
        });
    }

    /// <summary>Adds the sliding dial of the go button to a parent that has the position of the controls.</summary>
    public static (EliteUIPanel Panel, GoDial Dial) AddGoPanel(Transform root)
    {
        var panel = AddPanel(root, "GoPanel", s_corner);
        return (panel, new GoDial(AddUpright(panel, s_go - s_corner)));
    }

    private static EliteUIPanel AddPanel(Transform root, string name, Vector2 place)
    {
        var panel = AddSlidingPanel(root, name, place.X, place.Y, hidden: new Vector2(400, 0));
        // Children do not wait for a button to stand still.
        panel._enableButtonsWhileMovingIn = true;
        return panel;
    }

    private static Transform AddUpright(EliteUIPanel panel, Vector2 place = default) =>
        AddGroup(panel.Transform, "Upright", place.X, place.Y).AddComponent<Unmirrored>().Transform;

    /// <summary>Adds a button with a large, round touch area, which children hit without looking.</summary>
    private static RaceButton AddDrumButton(Transform parent, string name)
    {
        var button = AddRaceButton(parent, name, atlas: "Race");
        EngineObject.DestroyNow(button.GetComponent<BoxCollider>());
        AddRoundArea(button.Transform, DrumRadius);
        button.ButtonFireSFX = null;
        return button;
    }

    /// <summary>Adds a spherical touch area behind a button: in front, it would catch the touches of menus.</summary>
    private static void AddRoundArea(Transform button, float radius) =>
        button.AddComponent<SphereCollider>(area =>
            (area.Radius, area.Center) = (radius, new Vector3(0, 0, DrumRadius))
        );

    private static void AddKeys(EliteUIPanel panel, UIButton button, Key sideKey, Key[] aloneKeys, SceneObject cap) =>
        panel
            .Carrying(button)
            .AddComponent<ButtonKeys>(keys =>
            {
                (keys._button, keys._panel, keys._cap) = (button, panel, cap);
                (keys._sideKey, keys._singlePlayerKeys) = (sideKey, aloneKeys);
            });

    private static SceneObject AddKeyCap(Transform parent, Key key, float x, float y, float scale)
    {
        var cap = AddSprite(parent, "Race", "KeyCap", x, y, -5, scale);
        AddGroup(cap.Transform, "Letter", 0, 2, -0.1f)
            .AddComponent<TextMesh>(text =>
            {
                (text.Text, text.CharacterSize, text.Anchor) = (Input.LabelOf(key), 44, TextAnchor.MiddleCenter);
                text.Color = Color.FromHex("17234D");
            });
        return cap.Hidden().SceneObject;
    }
}
