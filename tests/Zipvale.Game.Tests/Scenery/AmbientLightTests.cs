/*
 * Checks how AmbientLightController sets and clears the static Ambience.Current. The tests put
 * controllers on fresh scene objects, call Initialize and then CleanUp, and read the static value
 * after those calls. Because that value is shared, a controller that is cleaned up must give way
 * to the newest one still open, or to null once none is left.
 */
using Zipvale.Engine;

namespace Zipvale.Game.Tests.Scenery;

public sealed class AmbientLightTests : WorldTest
{
    [Theory]
    [InlineData(AmbientMode.Sky, false)]
    [InlineData(AmbientMode.Trilight, true)]
    [InlineData(AmbientMode.Flat, true)]
    [InlineData(AmbientMode.Custom, false)]
    public void OnlyPlainColoursReplaceTheLightOfTheAtmosphere(AmbientMode mode, bool isReplaced)
    {
        var light = new SceneObject("Light").AddComponent<AmbientLightController>(light => light._ambientMode = mode);
        light.Initialize();
        Assert.Equal(isReplaced, Ambience.Current is not null);
        light.CleanUp();
        Assert.Null(Ambience.Current);
    }

    [Theory]
    [InlineData(0, 1, 2)]
    [InlineData(1, 0, 2)]
    [InlineData(2, 0, 1)]
    public void ASceneKeepsItsLightInWhateverOrderTheOthersClose(params int[] closing)
    {
        var lights = Enumerable.Range(0, 3).Select(Open).ToList();
        var open = new List<AmbientLightController>(lights);
        foreach (var index in closing)
        {
            lights[index].CleanUp();
            open.Remove(lights[index]);
            // Closing in the order 2, 0, 1 makes light 1 the expected one twice, and then both
            // sides are null.
            Assert.Equal(open.LastOrDefault()?._groundColor, Ambience.Current?.Ground);
        }

        static AmbientLightController Open(int number)
        {
            var light = new SceneObject("Light").AddComponent<AmbientLightController>(light =>
                light._groundColor = new Color(number / 2f, 0, 0)
            );
            light.Initialize();
            return light;
        }
    }
}
