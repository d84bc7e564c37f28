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
        cards.Initialize([.. trains.Skip(count)]);
        Frames(40);
        var chosen = new List<eTrainIDs?>();
        for (var i = 0; i < count; i++)
        {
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
        Assert.InRange(last, 11, 40);
        foreach (var (ratio, row) in new[] { (0, 0), (0.5f, last / 2), (1, last), (0.5f, last / 2), (0, 0) })
        {
            slider.MoveBySlider(ratio);
            Frame();
            Assert.True(grid.GetRow(row).Cards.SceneObject.IsActive);
            places.Add(grid.GetRow(row).Cards.Position.Y);
        }

        Assert.All(places, static place => Assert.InRange(place, -364, 254));
        Assert.Equal(places, Enumerable.Reverse(places));
    }
}
