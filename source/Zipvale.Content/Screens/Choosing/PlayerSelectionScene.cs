/*
 * Builds the screen under one group and hands its parts to the view through fields. The ground,
 * light and buttons come first, then the rolling train and the checkmark's hint. Two carousels,
 * "Wide" and "Boxy", are both built on every screen and share that one train and hint, which must
 * therefore exist before AddCards runs.
 */
using Zipvale.Engine;
using Zipvale.Game;
using static Zipvale.Content.Screens.CarouselParts;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Screens;

/// <summary>Choosing a train: it rolls on its track on the left, beside a column of cards on the right.</summary>
[SceneName("PlayerSelection")]
internal sealed class PlayerSelectionScene : SceneRecipe
{
    protected override void Build()
    {
        var screen = AddGroup(null, "PlayerSelection");
        var view = screen.AddComponent<PlayerSelectionView>();
        AddMenuGround(screen).SceneObject.SetLayerOfTree(GameLayers.Default);
        view._ambientLightController = PreviewParts.AddStageLight(screen);
        view._backButton = AddBackArrow(screen);
        view._proceedButton = AddCheckmark(screen);

        var train = PreviewParts.AddRollingTrain(screen);
        var hint = AddCheckmarkHint(view._proceedButton);
        view._chrSelectScrollCtrl_iPhone = AddCards("Wide", cardScale: 0.54f, arrowsAside: -188);
        view._chrSelectScrollCtrl_iPad = AddCards("Boxy", cardScale: 0.5f, arrowsAside: -172);

        ZVLCharacterScrollController AddCards(string name, float cardScale, float arrowsAside)
        {
            // The column's x follows the screen's shape, not the carousel's name, so both
            // carousels stand in the same place.
            var carousel = AddTrainCarousel(screen, name, ScreenShapes.ByShape(262, 116), cardScale, arrowsAside);
            (carousel._chrPreview, carousel._checkmarkHint) = (train, hint);
            return carousel;
        }
    }
}
