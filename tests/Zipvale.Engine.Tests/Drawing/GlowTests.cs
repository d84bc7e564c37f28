/*
 * Checks trails, particle emitters and lens flares by their pixels, and a trail also by the memory
 * it allocates. The trail tests move an object frame by frame and compare points just inside and
 * just outside the stretch that its lifetime covers. The others look at how emitters pass on calls
 * to those below them, and at what hides a flare or a particle.
 */
using System.Numerics;

namespace Zipvale.Engine.Tests.Drawing;

public sealed class GlowTests : DrawingTest
{
    [Fact]
    public void TrailsFollowAndEndAndForgetTheirWayWhenCleared()
    {
        FlatCamera();
        var trail = new SceneObject("Comet").AddComponent<Trail>(trail =>
        {
            (trail.Seconds, trail.Width) = (1, Curve.One);
            trail.Colors = new Gradient(Color.White);
            trail.SharedMaterial = new Material("Zipvale/Glow");
        });
        trail.Transform.Position = new Vector3(-7, 0, 0);
        Frame();
        for (var i = 0; i < 13; i++)
        {
            trail.Transform.Position += Vector3.UnitX;
            Frame();
        }

        // The trail covers the last ten frames, from -4 to 6.
        AssertNear(Color32.White, At(5, 0));
        AssertNear(Color32.White, At(-3.5f, 0));
        AssertNear(new Color32(0, 0, 0), At(-4.5f, 0));

        trail.Transform.Position = new Vector3(-6, 0, 0);
        // Cleared after the jump, so that the stretch from 6 back to -6 is forgotten too. It would
        // otherwise cross the point checked at 0.
        trail.Clear();
        Frame();
        AssertNear(new Color32(0, 0, 0), At(0, 0));

        // 80 frames of 0.02 seconds last 1.6 seconds, longer than the trail's one second. By then
        // it drops old points as fast as it adds new ones, and a further frame must not allocate.
        for (var i = 0; i < 80; i++)
        {
            Move();
        }

        var before = GC.GetAllocatedBytesForCurrentThread();
        Move();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Move()
        {
            trail.Transform.Position = new Vector3(MathF.Sin(Time.Now * 3) * 5, MathF.Cos(Time.Now * 3) * 3, 0);
            Frame(0.02f);
        }
    }

    [Fact]
    public void ATrailOfManyStepsReachesBackToItsEnd()
    {
        FlatCamera();
        var trail = new SceneObject("Comet").AddComponent<Trail>(trail =>
        {
            (trail.Seconds, trail.Width, trail.MinStep) = (3, Curve.One, 0.01f);
            trail.Colors = new Gradient(Color.White);
            trail.SharedMaterial = new Material("Zipvale/Glow");
        });
        // The object moves 4 units a second and ends at 6.96. Three seconds reach back 12 units,
        // to about -5.04, between the two points checked below. Steps of 0.04 exceed MinStep.
        for (var i = 0; i < 400; i++)
        {
            trail.Transform.Position = new Vector3(i * 0.04f - 9, 0, 0);
            Frame(0.01f);
        }

        AssertNear(Color32.White, At(-4.5f, 0));
        AssertNear(new Color32(0, 0, 0), At(-5.5f, 0));
    }

    [Fact]
    public void EmittersBelowAnEmptyGroupAreIncluded()
    {
        var top = new SceneObject("Fireworks").AddComponent<ParticleEmitter>();
        var rocket = new SceneObject("Rocket", new SceneObject("Group", top.Transform).Transform);
        var below = rocket.AddComponent<ParticleEmitter>(static emitter => emitter.PlaysOnActivation = false);
        // The call has to pass through the group, which has no emitter of its own, to reach the
        // rocket.
        top.Play();
        Assert.True(below.IsPlaying);
        top.Clear();
        Assert.False(below.IsPlaying);
    }

    [Fact]
    public void TheSunFlaresUntilSomethingHidesIt()
    {
        FlatCamera(author: camera => camera.IsOrthographic = false);
        var flare = new SceneObject("Flare").AddComponent<LensFlare>();
        flare.Transform.EulerAngles = new Vector3(0, 172, 0);
        Frames(4);
        var pixels = Graphics.ReadPixels();
        var (sun, opposite) = (pixels.Max(static pixel => pixel.R), At(pixels, -2, 0));
        Assert.True(sun > 200 && opposite != new Color32(0, 0, 0), $"{sun} {opposite}");

        // Large enough to fill the view at a distance of 50, so no part of the flare may remain,
        // not even away from the sun.
        Square(Color.Black, Vector3.Zero, 300, new Material("Zipvale/Unlit"));
        Frames(4);
        Assert.Equal(0, Graphics.ReadPixels().Max(static pixel => pixel.R));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(5, false)]
    public void ADepthOffsetDrawsParticlesBehindWhatTheySurround(float offset, bool areInFront)
    {
        FlatCamera();
        Square(Color.FromHex("FF0000"), Vector3.Zero, size: 2, Material.Bright);
        // With no rate and no speed, the one emitted particle is alone and stays where it is put.
        // At z = -2 it is nearer than the square, but an offset of 5 makes it count as z = 3,
        // behind it.
        var halo = new SceneObject("Halo").AddComponent<ParticleEmitter>(halo =>
            (halo.SharedMaterial, halo.DepthOffset, halo.Rate, halo.Speed) = (new Material(Sprites), offset, 0, 0)
        );
        halo.MinSize = halo.MaxSize = new Vector3(4);
        halo.Emit(1);
        halo.Particles[0].Position = new Vector3(0, 0, -2);
        Frame();
        Assert.Equal(areInFront, At(0, 0).B > 100);
        // Outside the square but inside the halo, so the halo must show here with either offset.
        Assert.True(At(1.5f, 0).B > 100);
    }
}
