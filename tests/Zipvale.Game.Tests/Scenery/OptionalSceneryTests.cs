/*
 * Tests the scenery that depends on device tier and game mode, together with flyers, mesh
 * statistics, water reflections and lens flares. The tier and mode tests set both values first and
 * only then initialize the scenery, because the choice is read from those services. Plants come
 * from OfferPlants, which puts one model in each of three tiers, so that counting placements tells
 * how many tiers are shown. The reflection test renders real frames and compares pixels instead of
 * reading state.
 */
using System.Numerics;
using Xunit;
using Zipvale.Content.Landscape;
using Zipvale.Content.Tracks;
using Zipvale.Engine;
using static Zipvale.Game.GameEnums;
using static Zipvale.Game.PropGroupController;
using static Zipvale.Game.TierService;

namespace Zipvale.Game.Tests.Scenery;

public sealed class OptionalSceneryTests : GameTest
{
    /// <summary>
    /// The cut tier itself is excluded: HIGH against HIGH hides the bush, while MID against LOW
    /// shows it. The flag for one player is a second condition, so HIGH against MID still hides it
    /// for two players.
    /// </summary>
    [Theory]
    [InlineData(eDeviceTier.LOW, eDeviceTier.LOW, false, eGameModes.SINGLE_PLAYER, false)]
    [InlineData(eDeviceTier.MID, eDeviceTier.LOW, false, eGameModes.TWO_PLAYERS, true)]
    [InlineData(eDeviceTier.HIGH, eDeviceTier.HIGH, false, eGameModes.SINGLE_PLAYER, false)]
    [InlineData(eDeviceTier.HIGH, eDeviceTier.MID, true, eGameModes.SINGLE_PLAYER, true)]
    [InlineData(eDeviceTier.HIGH, eDeviceTier.MID, true, eGameModes.TWO_PLAYERS, false)]
    public void AnOptionalEffectIsOnOnlyAboveItsTierAndInItsMode(
        eDeviceTier device,
        eDeviceTier cut,
        bool isForOne,
        eGameModes mode,
        bool isShown
    )
    {
        UseTier(device);
        Services.GameStatusService.GameMode = mode;
        var bush = new SceneObject("Bush");
        // The bush starts in the opposite state, so an Initialize that did nothing would fail in
        // each row.
        bush.SetActive(!isShown);

        new SceneObject("Effect")
            .AddComponent<OpitonalMeshVFX>(effect =>
                (effect._optionalMeshes, effect._cutVFXBelowTier, effect._singlePlayerOnly) = (
                    [bush.Transform],
                    cut,
                    isForOne
                )
            )
            .Initialize();

        Assert.Equal(isShown, bush.IsActive);
    }

    [Fact]
    public void AFlyerGoesRoundNoseFirstAndARestartBeginsItsOneFlightAgain()
    {
        UseTier(eDeviceTier.HIGH);
        var effects = new TrackEffects();
        Vector3[] square = [new(0, 50, 0), new(0, 50, 100), new(100, 50, 100), new(100, 50, 0)];
        var gull = effects.Flyer("Gull", 8, square).Transform;
        effects.Handler.Initialize();
        Frames(11);
        // The number of tweens is taken in mid-flight, as the measure for the restart below.
        var (first, tweens) = (gull.Position, Tweens.Count);
        Assert.True(first.Z > 30 && gull.Forward.Z > 0.8f);

        Frames(80);
        // Eighty frames are one lap of the square, so the gull must be back within one unit of
        // where it was after the first eleven.
        Assert.True(Vector3.Distance(first, gull.Position) < 1);

        effects.Handler.Initialize();
        Assert.Equal(square[0], gull.Position);
        Frames(2);
        // An equal count shows that the restart replaced the running flight. If the first one were
        // kept, two flights would pull at the same gull.
        Assert.Equal(tweens, Tweens.Count);
    }

    /// <summary>
    /// Each step up in tier adds one group and the second player takes one away. LOW with two
    /// players therefore shows 0, and HIGH with one player shows all 3.
    /// </summary>
    [Theory]
    [InlineData(eDeviceTier.LOW, eGameModes.TWO_PLAYERS, 0)]
    [InlineData(eDeviceTier.LOW, eGameModes.SINGLE_PLAYER, 1)]
    [InlineData(eDeviceTier.MID, eGameModes.TWO_PLAYERS, 1)]
    [InlineData(eDeviceTier.MID, eGameModes.SINGLE_PLAYER, 2)]
    [InlineData(eDeviceTier.HIGH, eGameModes.TWO_PLAYERS, 2)]
    [InlineData(eDeviceTier.HIGH, eGameModes.SINGLE_PLAYER, 3)]
    public void PlantsComeByTierAndMode(eDeviceTier device, eGameModes mode, int groups)
    {
        UseTier(device);
        Services.GameStatusService.GameMode = mode;
        var land = OfferPlants();

        Assert.Equal(groups, CountOf(land));
        // The copy gets two frames of its own and must then hold the same number, so copying
        // neither loses the choice nor doubles the plants.
        var copy = SceneObject.Copy(land);
        Frames(2);
        Assert.Equal(groups, CountOf(copy));

        static int CountOf(SceneObject land) =>
            land.GetComponentsInChildren<ScatteredMeshes>().Sum(static kind => kind.Placements.Count);
    }

