using System.Numerics;
using Zipvale.Content.Cards;
using Zipvale.Content.Trains;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Screens;

/// <summary>The common parts of all carousels' rows: the group that scrolls, and the slots for cards on it.</summary>
internal abstract class CarouselRow : Template
{
    protected static readonly Vector2 TrainCardSize = new(600, 840);

    /// <param name="room">The space that the row takes up on its scroller.</param>
    protected static ZVLScrollRow AddRow(SceneObject root, Vector2 room, float cardScale)
    {
        var cards = AddGroup(root.Transform, "Cards");
        cards.AddComponent<BoxCollider>(box => box.Size = new Vector3(room, 0));
        var row = root.AddComponent<ZVLScrollRow>(row => row._itemScaleValue = cardScale);
        row._scrollDataItem = root.AddComponent<ZVLScrollDataItem>(item =>
            (item.ToBeDisplayed, item._zvlScrollRow) = (cards.SceneObject, row)
        );
        return row;
    }

    protected static ZVLScrollRowItemAnchor AddSlot(ZVLScrollRow row, float x = 0)
    {
        var slot = AddGroup(row.Cards, "Slot", x).AddComponent<ZVLScrollRowItemAnchor>();
        row._anchors.Add(slot);
        return slot;
    }

    /// <summary>Adds a button without a picture to a slot.</summary>
    protected static UIButton AddTouchArea(ZVLScrollRowItemAnchor slot, string name, Vector2 size, float z)
    {
        var area = AddGroup(slot.Transform, name, z: z);
        area.AddComponent<BoxCollider>(box => box.Size = new Vector3(size, 0));
        return area.AddComponent<UIButton>();
    }

    protected static CharacterCard TrainCard =>
        Resources.Require<CharacterCard>(GameConstants.CHARACTER_CARD_PREFAB_PATH);
}

[Resource(Path)]
internal sealed class TrainRow : CarouselRow
{
    public const string Path = "Prefabs/Carousels/TrainRow";
    public const float Pitch = 300;

    /// <summary>The scale of a card when its row appears at an end of the carousel.</summary>
    public const float CardScale = 0.27f;

    public override void Build(SceneObject root)
    {
        var row = AddRow(root, new Vector2(Pitch), CardScale);
        var slot = AddSlot(row);
        row._characterCard = TrainCard;

        // A tap reaches both buttons: the first acts if the card is in the middle, the second if it is not.
        slot._itemClickButton = AddTouchArea(slot, "Choose", TrainCardSize * CardScale, -9);
        slot._itemClickButton.SwallowsTouches = false;
        (row._tapToScroll, row._tapButton) = (true, AddTouchArea(slot, "Fetch", TrainCardSize * CardScale, -8));
    }
}

[Resource(Path)]
internal sealed class TrackRow : CarouselRow
{
    public const string Path = "Prefabs/Carousels/TrackRow";
    public const float Pitch = 490;

    /// <summary>The scale of a card when its row appears at an end of the carousel.</summary>
    public const float CardScale = 0.36f;

    public override void Build(SceneObject root)
    {
        var row = AddRow(root, new Vector2(Pitch), CardScale);
        var slot = AddSlot(row);
        row._trackCard = Resources.Require<TrackCard>(TrackCardTemplate.Path);
        slot._whiteGlow = AddSprite(slot.Transform, "TrackCards", "Glow", z: 4, scale: CardScale).SceneObject;
        (row._tapToScroll, row._tapButton) = (true, AddTouchArea(slot, "Fetch", new Vector2(700, 520) * CardScale, 1));
    }
}

[Resource(Path)]
internal sealed class CollectionRow : CarouselRow
{
    public const string Path = "Prefabs/Carousels/CollectionRow";
    public const int Columns = 4;

    private const float CardScale = 0.322f;

    public static float ColumnPitch => ScreenShapes.ByShape(238, 204);

    public override void Build(SceneObject root)
    {
        var row = AddRow(root, new Vector2(Columns * ColumnPitch, 284), CardScale);
        row._characterCard = TrainCard;
        for (var column = 0; column < Columns; column++)
        {
            var slot = AddSlot(row, (column - (Columns - 1) / 2f) * ColumnPitch);
            slot._updateHighlights = false;
            slot._itemClickButton = AddTouchArea(slot, "Look", TrainCardSize * CardScale, -9);
            slot._cardFlipStarsParticle = AddSparkles(slot.Transform);
        }

        // The main camera draws the collection, so that a card that is stamped down shakes it all.
        root.SetLayerOfTree(GameLayers.Default);
    }

    private static ParticleEmitter AddSparkles(Transform slot) =>
        Sparks.Add(
            slot,
            "Sparkles",
            new Vector3(0, 0, -12),
            static stars =>
            {
                stars.ShowEffect("SparkleGold", light: 0.3f);
                (stars.Rate, stars.MaxParticles, stars.Lifetime, stars.Speed) = (6, 10, (0.7f, 1.3f), 0);
                (stars.Shape, stars.BoxSize) = (EmitterShape.Box, new Vector3(TrainCardSize * CardScale, 0));
                (stars.MinSize, stars.MaxSize, stars.IsInWorld) = (new Vector3(22), new Vector3(52), false);
                (stars.Spin, stars.SizeOverLife) = ((-60, 60), new Curve((0, 0), (0.35f, 1), (1, 0)));
            }
        );
}
