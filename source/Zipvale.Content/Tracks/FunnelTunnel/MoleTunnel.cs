/*
 * Builds one tunnel's scenery between two places on the track. Build extrudes the vault along the
 * bed, then sets crystals on floor and walls, hangs arches of lamps and puts a door at both ends.
 * Everything is placed relative to the track's plan at a given place, so it follows the curves.
 * The lamps take their places from the vault's cross-section, so changing its points moves them
 * too.
 */
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Tracks.FunnelTunnel;

/// <summary>The moles' tunnel: an earthen vault lit by crystals and lamps, with a door of stones at each end.</summary>
internal sealed class MoleTunnel(TrackLayer track, Planting plants, float from, float to)
{
    private static readonly Color s_earth = Color.FromHex("E09A5A");
    private static readonly Color s_roof = Color.FromHex("8A5BD6");

    private static readonly Color[] s_lamps = [.. ((string[])["FFD23C", "FF6FA8", "4FE8C8"]).Select(Color.FromHex)];

    /// <summary>The vault's cross-section, from right to left so that its faces look inwards.</summary>
    private static readonly ProfilePoint[] s_vault =
    [
        new(52, -1.5f, s_earth),
        new(54, 26, s_earth),
        new(42, 48, s_roof),
        new(20, 60, s_roof),
        new(-20, 60, s_roof),
        new(-42, 48, s_roof),
        new(-54, 26, s_earth),
        new(-52, -1.5f, s_earth),
    ];

    /// <summary>
    /// The bed is looked up by `from` alone, so the whole tunnel, with the 8 it runs on beyond each
    /// door, has to lie on that one bed.
    /// </summary>
    public void Build()
    {
        Profile
            .Along(
                Profile.Of(Surface.Chalk with { Glow = 22 }, s_vault),
                track.Beds[track.Plan.RowAt(from)],
                "Tunnel",
                track.RatioOnBed(from - 8),
                track.RatioOnBed(to + 8),
                isClosed: false
            )
            .UpdateMesh();
        AddCrystals();
        AddLamps();
        AddDoor(from, -1);
        AddDoor(to, 1);
    }

    private void AddCrystals()
    {
        var crop = new Crop { Radius = 0, SeenFrom = 900 };
        for (var place = from + 40; place < to - 20; place += 34)
        {
            // Steps of 34 raise `number / 34` by one, so crystals change sides in turn: 100 gives
            // 2 and the left, 134 gives 3 and the right. The number also seeds the hashes, which
            // ties a crystal's look to its place.
            var number = (int)place;
            var side = number / 34 % 2 == 0 ? -1 : 1;
            var at = track.Plan.At(place);
            // Some stand on the floor, others grow out of the wall.
            var high = Noise.Hash(number, 1) > 0.55f ? 18 + 20 * Noise.Hash(number, 2) : 0;
            var lean = high > 0 ? side * 70 : side * 12;
            // Rotations apply from right to left: first the turn about the crystal's own axis,
            // then the lean, then the track's direction. With the first two swapped, the turn
            // would swing the lean round to any side.
            plants.Put(
                Noise.Hash(number, 3) > 0.5f ? "CrystalsMint" : "CrystalsViolet",
                at.Beside(side * (high > 0 ? 53 : 47), high),
                at.Rotation * Rotations.FromEuler(0, 0, lean) * Rotations.FromEuler(0, number * 77, 0),
                0.9f + Noise.Hash(number, 4) * 0.6f,
                crop
            );
        }
    }

    /// <summary>Arches of coloured lamps.</summary>
    private void AddLamps()
    {
        var lamps = new SceneObject("Lamps", track.Parent).AddComponent<ScatteredMeshes>();
        (lamps.Mesh, lamps.SharedMaterial) = (
            Lathe.Ball(2.6f, Color.White, Surface.Gloss with { Glow = 110 }),
            Material.Lit
        );
        (lamps.CastsShadow, lamps.CellSize, lamps.MaxDistance) = (false, 200, 900);
        for (var place = from + 30; place < to - 20; place += 56)
        {
            var at = track.Plan.At(place);
            // Leaves out the first and last edges, the lower walls. The other five get two lamps
            // each, at a quarter and three quarters: (54, 26) to (42, 48) gives (51, 31.5), which
            // is then drawn inwards to about (49, 30).
            for (var i = 1; i < s_vault.Length - 2; i++)
            {
                foreach (var share in (float[])[0.25f, 0.75f])
                {
                    var side = Interpolation.Lerp(s_vault[i].X, s_vault[i + 1].X, share);
                    var height = Interpolation.Lerp(s_vault[i].Y, s_vault[i + 1].Y, share);
                    // An arch has ten lamps and there are three colours, so the next arch starts
                    // one colour further on.
                    lamps.Add(
                        at.Beside(side * 0.96f, height - 1.5f),
                        tint: s_lamps[lamps.Placements.Count % s_lamps.Length]
                    );
                }
            }
        }
    }

    /// <summary>
    /// A direction of -1 at the start and 1 at the end turns both portals away from the tunnel.
    /// Dropping the slope from the forward vector keeps them upright.
    /// </summary>
    private void AddDoor(float place, int direction)
    {
        var at = track.Plan.At(place);
        plants.Put(
            "TunnelPortal",
            at.Position - Vector3.UnitY,
            Rotations.Look((at.Forward with { Y = 0 }) * direction),
            // Scaled so that the vault fits into the portal's arch.
            1.12f,
            new Crop { SeenFrom = 3000 }
        );
    }
}
