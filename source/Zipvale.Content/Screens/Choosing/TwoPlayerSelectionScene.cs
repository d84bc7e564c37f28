/*
 * Builds a ground in two colours, then one set of controls for each player, then the two trains.
 * AddPlayer makes both sets from the same code, and its side of -1 or 1 mirrors the positions.
 * Each set has its own confirm and take-back buttons, a hint and two carousels, so the players
 * share no controls. The trains go to the view, not to the carousels.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;
using static Zipvale.Content.Screens.CarouselParts;
using static Zipvale.Content.Screens.ScreenParts;
using static Zipvale.Content.Screens.ScreenShapes;

namespace Zipvale.Content.Screens;

/// <summary>Two players choosing: a red half and a violet one, each the other's mirror image.</summary>
[SceneName("TwoPlayerSelection")]
internal sealed class TwoPlayerSelectionScene : SceneRecipe
{
    protected override void Build()
    {
        var screen = AddGroup(null, "TwoPlayerSelection");
        var view = screen.AddComponent<TwoPlayerSelectionView>();
        AddGround(screen);
        view._ambientLightController = PreviewParts.AddStageLight(screen);
        view._backButton = AddBackArrow(screen);

        (view._p1ScrollButtonsContainer, view._p1SelectScrollCtrl_iPhone, view._p1SelectScrollCtrl_iPad) = AddPlayer(
            screen,
            "Red",
            -1
        );
        (view._p2ScrollButtonsContainer, view._p2SelectScrollCtrl_iPhone, view._p2SelectScrollCtrl_iPad) = AddPlayer(
            screen,
            "Violet",
            1
        );

        // Both trains turn in the same direction. The left one first turns to face the children, and the right one
        // faces them from the start.
        var (touchArea, fieldOfView) = (new Vector2(ByShape(440, 380), 360), ByShape(21, 27));
        // An offset of 0.25 puts each train in the middle of its half: on a 4:3 screen, 0.25 * 768
        // * 4 / 3 = 256 units from the centre.
        view._p1Preview = PreviewParts.AddTurningTrain(screen, -0.25f, touchArea, fieldOfView, heading: 82);
        view._p2Preview = PreviewParts.AddTurningTrain(screen, 0.25f, touchArea, fieldOfView, heading: 25);
    }

    private static void AddGround(Transform screen)
    {
        var ground = AddMenuGround(screen, "MenuViolet");
        // The red picture lies at 499, just in front of the violet one at 500. Moved left by half
        // its width of 910, it ends at the middle of the screen.
        var red = AddPicture(ground, "Backgrounds/MenuRed", 910, 768, 499);
        red.Transform.LocalPosition += new Vector3(-455, 0, 0);
        red.GetComponent<MeshRenderer>()!.SharedMaterial!.MainTextureScale = new Vector2(0.5f, 1);
        // Set after the red picture is added, so that the layer reaches both pictures.
        ground.SceneObject.SetLayerOfTree(GameLayers.Default);
        AddSprite(screen, "Panels", "Divider", z: 200);
    }

    /// <param name="side">-1 for the left half, 1 for the right one.</param>
    private static (Transform, ZVLCharacterScrollController Wide, ZVLCharacterScrollController Boxy) AddPlayer(
        Transform screen,
        string colour,
        int side
    )
    {
        var controls = AddGroup(screen, colour);
        var confirm = AddButton<EliteUIButton>(controls, "Confirm", side * 562, -246, scale: 0.84f).HeldToSide();
        var takeBack = AddButton(controls, "TakeBack", side * 574, -246).HeldToSide();
        // The take-back button starts hidden, because it lies in nearly the same place as the
        // confirm button.
        takeBack.SceneObject.SetActive(false);
        var hint = AddCheckmarkHint(confirm);
        return (controls, AddCards("Wide", 0.54f, 194), AddCards("Boxy", 0.45f, 144));

        ZVLCharacterScrollController AddCards(string name, float cardScale, float arrowsAside)
        {
            var x = side * ByShape(316, 206);
            // The arrows' offset has the opposite sign to the column's x, so they lie on the side
            // towards the middle: for the left player x is negative and the offset is 194 or 144.
            var carousel = AddTrainCarousel(controls, name, x, cardScale, -side * arrowsAside, colour);
            (carousel._isPlayerOne, carousel._checkmarkHint) = (side < 0, hint);
            (carousel._proceedButton, carousel._cancelButton) = (confirm, takeBack);
            return carousel;
        }
    }
}
