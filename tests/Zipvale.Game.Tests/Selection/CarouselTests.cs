/*
 * Tests the carousels and grids of cards: scrolling, choosing, removing rows, copying and scaling.
 * The tests call CameraManager.Init, build the parts under an object named Screen, initialize them
 * and let frames pass until the rows have settled. After that they drive the scroll controller or
 * the slider and look at the chosen item or at the places of the rows. Some reach into _scrollData
 * to take rows away, which also requires the destruction of their objects.
 */
using System.Numerics;
using Zipvale.Content.Races;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game.Tests.Selection;

public sealed class CarouselTests : GameTest
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void AnyNumberOfTrainsCanBeChosen(int count)
    {
        CameraManager.Init();
        var trains = Services.GameStatusService.TrainCollection.Trains.Select(static train => train.TrainID).ToList();
        var screen = new SceneObject("Screen").Transform;
        var cards = CarouselParts.AddTrainCarousel(screen, "Cards", 0, 0.8f, 200);
        // Initialize receives the trains to leave out. With a count of 2 the first two stay and
        // the rest is excluded.
        cards.Initialize([.. trains.Skip(count)]);
        Frames(40);
        var chosen = new List<eTrainIDs?>();
        for (var i = 0; i < count; i++)
        {
            // The choice is read before scrolling on, so the list begins with the card that is
            // selected at the start.
            chosen.Add(cards.TrainCard?.TrainID);
            cards.ScrollItemController.ScrollToNext();
            Frames(60, 0.05f);
        }

        Assert.Equal(trains.Take(count).Select(static train => (eTrainIDs?)train), chosen);
    }

    [Fact]
    public void ASliderMovesThroughAllRowsOfALongGrid()
    {
        CameraManager.Init();
        var grid = CarouselParts.AddCardGrid(new SceneObject("Screen").Transform, "Grid", columns: 1);
        grid.Initialize();
        Frames(20);
        var slider = (ZVLScrollSliderBehaviour)grid.ScrollItemController.CurrentScrollBehaviour!;
        var (last, places) = (grid.RowCount - 1, new List<float>());
        // Makes sure that the grid is long enough for the slider to have something to move.
        Assert.InRange(last, 11, 40);
        // The stops run to the end and back. Halving the last index rounds down: with a last row
        // of 11, ratio 0.5 should still show row 5.
        foreach (var (ratio, row) in new[] { (0, 0), (0.5f, last / 2), (1, last), (0.5f, last / 2), (0, 0) })
        {
            slider.MoveBySlider(ratio);
            Frame();
            Assert.True(grid.GetRow(row).Cards.SceneObject.IsActive);
            places.Add(grid.GetRow(row).Cards.Position.Y);
        }

        // A row that was brought up has to stand within the visible height, not merely be active.
        Assert.All(places, static place => Assert.InRange(place, -364, 254));
        // The stops are symmetric, so the reversed list is equal only if a place depends on the
        // ratio and not on the direction of travel.
        Assert.Equal(places, Enumerable.Reverse(places));
    }

    [Fact]
    public void ASliderMovesWhatIsLeftAfterRowsWereRemoved()
    {
        CameraManager.Init();
        var grid = CarouselParts.AddCardGrid(new SceneObject("Screen").Transform, "Grid", columns: 1);
        grid.Initialize();
        Frames(20);
        var slider = (ZVLScrollSliderBehaviour)grid.ScrollItemController.CurrentScrollBehaviour!;
        // The variable is both the index of the row to remove and the number of rows left
        // afterwards. At 3, row 3 goes and row 2 is the new last one. The loop ends with a single
        // row.
        for (var count = grid.RowCount - 1; count > 0; count--)
        {
            EngineObject.Destroy(grid._scrollData.ComponentList[count].SceneObject);
            grid._scrollData.ComponentList.RemoveAt(count);
            Frame();
            slider.MoveBySlider(1);
            Assert.True(grid.GetRow(count - 1).Cards.SceneObject.IsActive);
            Assert.InRange(grid.GetRow(count - 1).Cards.Position.Y, -364, 254);
        }
    }

    [Fact]
    public void RowsThatAreLeftCanStillBeSelectedAndFetched()
    {
        CameraManager.Init();
        var cards = CarouselParts.AddTrainCarousel(new SceneObject("Screen").Transform, "Cards", 0, 0.8f, 200);
        cards.Initialize([]);
        Frames(40);
        cards.GetRow(cards.RowCount - 1).ScrollToCurrentRow();
        Frames(20);
        Remove(cards.RowCount - 1);
        // The selected row was the last one and is gone, so the choice falls back to the first
        // row.
        Assert.Equal(cards.GetRow(0).FirstAnchor.DataItem, cards.TrainCard);

        // Taking out row 1 moves the later rows down by one, so row 3 below is the one that was
        // row 4.
        Remove(1);
        cards.GetRow(3).ScrollToCurrentRow();
        Frames(20);
        Assert.Equal(cards.GetRow(3).FirstAnchor.DataItem, cards.TrainCard);

        void Remove(int index)
        {
            EngineObject.Destroy(cards._scrollData.ComponentList[index].SceneObject);
            cards._scrollData.ComponentList.RemoveAt(index);
            // The controller is reset only after the list has changed, so that it starts from the
            // rows that are left.
            cards.ScrollItemController.ResetScrollController();
            Frame();
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AHandlerOfAChoiceCanTakeItBackOrCloseTheScreen(bool isClosing)
    {
        CameraManager.Init();
        var screen = new SceneObject("Screen").Transform;
        var cards = CarouselParts.AddTrainCarousel(screen, "Cards", 0, 0.8f, 200);
        cards.Initialize([]);
        Frames(40);
        // The handler runs inside OnProceedButtonFired. That method must cope with a choice that
        // is already withdrawn, or with its own carousel destroyed, when control returns to it.
        cards.OnConfirmAction += () =>
        {
            if (isClosing)
            {
                EngineObject.DestroyNow(screen.SceneObject);
            }
            else if (cards.IsPlayerConfirmed)
            {
                cards.OnCancelButtonFired();
            }
        };

        cards.OnProceedButtonFired();

        Assert.Equal(isClosing, cards.IsDestroyed);
        Assert.True(isClosing || cards is { IsPlayerConfirmed: false, SceneObject.IsActive: true });
    }

    [Fact]
    public void TheCopyOfACarouselShowsItsOwnCards()
    {
        CameraManager.Init();
        var screen = new SceneObject("Screen").Transform;
        var tracks = CarouselParts.AddTrackCarousel(screen, 0);
        tracks.Initialize();
        Frames(20);

        var copy = SceneObject.Copy(tracks, screen);
        // The original goes before the copy is initialized, so a card that the two still shared
        // would be missing.
        EngineObject.DestroyNow(tracks.SceneObject);
        var castle = new ZVLTrackDataItem(eTrackTypes.CHILLY_CASTLE, eTrackPreviewBorderColors.RED, "Castle", false);
        copy.Initialize(copy, [castle], showFaceUp: true);
        Frames(20);

        Assert.Equal((1, castle), (copy.RowCount, copy.Track));
        // Inactive cards are counted as well, so a hidden card left over from the original would
        // be found.
        Assert.Single(copy.SceneObject.GetComponentsInChildren<TrackCard>(includeInactive: true));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.7f)]
    public void CardsAndNeedlesHaveTheSamePlacesBelowAParentOfAnyScale(float scale)
    {
        CameraManager.Init();
        // The places at full size are the reference. Positions and scales are local, so the scale
        // of the parent must not show in them.
        Assert.Equal(PlacesIn(1), PlacesIn(scale));
    }

    /// <summary>Returns the places of all visible parts. At scale 0, the screen grows to its full size.</summary>
    private static List<string> PlacesIn(float scale)
    {
        var screen = new SceneObject("Screen").Transform;
        (screen.LocalPosition, screen.LocalScale) = (
            new Vector3(30, 20, 0),
            new Vector3(scale, scale, MathF.Ceiling(scale))
        );
        var trains = CarouselParts.AddTrainCarousel(screen, "Trains", 0, 0.8f, 200);
        var grid = CarouselParts.AddCardGrid(screen, "Grid", CollectionRow.Columns);
        trains.Initialize([]);
        grid.Initialize();
        var go = new GoDial(screen).AddAccelerationButton();
        go.Init(2);
        Frame();
        // The parts have been built and had a frame at size zero. Only now does the screen grow,
        // so a measure taken earlier in world units would be wrong.
        if (scale == 0)
        {
            screen.LocalScale = Vector3.One;
        }

        Frames(20);
        ((ZVLScrollSliderBehaviour)grid.ScrollItemController.CurrentScrollBehaviour!).MoveBySlider(0.5f);
        var places = new List<string> { $"{go._dial!.RatioCap:0.###}" };
        foreach (var rows in new[] { trains.ScrollItemController, grid.ScrollItemController })
        {
            places.AddRange(
                rows.SceneObject.GetComponentsInChildren<Transform>()
                    .Select(static part => $"{part.Name} {Round(part.LocalPosition)} {Round(part.LocalScale)}")
            );
        }

        // Destroyed at once, so that the next call with another scale does not meet these parts.
        EngineObject.DestroyNow(screen.SceneObject);
        return places;

        // Adding 0 turns a negative zero into a plain one. Otherwise -0.3 would be written as "-0"
        // and differ from "0" in the compared text.
        static Vector3 Round(Vector3 v) => new(MathF.Round(v.X) + 0f, MathF.Round(v.Y) + 0f, MathF.Round(v.Z) + 0f);
    }
}
