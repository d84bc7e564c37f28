/*
 * Builds the night sky and the snowfall as two single meshes, each with its own glowing or falling
 * material. AddLights collects stars and a curtain of light in one MeshBuilder, and both place
 * their corners with At, which turns angles into points on a sphere around the mesh's own origin.
 * Random values come from Noise.Hash with a fixed index and a different second number for each
 * purpose, so the sky and snow are the same on every run and the values stay independent of each
 * other.
 */
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;

namespace Zipvale.Content.Tracks.ChillyCastle;

/// <summary>Stars, northern lights and falling snow.</summary>
internal static class NightSky
{
    private const float Distance = 3800;

    /// <summary>Stars and the curtains of the northern lights, all round the horizon.</summary>
    public static MeshRenderer AddLights(Transform parent, Vector3 middle)
    {
        var lights = new MeshBuilder();
        AddStars(lights);
        AddCurtain(lights);
        var sky = Ground.Show(lights.ToMesh("Night sky"), parent, new Material("Zipvale/Glow"));
        sky.SharedMaterial!.SetFloat("_Light", 0.8f);
        // The corners are relative to the origin, so setting the position moves the whole dome to
        // its middle.
        sky.Transform.Position = middle;
        return sky;
    }

    /// <summary>Adds snow that falls everywhere except under two roofs.</summary>
    public static MeshRenderer AddSnowfall(Transform parent, Bounds firstRoof, Bounds secondRoof)
    {
        const int Flakes = 900;
        var snow = new MeshBuilder();
        for (var i = 0; i < Flakes; i++)
        {
            // The flakes are spread over the whole land, so that no camera ever leaves the bounds of their mesh.
            var at = (new Vector3(Noise.Hash(i, 1), Noise.Hash(i, 2), Noise.Hash(i, 3)) * 2 - Vector3.One) * Distance;
            var weight = new Color(Noise.Hash(i, 4), 0, 0, 1);
            // All four corners lie at the same point and differ only in their texture coordinates,
            // so a flake has no area in the mesh. The snowfall material has to spread it out from
            // those coordinates.
            snow.AddQuad(Corner(-1, -1), Corner(-1, 1), Corner(1, 1), Corner(1, -1));

            int Corner(int x, int y) => snow.Add(at, Vector3.UnitY, new Vector2(x, y), weight);
        }

        var material = new Material("Zipvale/Snowfall") { Queue = 3001 };
        // Each roof is packed as least x, least z, greatest x and greatest z. Its height is left
        // out.
        material.SetVector("_Roof1", GroundPlan(firstRoof));
        material.SetVector("_Roof2", GroundPlan(secondRoof));
        return Ground.Show(snow.ToMesh("Snowfall"), parent, material);

        static Vector4 GroundPlan(Bounds roof) => new(roof.Min.X, roof.Min.Z, roof.Max.X, roof.Max.Z);
    }

    private static void AddStars(MeshBuilder sky)
    {
        for (var i = 0; i < 420; i++)
        {
            // The power crowds the stars towards the horizon: a hash of 0.5 gives a height of
            // about 18 degrees, not the 25.5 halfway between 3 and 48.
            var (heading, height) = (360 * Noise.Hash(i, 5), 3 + 45 * MathF.Pow(Noise.Hash(i, 6), 1.6f));
            // Sizes are half-widths in degrees. The cube keeps most stars near 0.09 and lets few
            // come close to 0.25.
            var size = 0.09f + 0.16f * MathF.Pow(Noise.Hash(i, 7), 3);
            var color = Color.FromHex(i % 3 == 0 ? "FFF2C4" : "FFFFFF");
            sky.AddQuad(Tip(-size, 0), Tip(0, size * 1.3f), Tip(size, 0), Tip(0, -size * 1.3f));

            int Tip(float aside, float up) => sky.Add(At(heading + aside, height + up), Vector3.UnitY, color: color);
        }
    }

    /// <summary>Adds the northern lights: a curtain that is bright along its wavy hem and fades upwards.</summary>
    private static void AddCurtain(MeshBuilder sky)
    {
        const int Folds = 180;
        var color = Color.FromHex("5CFFC8");
        // The last column lies at 360 degrees, on top of the first, and closes the ring.
        for (var i = 0; i <= Folds; i++)
        {
            var heading = 360f * i / Folds;
            // The noise is sampled along a circle, so that the hem and the light match where the
            // curtain meets itself. The remainder in the hash below does the same for the flicker.
            var round = new Vector2(MathF.Sin(MathF.Tau * i / Folds), MathF.Cos(MathF.Tau * i / Folds));
            var hem = 3 + 7 * Noise.Soft(round * 3.5f);
            var light = 0.55f * Interpolation.InverseLerp(0.15f, 0.7f, Noise.Rolling(round * 2.5f, 3, 1));
            light *= 0.7f + 0.3f * Noise.Hash(i % Folds, 8);
            // A column has three corners: clear just below the hem, bright on it, and clear again
            // 9 degrees above, leaning 2 degrees aside.
            var first = sky.Add(At(heading, hem - 1.2f), Vector3.UnitY, color: color.WithAlpha(0));
            sky.Add(At(heading, hem), Vector3.UnitY, color: color.WithAlpha(light));
            sky.Add(At(heading + 2, hem + 9), Vector3.UnitY, color: Color.FromHex("B06BF0").WithAlpha(0));
            // The first column has no neighbour to join. After that, two bands link each column to
            // the one three corners earlier.
            for (var band = 0; i > 0 && band < 2; band++)
            {
                sky.AddQuad(first + band - 3, first + band - 2, first + band + 1, first + band);
            }
        }
    }

    /// <summary>
    /// The pitch is negated because a positive one would turn the point below the horizon.
    /// </summary>
    private static Vector3 At(float heading, float height) =>
        Vector3.Transform(Vector3.UnitZ * Distance, Rotations.FromEuler(-height, heading, 0));
}
