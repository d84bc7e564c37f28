/*
 * Builds two scrolling rows of cards from plain lists of names. For each row, AddList makes a
 * ScrollData with one item per name and lets AddTrain or AddTrack draw the card; AddRow then puts
 * a scroller, a touch area and a Guide around that list, and AddArrows adds the two buttons that
 * step through it. The ID of an item is the name itself, which also leads to the card's picture
 * and to the sound of a tap. Guide reacts to selections and taps by moving the highlight and the
 * row.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Showcases;

/// <summary>
/// An endless row of trains, to be dragged, flicked and tapped, and below it a row of tracks. The tracks scroll one at
/// a time, and the selected one stops to the right of the screen's middle.
/// </summary>
[SceneName("Showcase/Carousel", About = "two rows of cards: flick the trains, turn the tracks, or tap any card")]
internal sealed class CarouselShowcase : SceneRecipe
{
    /// <summary>
    /// Used in turn and then again from the start: the seventh card of a list takes the first
    /// colour.
    /// </summary>
    private static readonly string[] s_colors = ["FF4B55", "2FE0CF", "A77BFF", "4F9DFF", "FF9A45", "7FDB5F"];

    protected override void Build()
    {
        new SceneObject(nameof(TouchManager), typeof(TouchManager));
        new SceneObject(nameof(CameraManager), typeof(CameraManager));
        var screen = ScreenParts.AddGroup(null, "Screen");
        ScreenParts.AddMenuGround(screen);

        var trains = AddList(screen, "Trains", GameConstants.TRAIN_IDS_TO_CHARACTER_NAME.Values, AddTrain);
        var trainRow = AddRow(
            screen,
            trains,
            new Vector2(0, 176),
            new Vector2(1500, 330),
            static row =>
            {
                (row._scrollBehaviourType, row._isLoopable) = (ScrollItemBehaviour.Momentum, true);
                (row._snapSpeed, row._decceleration, row._fixedPadding) = (700, 3600, 34);
            }
        );
        AddArrows(trainRow, 632);
        ScreenParts
            .AddButton<UIButton>(screen, "AgainRound", -570, -196, scale: 0.6f)
            .HeldToSide()
            .ButtonFiredResponse += trainRow.Scroll360Momentum;

        var tracks = AddList(
            screen,
            "Tracks",
            ["FunnelTunnel", "ChillyCastle", "DaringDocks", "RoaringFalls"],
            AddTrack
        );
        var trackRow = AddRow(
            screen,
            tracks,
            new Vector2(230, -178),
            new Vector2(900, 236),
            static row =>
            {
                (row._scrollBehaviourType, row._areLimitItemsCentered) = (ScrollItemBehaviour.Oneslide, true);
                (row._velocityThreshold, row._fixedPadding) = (500, 70);
            }
        );
        // A track card is 700 * 0.42 = 294 wide, so arrows at 190 from the middle stand just
        // outside its half width of 147.
        AddArrows(trackRow, 190);
    }

    private static ScrollData AddList(
        Transform screen,
        string name,
        IEnumerable<string> names,
        Action<Transform, string, Color> addCard
    )
    {
        var list = ScreenParts.AddGroup(screen, name);
        var number = 0;
        foreach (var item in names)
        {
            var holder = ScreenParts.AddGroup(list, item);
            var card = ScreenParts.AddGroup(holder, "Card");
            holder.AddComponent<ScrollDataItem>(data =>
            {
                (data._itemID, data.ToBeDisplayed) = (item, card.SceneObject);
                // This group must exist before addCard runs, because AddGlow finds it by its name.
                data._highlightItem = ScreenParts.AddGroup(card, "Glow", z: 5).SceneObject;
            });
            addCard(card, item, Color.FromHex(s_colors[number++ % s_colors.Length]));
        }

        return list.AddComponent<ScrollData>(static data => data.ShouldSortComponentList = false);
    }

    private static void AddTrain(Transform card, string name, Color color)
    {
        const float Scale = 0.36f;

        // Sizes and offsets are those of the full-size card times Scale: 600 by 840 becomes 216 by
        // about 302.
        card.SceneObject.AddComponent<BoxCollider>(static box => box.Size = new Vector3(600, 840, 0) * Scale);
        AddGlow(card, "Effects", "CardGlow", Scale);
        Add("Cards", "Sky", 4);
        var train = ScreenParts.AddPicture(card, "Characters/" + name, 524 * Scale, 450 * Scale, 3);
        // Added to the position and not assigned, so that the depth given to AddPicture stays.
        train.Transform.LocalPosition += new Vector3(0, 153 * Scale, 0);
        Add("Cards", "Stats", 2).Color = color;
        Add("Cards", "Frame", 1).Color = color;
        Add("Cards", "Ribbon", 0).Color = color;
        ScreenParts.AddSprite(card, "CardIcons", BoostIconOf(name), 0, -258 * Scale, 0, 2 * Scale);
        ScreenParts.AddWords(card, name.ToUpperInvariant(), 0, -82 * Scale, 62 * Scale);

        // A smaller z lies further in front: the sky at 4, the train at 3, then stats, frame and
        // ribbon down to 0.
        TavroSprite Add(string atlas, string frame, float z) =>
            ScreenParts.AddSprite(card, atlas, frame, 0, 0, z, Scale);
    }

    /// <summary>Returns the name of a boost's icon, such as "High_CardFlashFireIcon" for FLASH_FIRE.</summary>
    private static string BoostIconOf(string train)
    {
        // Searches the dictionary backwards, from name to ID. First throws if no train has the
        // name, so the names of the cards must come from this same dictionary.
        var id = GameConstants.TRAIN_IDS_TO_CHARACTER_NAME.First(pair => pair.Value == train).Key;
        // FLASH_FIRE splits into FLASH and FIRE, which become Flash and Fire. An empty word, as
        // between two underscores in a row, would fail at word[0].
        var words = $"{GameConstants.TRAIN_IDS_TO_BOOST_TYPE[id]}".Split('_');
        return $"High_Card{string.Concat(words.Select(static word => word[0] + word[1..].ToLowerInvariant()))}Icon";
    }

    private static void AddTrack(Transform card, string name, Color color)
    {
        const float Scale = 0.42f;

        card.SceneObject.AddComponent<BoxCollider>(static box => box.Size = new Vector3(700, 520, 0) * Scale);
        AddGlow(card, "TrackCards", "Glow", Scale);
        var view = ScreenParts.AddPicture(card, "TrackPreviews/" + name, 612 * Scale, 360 * Scale, 2);
        view.Transform.LocalPosition += new Vector3(0, 32 * Scale, 0);
        ScreenParts.AddSprite(card, "TrackCards", "Frame", 0, 0, 1, Scale).Color = color;
        // Each capital gets a space before it, so "FunnelTunnel" becomes " Funnel Tunnel", and
        // Trim then removes the leading space.
        var words = string.Concat(name.Select(static letter => char.IsUpper(letter) ? " " + letter : $"{letter}"));
        ScreenParts.AddWords(card, words.Trim().ToUpperInvariant(), 0, -186 * Scale, 60 * Scale);
    }

    /// <summary>
    /// The sprite hangs below the Glow group, so that it appears and vanishes with the object that
    /// the item uses as its highlight.
    /// </summary>
    private static void AddGlow(Transform card, string atlas, string frame, float scale) =>
        ScreenParts.AddSprite(card.Find("Glow")!, atlas, frame, scale: scale);

    /// <summary>A scroller whose selected card rests in the middle of an area.</summary>
    private static ScrollItemController AddRow(
        Transform screen,
        ScrollData list,
        Vector2 middle,
        Vector2 size,
        Action<ScrollItemController> author
    )
    {
        var holder = ScreenParts.AddGroup(screen, list.Name + "Row", middle.X, middle.Y);
        // The common settings come first and `author` runs last, so a row can override them.
        var row = holder.AddComponent<ScrollItemController>(row =>
        {
            (row.InitialScrollData, row._firstItemAtBegin, row._snapItems) = (list, false, true);
            // The clipping points lie half the width to either side of the holder: for a width of
            // 1500, at -750 and 750.
            row._beginClippingPoint = ScreenParts.AddGroup(holder, "Begin", -size.X / 2);
            row._endClippingPoint = ScreenParts.AddGroup(holder, "End", size.X / 2);
            row.SFXSelectionItems = [ScreenParts.Sound("Scroll_Snap")!];
            author(row);
        });

        // In front of the cards, so that a finger on a card can drag the row.
        var area = ScreenParts.AddGroup(holder, "Area", z: -20);
        area.AddComponent<BoxCollider>(box => box.Size = new Vector3(size, 0));
        area.AddComponent<ScrollTouchController>(area => area.ScrollItemController = row);
        holder.AddComponent<Guide>(guide => (guide.Row, guide.ScrollData, guide.SubjectsList) = (row, list, [row]));
        return row;
    }

    private static void AddArrows(ScrollItemController row, float distance)
    {
        Add("Left", -distance).ButtonFiredResponse += row.ScrollToPrevious;
        Add("Right", distance).ButtonFiredResponse += row.ScrollToNext;

        // The arrows lie at z -30, in front of the drag area at -20, and have a touch priority of
        // their own, so that a press is meant for them and not for the row.
        UIButton Add(string name, float x) =>
            ScreenParts.AddButton<UIButton>(
                row.Transform,
                name,
                x,
                0,
                static button => button._touchPriority = TouchPriority.Interface1,
                z: -30,
                scale: 0.8f
            );
    }

    /// <summary>
    /// Highlights the card in the middle, and moves a tapped card there. A tap on the train in the middle lets it
    /// whistle.
    /// </summary>
    private sealed class Guide : ItemManager
    {
        internal ScrollItemController Row = null!;

        protected override void Start()
        {
            base.Start();
            // Highlights the card that is selected from the beginning, without waiting for a
            // scroll to select one.
            OnScrollSelectItem(Row.GetSelectedComponent());
        }

        protected override void OnScrollSelectItem(ScrollDataItem? dataItem) =>
            ScrollData!.HighlightItem(dataItem.OrNull()?.ItemID);

        protected override void OnItemTouchTap(ItemContainer itemContainer)
        {
            // A tap on the middle card plays its sound and then still runs the ScrollTo below.
            if (itemContainer.ScrollDataItem == Row.GetSelectedComponent())
            {
                AudioManager.Instance.PlaySFX(ScreenParts.Sound("Whistle_" + itemContainer.ItemID));
            }

            // In a looping row a card can be reached from both sides, and scrollToClosest asks for
            // the shorter way.
            Row.ScrollTo(Row.ScrollVelocity, itemContainer.ItemID, scrollToClosest: true, ignoreCurrentIndex: false);
        }
    }
}
