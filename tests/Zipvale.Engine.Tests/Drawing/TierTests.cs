/*
 * Draws the same scene at different quality tiers and compares pixels and triangle counts. The
 * constructor gives each test a flat camera, air and a sun. A test then adds its objects, sets the
 * tier, draws a frame, and reads the result through At or Graphics.
 */
using System.Numerics;

namespace Zipvale.Engine.Tests.Drawing;

/// <summary>Tests what the lower quality tiers leave out, and what every tier must keep.</summary>
public sealed class TierTests : DrawingTest
{
    private readonly Light _sun;

    public TierTests()
    {
        FlatCamera();
        new SceneObject("Air").AddComponent<Atmosphere>();
        _sun = new SceneObject("Sun").AddComponent<Light>();
    }

    [Theory]
    [InlineData(QualityTier.Mid, 0.75f)]
    [InlineData(QualityTier.Low, 0.35f)]
    public void ALowerTierDrawsNearlyTheSamePictureWithFewerTriangles(QualityTier tier, float share)
    {
        var train = SceneObject.Copy(Resources.Require<SceneObject>("Models/Trains/Voren")).Transform;
        (train.Position, train.EulerAngles) = (new Vector3(0, -2, 0), new Vector3(0, 160, 0));
        Frame();
        // This frame, drawn before the tier changes, is the yardstick for the second one.
        var (whole, triangles) = (Graphics.ReadPixels(), Graphics.Triangles);

        Quality.Tier = tier;
        Frame();
        var changed = Graphics
            .ReadPixels()
            .Zip(whole)
            .Count(static pair => Math.Abs(pair.First.G - pair.Second.G) > 60);
        Assert.InRange(Graphics.Triangles, 1000, triangles * share);
        // At most a twentieth as many pixels may change clearly as the first picture has pixels
        // with any green in them.
        Assert.InRange(changed, 0, whole.Count(static pixel => pixel.G > 0) / 20);
        Assert.Empty(Logged);
    }

    [Theory]
    [InlineData(QualityTier.High)]
    [InlineData(QualityTier.Low)]
    public void ShadeKeepsItsColourAndBrightPaintItsLight(QualityTier tier)
    {
        Quality.Tier = tier;
        var sand = Color.FromHex("DCBF92");
        Square(sand, new Vector3(-4, 0, 0), material: Material.Lit);
        Square(sand, new Vector3(4, 0, 0), material: Material.Bright);
        // The sun now shines towards the camera, so the visible sides of both squares lie in the
        // shade.
        _sun.Transform.EulerAngles = new Vector3(0, 180, 0);
        Frame();
        var (shaded, bright) = (At(-4, 0), At(4, 0));
        // The paint is (220, 191, 146). Its red exceeds its blue by 74, and the shade must keep
        // more than 64 of that, or it looks grey.
        Assert.True(shaded.R > 170 && shaded.R - shaded.B > 220 - 146 - 10, $"{shaded} is muddy");
        // Bright paint must come out greener than its own value of 191, even with the sun behind
        // it.
        Assert.True(bright.G > 191, $"{bright} is dim");
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(-25, false)]
    public void SteamIsGoneBeforeItReachesTheCamera(float z, bool isSeen)
    {
        // With no rate and no speed, the one particle emitted below is the whole cloud and stays
        // where it is put.
        var steam = new SceneObject("Steam").AddComponent<ParticleEmitter>(static steam =>
            (steam.SharedMaterial, steam.SparesView, steam.Rate, steam.Speed) = (new Material(Sprites), true, 0, 0)
        );
        steam.Emit(1);
        steam.Particles[0].Position = new Vector3(0, 0, z);
        Frame();
        Assert.Equal(isSeen, At(0, 0).G > 0);
    }
}
