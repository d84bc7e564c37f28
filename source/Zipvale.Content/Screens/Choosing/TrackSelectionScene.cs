/*
 * Builds the track screen under one group and hands its parts to the view. The carousel needs the
 * checkmark's hint, so the checkmark button comes before it. The loop over the buttons needs the
 * carousel's arrows, so it comes after.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Screens;

/// <summary>Choosing a track: one large card, its neighbours beside it.</summary>
[SceneName(GameConstants.TRACK_SELECTION_NAME)]
internal sealed class TrackSelectionScene : SceneRecipe
{
    protected override void Build()
    {
        var screen = AddGroup(null, GameConstants.TRACK_SELECTION_NAME);
        var view = screen.AddComponent<TrackSelectionView>();
        AddMenuGround(screen).SceneObject.SetLayerOfTree(GameLayers.Default);
        view._backButton = AddBackArrow(screen);
        view._proceedButton = AddCheckmark(screen);

        var tracks = CarouselParts.AddTrackCarousel(screen, ScreenShapes.ByShape(34, 44));
        tracks._checkmarkHint = CarouselParts.AddCheckmarkHint(view._proceedButton);
        view._trackSelectScrollCtrl = tracks;

        // Draws the buttons later, so that the lit card passes behind them.
        foreach (
            var button in (ReadOnlySpan<UIButton>)
                [tracks._leftArrowButton!, tracks._rightArrowButton!, view._proceedButton, view._backButton]
        )
        {
            // The shader goes in first, because the queue is then raised on the material of the
            // renderer that WithShader leads to.
            var renderer = button.Sprite!.WithShader(GameConstants.ShaderRelated.ZVL_SPRITE_SHADER_PATH).MeshRenderer!;
            renderer.SharedMaterial!.Queue += TrackCard.RENDER_QUEUE_BOOST;
            view._nonCardsRenderers.Add(renderer);
        }

        // At 768 units of screen height, a width of 2048 covers screens up to about 2.67 times as
        // wide as high.
        var blocker = AddGroup(screen, "Blocker", z: -1);
        blocker.AddComponent<BoxCollider>(static box => box.Size = new Vector3(2048, 1024, 0));
        view._touchBlocker = blocker.AddComponent<TouchBlocker>();
    }
}
