/*
 * Adds the moving things of the map as children of the island: crane, lighthouse beam, windmill,
 * boat, clouds, birds and balloons. For each, the code builds the transforms and gives them to a
 * component that does the moving. Some of those need a pivot with turned axes, which AddPivot
 * makes without turning the picture. Clouds drift toward a target one loop away, and flyers follow
 * ways made of points.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;
using static Zipvale.Content.Screens.ScreenParts;
using static Zipvale.Game.MapAerialObject;
using static Zipvale.Game.MapAerialObjectsController;

namespace Zipvale.Content.Missions;

/// <summary>What turns, rocks, drifts and flies on the map by itself.</summary>
internal static class MapLife
{
    /// <summary>
    /// Nearer to the viewer than the life group at -90, so clouds and flyers pass in front of the
    /// crane and the mill.
    /// </summary>
    private const float Sky = -160;

    public static void Add(Transform island)
    {
        // In front of the ground, because the crane and the beam would swing through it.
        var life = AddGroup(island, "Life", z: -90);
        life.AddComponent<MapHooksby>(crane => crane._head = AddPivot(life, "HooksbyHead", 96, -53, 0.8f));
        life.AddComponent<MapLighthouse>(tower =>
            tower._rotationAnchor = AddPivot(life, "LighthouseBeam", 338, -71, 0.6f)
        );
        life.AddComponent<MapWindmill>(mill =>
            mill._fan = AddPivot(life, "WindmillFan", -36, -34, 0.62f, new Vector3(90, 0, 0))
        );
        // The foam belongs to the life group and not to the boat's pivot, so it stays still while
        // the boat rocks. Its z of 2 puts it behind the boat.
        AddSprite(life, "Map", "Foam", 352, -336, 2, 1.4f);
        life.AddComponent<MapFloatingBoat>(boat =>
            (boat._boat, boat._rotationAmount) = (AddPivot(life, "Boat", 352, -310, 0.7f, new Vector3(0, 90, 0)), 8)
        );
        AddClouds(island);
        AddFlyers(island);
    }

    /// <summary>A picture that faces the viewer, on a pivot whose axes are turned as its motion needs them.</summary>
    private static Transform AddPivot(
        Transform parent,
        string picture,
        float x,
        float y,
        float scale,
        Vector3 axes = default
    )
    {
        // The pivot's turn and the sprite's opposite turn cancel out: for the boat, 90 and -90
        // about y leave the picture facing the viewer. This holds for a turn about one axis only,
        // since negated angles about several axes are not in general the inverse rotation.
        var pivot = AddGroup(parent, picture, x, y);
        pivot.LocalEulerAngles = axes;
        AddSprite(pivot, "Map", picture, scale: scale).Transform.LocalEulerAngles = -axes;
        return pivot;
    }

    private static void AddClouds(Transform island)
    {
        // Each cloud ends where its twin began, so that the loop has no seam.
        const float Way = 2100;
        var clouds = AddGroup(island, "Clouds", z: Sky);
        foreach (var (x, y, scale) in ((float, float, float)[])[(-760, -330, 0.7f), (40, 346, 0.6f), (720, 300, 0.8f)])
        {
            AddSprite(clouds, "Map", "Cloud", x, y, scale: scale).Alpha = 0.85f;
            // When the group has moved by Way, this twin stands where the first cloud began: -760
            // - 2100 = -2860, and -2860 + 2100 = -760.
            AddSprite(clouds, "Map", "Cloud", x - Way, y, scale: scale).Alpha = 0.85f;
        }

        // A child of the island and not of the clouds, because a target inside the moving group
        // would move along with it.
        var target = AddGroup(island, "CloudsTarget", Way, 0, Sky);
        island.AddComponent<MapClouds>(drift => (drift._clouds, drift._targetAnchor) = (clouds, target));
    }

    private static void AddFlyers(Transform island)
    {
        var sky = AddGroup(island, "Flyers", z: Sky);
        sky.AddComponent<MapAerialObjectsController>(flyers =>
        {
            (flyers.FIRST_TIME_WAIT_TIME, flyers.DEFAULT_WAIT_TIME, flyers.MAX_CONCURENT_FLYING_OBJECTS) = (1, 4, 6);
            // Heights and waves differ from bird to bird, so that their ways do not coincide. The
            // numbers are in the island's coordinates.
            flyers._aerialData =
            [
                Balloon(eAerialObjects.HOT_AIR_BALLOON_1, -20, 270),
                Bird(eAerialObjects.ALBATROSS, -300, 40),
                Bird(eAerialObjects.FLYINGBIRD_RED, 300, -36),
                Balloon(eAerialObjects.HOT_AIR_BALLOON_3, -540, -20),
                Bird(eAerialObjects.FLYINGBIRD_BLUE, 10, 70),
                Bird(eAerialObjects.FLYINGBIRD_ORANGE, -120, -60),
            ];
        });

        // Birds fly from side to side in a long wave.
        AerialData Bird(eAerialObjects kind, float y, float wave) =>
            Way(kind, 0, y, new(-920, 0), new(-460, wave), new(0, 0), new(460, -wave), new(920, 0)) with
            {
                RandomizeRotation = false,
            };

        // The four points form a diamond around the centre, and the closed loop joins the last to
        // the first. The first balloon, at (-20, 270), thus circles between x -90 and 50 and
        // between y 224 and 316.
        AerialData Balloon(eAerialObjects kind, float x, float y) =>
            Way(kind, x, y, new(-70, 0), new(0, 46), new(70, 0), new(0, -46)) with
            {
                CreateClosedLoop = true,
                PreserveWordRotation = true,
            };

        // The points are children of the centre, so they are given as offsets from it. A bird at y
        // 300 with a wave of -36 goes through 264 on the left and 336 on the right.
        AerialData Way(eAerialObjects kind, float x, float y, params Vector2[] points)
        {
            var centre = AddGroup(sky, "Way", x, y);
            return new AerialData(
                kind,
                [.. points.Select(point => AddGroup(centre, "Point", point.X, point.Y))],
                centre
            );
        }
    }
}
