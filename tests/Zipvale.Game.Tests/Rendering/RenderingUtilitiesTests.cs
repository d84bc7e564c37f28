/*
 * Checks small visual helpers and a shuffle bag, each on objects made by hand instead of a whole
 * race. Components get their fields in the AddComponent callback, then frames pass and the test
 * compares scales, positions or offsets. Three things must also hold for copies or repeated
 * starts: movement begins at its first place, not where the source happened to be.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests;

public sealed class RenderingUtilitiesTests : GameTest
{
    [Theory]
    [InlineData(21f / 9, 3)]
    [InlineData(16f / 9, 3)]
    [InlineData(1.6f, 1)]
    [InlineData(5f / 4, 2)]
    public void TheWidestRatioThatTheScreenReachesSetsTheScale(float aspect, float scale)
    {
        CameraManager.Instance.MainCamera!.Aspect = aspect;
        var thing = new SceneObject("Thing");
        // The lists hold 16:9 (about 1.78) with size 3 and 4:3 (about 1.33) with size 2. The cases
        // expect 3 from 1.78 upwards, 2 at 1.25, and 1 at 1.6, which lies between the two.
        thing.AddComponent<ScaleByAspectRatio>(scaler => scaler._aspectRatioLists = [List(16, 9, 3), List(4, 3, 2)]);
        Assert.Equal(scale, thing.Transform.LocalScale.X);

        ScaleByAspectRatio.AspectRatioList List(int x, int y, float size) =>
            new() { AspectRatio = (x, y), ObjectScales = [new() { ObjectToScale = thing, Scale = new Vector3(size) }] };
    }

    [Theory]
    [InlineData(true, 100)]
    [InlineData(false, 0)]
    public void ParticlesGatherAtAnEnabledAttractor(bool isEnabled, float x)
    {
        // Without rate and speed the emitter makes no particles by itself and gives them no
        // motion, so only the attractor can move the one emitted below.
        var emitter = new SceneObject("Sparks").AddComponent<ParticleEmitter>(sparks =>
            (sparks.Rate, sparks.Speed) = (0, 0)
        );
        new SceneObject("Attractor")
            .AddComponent<ParticleAttractor>(pull => (pull._particleSystem, pull.Enabled) = (emitter, isEnabled))
            .Transform.Position = new Vector3(100, 0, 0);
        emitter.Emit(1);
        Frame();
        // One frame after its emission the particle is still at its origin, even with the
        // attractor enabled. It has eight more frames to arrive.
        Assert.Equal(0, emitter.Particles[0].Position.X);
        Frames(8);
        Assert.Equal(x, emitter.Particles[0].Position.X, 1f);
    }

    [Fact]
    public void ABagGivesEveryPossibilityOncePerCycle()
    {
        var bag = new ProbabilityShuffleBag<int>([1, 1, 2]);
        for (var cycle = 0; cycle < 10; cycle++)
        {
            // Sorting ignores the order within a cycle, but not the counts: the bag must be
            // emptied before it is refilled. A cycle of 1, 1, 1 would fail.
            Assert.Equal([1, 1, 2], new[] { bag.GetNext(), bag.GetNext(), bag.GetNext() }.Order());
        }
    }

    [Fact]
    public void ALostMeshIsFoundByTheNameWithoutItsCopyNumber()
    {
        var (tree, filter) = (new Mesh(), new SceneObject("Tree (2)").AddComponent<MeshFilter>());
        // The object is inactive beforehand, so the updater has to find inactive objects too, and
        // activate this one.
        filter.SceneObject.SetActive(false);
        new SceneObject("Updater")
            .AddComponent<MeshUpdater>(updater => updater._nameToMesh = [new() { Name = "Tree", Mesh = tree }])
            .UpdateAllMeshes();
        Assert.Same(tree, filter.SharedMesh);
        Assert.True(filter.SceneObject.IsActive);
    }

    [Fact]
    public void AScrollingTextureBeginsAtItsFirstOffsetAtEveryStartAndInACopy()
    {
        var material = new Material(Material.Lit);
        var renderer = new SceneObject("Beam").AddComponent<MeshRenderer>(renderer =>
            renderer.SharedMaterial = material
        );
        var beam = renderer.AddComponent<TextureOffsetter>(beam =>
            (beam._textureRenderer, beam._offsetTarget, beam._loopDuration) = (renderer, Vector2.UnitX, 1)
        );
        Move(beam);

        var copy = SceneObject.Copy(beam);
        beam.CleanUp();
        // CleanUp must give the renderer back the very material it began with, compared by
        // reference and not by content.
        Assert.Same(material, renderer.SharedMaterial);
        Move(beam);
        Move(copy);

        static void Move(TextureOffsetter beam)
        {
            beam.StartMovement();
            Frames(5);
            // Five frames reach half of the target offset at each start. A start that went on from
            // the previous 0.5 would miss this value.
            Assert.Equal(0.5f, beam._textureRenderer.SharedMaterial!.MainTextureOffset.X, 0.01);
        }
    }

    [Fact]
    public void TheWavesOfACopiedBackgroundStartInTheirPlaces()
    {
        var background = new SceneObject("Background").AddComponent<ZVLAnimatedBackground>(background =>
        {
            background._showEverything = true;
            for (var i = 0; i < 3; i++)
            {
                var wave = new SceneObject("Wave", background.Transform).Transform;
                wave.LocalPosition = new Vector3(100 * i, 0, 0);
                background._pinkWaveLines.Add(wave);
            }
        });
        Frames(35);
        Assert.Equal(-50, background._pinkWaveLines[0].LocalPosition.X, 2f);

        // The first wave has moved from 0 to about -50 by now. The copy must take the waves'
        // starting places, not their current ones.
        var copy = SceneObject.Copy(background);
        Assert.Equal([0, 100, 200], copy._pinkWaveLines.ConvertAll(static wave => wave.LocalPosition.X));
    }
}
