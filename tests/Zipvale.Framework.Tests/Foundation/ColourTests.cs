/*
 * Tests colour conversion, lightening and darkening, and a gradient drawn into a texture that a
 * renderer can show. The ramp resource owns the texture, and a DynamicColorRamp puts it on the
 * renderer's own material while enabled and brings the shared material back when disabled.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Foundation;

public class ColourTests : WorldTest
{
    [Theory]
    [InlineData("FF0000", 0, 1, 0.5f)]
    [InlineData("00FF00", 120, 1, 0.5f)]
    [InlineData("0000FF", 240, 1, 0.5f)]
    [InlineData("FF00FF", 300, 1, 0.5f)]
    [InlineData("FFFFFF", 0, 0, 1)]
    [InlineData("BFFFFF", 180, 1, 0.8745f)]
    [InlineData("664019", 30.39f, 0.6063f, 0.249f)]
    public void ColoursHaveAHueSaturationAndLightness(string hex, float hue, float saturation, float lightness)
    {
        var color = Color.FromHex(hex);
        var hsl = HSLColor.FromRGBA(color);

        // For 664019 the channels are 102, 64 and 25: lightness is 127 / 510 = 0.249, saturation
        // 77 / 127 = 0.6063 and hue 60 * 39 / 77 = 30.39 degrees. White has no hue and gives 0.
        Assert.Equal((hue, saturation, lightness), (hsl.H, hsl.S, hsl.L), (a, b) => IsClose(a, b));
        Assert.True(hsl.ToRGBA().IsNear(color));

        static bool IsClose((float, float, float) a, (float, float, float) b) =>
            MathF.Abs(a.Item1 - b.Item1) < 0.01f
            && MathF.Abs(a.Item2 - b.Item2) < 0.001f
            && MathF.Abs(a.Item3 - b.Item3) < 0.001f;
    }

    [Fact]
    public void ColoursGetLighterAndDarker()
    {
        // The alpha of 1.5 is out of range; the results are expected with 1.
        var red = new Color(1, 0, 0, 1.5f);
        Assert.Equal(new Color(1, 0.5f, 0.5f), red.Lighten(0.5f));
        Assert.Equal(new Color(0.5f, 0, 0), red.Darken(0.5f));
        Assert.Equal(Color.White, red.Lighten(2));
        // Half of 255 is 127.5, which rounds up to 128, while the alpha of 7 is kept.
        Assert.Equal(new Color32(128, 0, 0, 7), new Color32(255, 0, 0, 7).Darken(0.5f));
    }

    [Fact]
    public void ARampIsRowsOfItsGradient()
    {
        var ramp = DataAsset.Create<ColorRampResource>(ramp =>
        {
            ramp.Gradient = new Gradient(Color.Black, Color.White);
            ramp.Width = 4;
            ramp.Height = 3;
        });
        var texture = ramp.Texture!;
        // Pixel i takes the gradient at i / 4, not i / 3, so the last one is 0.75 * 255 = 191 and
        // not white.
        byte[] row = [0, 64, 128, 191];

        Assert.Equal([.. row, .. row, .. row], texture.Pixels.ToArray().Select(pixel => pixel.R));
        ramp.Gradient = new Gradient(Color.White);
        // A new gradient is drawn into the same texture, so materials that hold it need no update.
        Assert.Same(texture, ramp.Texture);
        Assert.Equal(Color32.White, texture.Pixels[0]);
        ramp.Width = 5;
        Assert.Equal(5, ramp.Texture!.Width);
        ramp.Gradient = null;
        Assert.Null(ramp.Texture);
    }

    [Fact]
    public void ARendererShowsTheRampWhileItIsEnabled()
    {
        var shared = new Material("Zipvale/Unlit");
        var renderer = new SceneObject("ramp").AddComponent<MeshRenderer>(renderer => renderer.SharedMaterial = shared);
        var resource = DataAsset.Create<ColorRampResource>(ramp => ramp.Gradient = new Gradient(Color.Black));
        var ramp = renderer.AddComponent<DynamicColorRamp>(ramp =>
        {
            ramp._resource = resource;
            ramp._texturePropertyName = "_MainTexture";
        });
        Assert.Same(resource.Texture, renderer.Material.MainTexture);
        Assert.NotSame(resource.Texture, shared.MainTexture);

        // Copied while the ramp is in effect, so the copy too must know the shared material to go
        // back to.
        var copy = SceneObject.Copy(ramp);
        foreach (var any in (DynamicColorRamp[])[ramp, copy])
        {
            any.IsEnabled = false;
            Assert.Same(shared, any.GetComponent<MeshRenderer>()!.SharedMaterial);
        }

        ramp.IsEnabled = true;
        Assert.Same(resource.Texture, renderer.Material.MainTexture);

        resource.Gradient = null;
        // Makes the material follow the resource, whose texture is null without a gradient.
        ramp.UpdateMaterial();
        Assert.Null(renderer.Material.MainTexture);
    }
}