    [Fact]
    public void APropCanBeMovedToAnotherTier()
    {
        // This pair of tier and mode is the one that shows all three plants, so the grass of Tier3
        // is there to be moved.
        UseTier(eDeviceTier.HIGH);
        Services.GameStatusService.GameMode = eGameModes.SINGLE_PLAYER;
        OfferPlants();
        // The controller is reached through its static instance, which is why the land returned by
        // OfferPlants is not kept.
        var props = PropGroupController.Instance!;
        var grass = props.GetPropGroup(ePropTier.Tier3)!.Props[0];

        props.ChangeTier(grass, ePropTier.Tier1);
        Assert.Equal(ePropTier.Tier1, props.GetTier(grass));
        // The new tier must show in the hierarchy too, not only in the answer of GetTier.
        Assert.Equal(props.GetPropGroup(ePropTier.Tier1)!.Transform, grass.Transform.Parent);

        props.RemoveFromTier(grass);
        Assert.Equal(ePropTier.Unassigned, props.GetTier(grass));
    }

    [Fact]
    public void StatisticsCountSharedMeshesAndMaterialsOnceAndFollowNewObjects()
    {
        var root = new SceneObject("Root");
        var mesh = new Pond(Vector2.Zero, 10, 0).Water();
        Ground.Show(mesh, root.Transform);
        var stats = root.AddComponent<ChildStats>();
        // The second copy of the water is added after the statistics component, so the doubled
        // vertex count proves that later children are noticed. The mesh and its material still
        // count once.
        Ground.Show(mesh, root.Transform);
        Frame();

        Assert.Equal(
            (2 * mesh.Vertices.Length, 1, 1),
            (stats.VertexCount, stats.UniqueMeshCount, stats.UniqueMaterialCount)
        );
        Assert.Equal(["Water"], TrackStats.GetUniqueMeshNames(root));
    }

    [Theory]
    [InlineData(eDeviceTier.HIGH, true)]
    [InlineData(eDeviceTier.LOW, false)]
    public void WaterMirrorsWhatStandsAboveItUntilTheRaceEnds(eDeviceTier device, bool isMirrored)
    {
        UseTier(device);
        UseGraphics();
        var race = new SceneObject("Race");
        race.AddComponent<Atmosphere>();
        race.AddComponent<GameSceneServices>(services =>
            services._gameCamerasController = race.AddComponent<GameCamerasController>()
        );
        // The water has no ripple, so the image of the sign stays where the geometry puts it and
        // single pixels can be compared.
        Mirror.Show(new Pond(Vector2.Zero, 300, 0).Water(), race.Transform, ripple: 0);
        var sign = new Mesh
        {
            Vertices = [new(0, 10, 60), new(0, 40, 60), new(40, 40, 60), new(40, 10, 60)],
            Colors = [.. Enumerable.Repeat((Color32)Color.Black, 4)],
            Triangles = [0, 1, 2, 0, 2, 3],
        };
        Ground.Show(sign, race.Transform);
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.Transform.Position = new Vector3(0, 20, -60);

        var mirrors = race.AddComponent<ReflectionService>();
        mirrors.Init();
        mirrors.RegisterCamera(camera);
        Assert.Equal(isMirrored, IsDarkerBelowTheSign());

        mirrors.CleanUp();
        Assert.False(IsDarkerBelowTheSign());

        bool IsDarkerBelowTheSign()
        {
            Frame();
            var pixels = Graphics.ReadPixels();
            // Both points lie at the same height, one in the mirrored sign and one beside it. The
            // black sign must lower the blue channel by more than 30, a margin that small
            // differences in shade do not reach.
            return Blue(20) < Blue(-20) - 30;

            int Blue(float x)
            {
                // Mirrored at height 0, the sign spans y from -40 to -10 and x from 0 to 40, so
                // (20, -25) is the middle of its image. The line of sight from the camera at
                // height 20 meets the water near z = -7.
                var at = camera.WorldToScreen(new Vector3(x, -25, 60));
                return pixels[(int)at.Y * Screen.Width + (int)at.X].B;
            }
        }
    }

    [Theory]
    [InlineData(180, 1)]
    [InlineData(90, 0)]
    [InlineData(0, 0)]
    public void AFlareIsAsBrightAsTheCameraFacesIt(float heading, float brightness)
    {
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.Transform.EulerAngles = new Vector3(0, heading, 0);
        var flare = new SceneObject("Flare").AddComponent<LensFlare>();

        // The flare is left unturned, so the heading is the angle between the two directions. At
        // 180 they face each other and the strength is 1. At 0 a bare cosine would give -1, so the
        // result has to stop at 0.
        Assert.Equal(brightness, LensFlareController.CalculatedFlareStrength(camera, flare), 0.001f);
    }

    /// <summary>One plant in each optional tier.</summary>
    private static SceneObject OfferPlants()
    {
        var land = new SceneObject("Land");
        var map = new TrackMap(TrackPlans.FunnelTunnel);
        var plants = new Planting(map, new Terrain(map, new Soil()), land.Transform);
        foreach (
            var (model, tier) in new[]
            {
                ("Pine1", ePropTier.Tier1),
                ("BushMint", ePropTier.Tier2),
                ("Grass1", ePropTier.Tier3),
            }
        )
        {
            // Place, rotation and size are equal for the three plants, so only model and tier tell
            // them apart.
            plants.Put(model, Vector3.Zero, Quaternion.Identity, 1, new Crop { Tier = tier });
        }

        plants.OfferByTier("Test");
        Frames(2);
        return land;
    }
}
