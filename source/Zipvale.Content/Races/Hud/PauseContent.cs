/*
 * Builds the pause button and the pause menu of a race. The button sits in one container that
 * starts at the left anchor, while the service also receives the right and middle anchors as other
 * places for it. The menu has two sets of buttons, one for a single player and one for two, under
 * a common container that starts hidden. Its controller sits above that container and gets
 * references to both sets and to a preview of the switched controls.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Content.Trains;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Content.Races.HudParts;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Races;

/// <summary>The pause button with its three places, and the pause menu.</summary>
internal static class PauseContent
{
    public static void AddPauseButton(Transform hud, GameUIService ui)
    {
        ui._singlePlayerPausePanelAnchor = AddGroup(hud, "PauseLeft", -588, 294, -15).HeldToSide();
        ui._singlePlayerPausePanelSwitchAnchor = AddGroup(hud, "PauseRight", 588, 294, -15).HeldToSide();
        ui._multiplayerPausePanelAnchor = AddGroup(hud, "PauseMiddle", 0, 294, -15);
        // The container is what hangs on an anchor; the sliding panel lies one level deeper, so
        // moving the container to another anchor leaves the panel's own offset alone.
        ui._pauseButtonPanelContainer = AddGroup(ui._singlePlayerPausePanelAnchor, "PauseContainer");
        ui._pauseButtonPanel = AddSlidingPanel(ui._pauseButtonPanelContainer, "PausePanel", 0, 0, new Vector2(0, 190));
        ui._pauseButton = AddRaceButton(ui._pauseButtonPanel.Transform, "Pause");
        // The panel can take the button along only after the line above has made it.
        ui._pauseButtonPanel.Carrying(ui._pauseButton);
    }

    public static PauseMenuController AddPauseMenu(Transform hud)
    {
        var root = AddGroup(hud, "PauseMenu", z: -50);
        // The container is hidden and not the root, because the controller is added to the root
        // and must not be switched off with the menu.
        var container = AddGroup(root, "Container").Hidden();
        // A depth of 5 puts the cover behind the buttons, which lie at the container's own depth.
        AddCover(container, "Dark", Color.FromHex("17234D").WithAlpha(0.66f), 5);

        var alone = AddSet(container, "SinglePlayer");
        var two = AddSet(container, "Multiplayer");
        // The preview is a child of the root, so it can show while the container is hidden. Its z
        // of -10 brings it in front of the menu.
        var preview = AddGroup(root, "SwitchPreview", z: -10).Hidden();
        var (previewPanel, previewDial) = ControlsContent.AddGoPanel(preview);
        Stack(previewDial.Center, "Go_Up");

        return root.AddComponent<PauseMenuController>(menu =>
        {
            menu._container = container.SceneObject;
            menu._singleplayerContainer = alone.SceneObject;
            menu._pauseResumeButtonSP = AddPlay(alone);
            menu._pauseRestartButtonSP = AddChoice(alone, "Again", -470);
            menu._pauseCharacterSelectButtonSP = AddChoice(alone, "OtherTrain", -206);
            // Switching sides is offered to a single player alone; the set for two has no such
            // button. The choices stand 264 apart, at -470, -206 and 58, which leaves the right
            // side to the play button at 478.
            menu._pauseSwitchControlsButtonSP = AddChoice(alone, "Lefty", 58);
            menu._multiplayerContainer = two.SceneObject;
            menu._pauseResumeButtonMP = AddPlay(two);
            menu._pauseRestartButtonMP = AddChoice(two, "Again", -470);
            menu._pauseCharacterSelectButtonMP = AddChoice(two, "OtherTrain", -206);
            (menu._switchPanelContainer, menu._switchControlsAnimationPanel) = (preview, previewPanel);
            menu._switchControlsAccelerationButton = previewDial.AddAccelerationButton();
        });
    }

    private static Transform AddSet(Transform container, string name) =>
        AddGroup(container, name).OnNarrowScreens(0.75f, 0, 0);

    private static UIButton AddPlay(Transform set)
    {
        var play = AddRaceButton(set, "Play", 478, -150);
        AddHalo(play.Transform, 290);
        // The offset is added to the button's place, so it comes in from 420 units further right,
        // while the choices come from 500 above.
        play.AddComponent<SlideInOnActivation>(static slide => slide._offset = new Vector3(420, 0, 0));
        return play;
    }

    private static UIButton AddChoice(Transform set, string name, float x)
    {
        var button = AddRaceButton(set, name, x, 10);
        button.AddComponent<SlideInOnActivation>(static slide => slide._offset = new Vector3(0, 500, 0));
        return button;
    }
}
