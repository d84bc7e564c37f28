using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Content.Screens.ScreenParts;
using static Zipvale.Game.ZVLBaseScrollController;

namespace Zipvale.Content.Screens;

/// <summary>
/// The carousels of the selection screens and of the collection. All of them lie behind z 0, and popups in front of it.
/// Their parts have the same touch priority, so the nearest one gets a touch.
/// </summary>
internal static class CarouselParts
{
    /// <summary>
    /// The depth of a carousel. The two depths below are relative to it, and in front of all its rows.
    /// </summary>
    private const float Depth = 120;
    private const float AreaDepth = -105;
    private const float ArrowDepth = -110;

    /// <summary>Adds a column of train cards, with arrows near its upper and lower end.</summary>
    /// <param name="cardScale">The scale of the card in the middle; its neighbours are two thirds as large.</param>
    /// <param name="colour">"Red" or "Violet" for a player's arrows; empty for blue ones.</param>
    public static ZVLCharacterScrollController AddTrainCarousel(
        Transform parent,
        string name,
        float x,
        float cardScale,
        float arrowsAside,
        string colour = ""
    )
    {
        // Rows appear one and a half rows from the middle, and grow as they move towards it.
        const float Reach = 1.5f * TrainRow.Pitch;

        var carousel = Add<ZVLCharacterScrollController>(parent, name, x, 0, TrainRow.Path, new Vector2(440, 768));
        carousel._scrollerType = eScrollerTypes.CHARACTER_SELECT;
        (carousel._isGenieEffect, carousel._scrollUpSize) = (true, cardScale / TrainRow.CardScale);
        carousel._onScrollSnapAudio = Sound("Scroll_Snap");
        carousel._upArrowButton = AddArrow(carousel, "Above" + colour, arrowsAside, 272, 0.93f);
        carousel._downArrowButton = AddArrow(carousel, "Below" + colour, arrowsAside, -272, 0.93f);

        var scroller = carousel._scrollItemController;
        SetEnds(scroller, new Vector2(0, Reach), new Vector2(0, -Reach));
        MakeEndless(scroller);
        (scroller._scrollVelocity, scroller._snapSpeed, scroller._decceleration) = (900, 900, 3600);
        return carousel;
    }

    public static ZVLTrackScrollController AddTrackCarousel(Transform parent, float y)
    {
        const float Reach = 1.5f * TrackRow.Pitch;

        var carousel = Add<ZVLTrackScrollController>(parent, "Tracks", 0, y, TrackRow.Path, new Vector2(1820, 560));
        carousel._scrollerType = eScrollerTypes.TRACK_COLLECTION;
        (carousel._isGenieEffect, carousel._scrollUpSize) = (true, ScreenShapes.ByShape(1, 0.88f) / TrackRow.CardScale);
        var aside = ScreenShapes.ByShape(470, 410);
        carousel._leftArrowButton = AddArrow(carousel, "Left", -aside, 0, 1);
        carousel._rightArrowButton = AddArrow(carousel, "Right", aside, 0, 1);

        var scroller = carousel._scrollItemController;
        SetEnds(scroller, new Vector2(-Reach, 0), new Vector2(Reach, 0));
        MakeEndless(scroller);
        (scroller._scrollVelocity, scroller._velocityThreshold, scroller._scrollThreshold) = (1500, 400, 0.1f);
        return carousel;
    }

    /// <summary>All cards in rows, from below the title to the foot of the screen.</summary>
    public static ZVLCardScrollController AddCardGrid(Transform parent, string name, int columns)
    {
        var area = new Vector2(columns * CollectionRow.ColumnPitch + 60, 768);
        var grid = Add<ZVLCardScrollController>(parent, name, 0, 0, CollectionRow.Path, area);
        (grid._scrollerType, grid._itemsPerRow) = (eScrollerTypes.CARD_COLLECTION, columns);
        grid._scrollRowCollider = grid._scrollRowTemplate!._scrollDataItem.ToBeDisplayed!.GetComponent<BoxCollider>();

        var scroller = grid._scrollItemController;
        SetEnds(scroller, new Vector2(0, 254), new Vector2(0, -364));
        scroller._scrollVelocity = 600;
        return grid;
    }

    /// <summary>Adds a hint to a checkmark: rings that pulse around it after a while without a touch.</summary>
    public static ZVLMenuCheckmarkHint AddCheckmarkHint(UIButton checkmark) =>
        checkmark.Transform.Parent!.AddComponent<ZVLMenuCheckmarkHint>(hint =>
            hint._checkmarkHint = HintParts.AddTapHint(checkmark.Transform, 290, z: -0.2f)
        );

    private static T Add<T>(Transform parent, string name, float x, float y, string row, Vector2 touchArea)
        where T : ZVLBaseScrollController, new()
    {
        var holder = AddGroup(parent, name, x, y, Depth);
        var rows = AddGroup(holder, "Rows")
            .AddComponent<ScrollData>(static data => data.ShouldSortComponentList = false);
        var scroller = AddGroup(holder, "Scroller")
            .AddComponent<ZVLScrollItemController>(scroller =>
            {
                (scroller.InitialScrollData, scroller._fixedPadding) = (rows, 0);
                (scroller._detectButtonsInItemContainer, scroller._touchPriority) = (true, TouchPriority.Lowest);

                // Small fingers do not swipe straight.
                scroller.MaxScrollableAngleInDegrees = 75;
            });

        var area = AddGroup(holder, "Area", z: AreaDepth);
        area.AddComponent<BoxCollider>(box => box.Size = new Vector3(touchArea, 0));
        return holder.AddComponent<T>(carousel =>
        {
            (carousel._scrollItemController, carousel._scrollData) = (scroller, rows);
            carousel._scrollRowTemplate = Resources.Require<ZVLScrollRow>(row);
            (carousel._topItemDepth, carousel._middleItemDepth, carousel._bottomItemDepth) = (30, 60, 90);
            carousel._scrollTouchController = area.AddComponent<ScrollTouchController>(touch =>
            {
                (touch.ScrollItemController, touch.DraggingOutsideCancels) = (scroller, false);

                // 3 % of the screen's width: a small child's finger is not still while it taps a card.
                touch.DragDeltaTolerance = new Vector2(42);
            });
        });
    }

    private static void SetEnds(ScrollItemController scroller, Vector2 begin, Vector2 end)
    {
        scroller._isVertical = begin.X == end.X;
        scroller._beginClippingPoint = AddGroup(scroller.Transform, "Begin", begin.X, begin.Y);
        scroller._endClippingPoint = AddGroup(scroller.Transform, "End", end.X, end.Y);
    }

    /// <summary>Repeats the rows endlessly, five at a time, and lets one always come to rest in the middle.</summary>
    private static void MakeEndless(ScrollItemController scroller) =>
        (scroller._isLoopable, scroller._snapItems, scroller._firstItemAtBegin, scroller.NbItemContainer) = (
            true,
            true,
            false,
            5
        );

    private static UIButton AddArrow(Component carousel, string name, float x, float y, float scale) =>
        AddButton<UIButton>(carousel.Transform, name, x, y, z: ArrowDepth, scale: scale);
}
