using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Screens;

/// <summary>
/// The collection. Its layers from back to front: the cards, the title, the back arrow, the overlay with one train, and
/// the panel on which cogs are moved. All of them lie behind z 0, and popups in front of it.
/// </summary>
[SceneName(GameConstants.CARD_COLLECTION_NAME)]
internal sealed class CardCollectionScene : SceneRecipe
{
    protected override void Build()
    {
        var screen = AddGroup(null, GameConstants.CARD_COLLECTION_NAME);
        var view = screen.AddComponent<CardCollectionView>();

        // The main camera draws the table, and shakes when a card is stamped down. The table lies this far back because
        // a card comes 200 nearer while it turns over.
        var table = AddGroup(screen, "Table", z: 200);
        AddGround(table);
        view._cardCollectionCtrl = CarouselParts.AddCardGrid(table, "Grid", CollectionRow.Columns);
        view._cardCollectionCtrl._uiSlider = AddSlider(table);
        var title = AddTitle(table);
        table.SceneObject.SetLayerOfTree(GameLayers.Default);

        view._backButton = AddBackArrow(AddGroup(screen, "Controls", z: 80));
        view._trainPreviewOverlay = AddOverlay(screen, view._backButton, title);
        PreviewParts.AddStageLight(screen);
    }

    /// <summary>Adds a background larger than the screen, so that no edge shows when the camera shakes.</summary>
    private static void AddGround(Transform table) => AddMenuGround(table).LocalScale = new Vector3(1.14f, 1.14f, 1);

    private static CardCollectionUISlider AddSlider(Transform table)
    {
        var holder = AddGroup(table, "Slider", ScreenShapes.ByShape(576, 456), -70);
        AddSprite(holder, "Panels", "SliderTrack", z: 1);
        holder.AddComponent<BoxCollider>(static box => box.Size = new Vector3(110, 540, 0));
        return holder.AddComponent<CardCollectionUISlider>(slider =>
        {
            slider.Slider = AddSprite(
                holder,
                "Panels",
                "SliderKnob_Up",
                scale: ScreenShapes.ByShape(1, 0.85f)
            ).Transform;
            (slider.MinBound, slider.MaxBound) = (AddGroup(holder, "Bottom", y: -200), AddGroup(holder, "Top", y: 200));
            (slider.IsHorizontal, slider.InitialRatio, slider.TouchPriority) = (false, 1, TouchPriority.Lowest);
        });
    }

    private static BoundedText AddTitle(Transform table)
    {
        var words = AddWords(AddGroup(table, "Title", z: 10), "", 0, 319, 56);
        AddSprite(words.Transform, "Panels", "TitlePlate", 0, -7, 0.5f);
        words.AddComponent<BoxCollider>(static box => box.Size = new Vector3(360, 80, 0));
        return words.AddComponent<BoundedText>(static text => text.IgnoreTextColor = true);
    }

    private static ZVLTrainPreviewOverlay AddOverlay(Transform screen, UIButton back, BoundedText title)
    {
        var holder = AddGroup(screen, "Overlay", z: 60);

        // The background's picture lies 500 behind the position of its group.
        var ground = AddMenuGround(holder);
        ground.LocalPosition = new Vector3(0, 0, -470);
        ground.SceneObject.SetLayerOfTree(GameLayers.Default);

        var train = PreviewParts.AddTurningTrain(holder, 0, new Vector2(820, 420), fieldOfView: 23, heading: 65);
        return holder.AddComponent<ZVLTrainPreviewOverlay>(overlay =>
        {
            (overlay._backButton, overlay._title) = (back, title);
            (overlay._chrPreview, overlay._trainPreviewCamera) = (train, train._camera.Transform);
            overlay._closeButton = AddButton(holder, "Close", -588, 290).HeldToSide();
            overlay._whistleButton = AddButton(holder, "Whistle", -150, -282);
            overlay._editStatsButton = AddButton(holder, "MoveCogs", 150, -282);
        });
    }
}
