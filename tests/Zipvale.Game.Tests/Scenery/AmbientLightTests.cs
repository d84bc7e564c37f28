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
}
