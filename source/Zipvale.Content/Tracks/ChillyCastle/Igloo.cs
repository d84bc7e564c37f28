/*
 * Builds a vaulted tunnel along the plan between two fixed places, with lights that cycle through
 * colours. Add sweeps an outer and an inner shell with Vault, sets arches along them and gives the
 * inner shell and the arches' lamps a looping tint through Shimmer. It returns the outer shell's
 * bounds, which the track uses as a roof against the snow.
 */
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;

namespace Zipvale.Content.Tracks.ChillyCastle;

/// <summary>A tunnel of ice blocks with rings of lights that change their colours.</summary>
internal sealed class Igloo(Stage stage)
{
    public const float From = 5960;
    public const float To = 6380;

    private const int Arches = 6;
    private const int Rows = 11;

    private static readonly Color s_ice = Color.FromHex("E6F6FF");
    private static readonly Color s_blue = Color.FromHex("B4DCFF");

    /// <summary>
    /// The first colour is repeated at the end, so that the cycle starts again without a jump.
    /// </summary>
    private static readonly Gradient s_lights = new([
        .. ((string[])["FF5F8F", "FFC93C", "4FD98A", "45C8F5", "A070F5", "FF5F8F"]).Select(Color.FromHex),
    ]);

    /// <summary>Builds the igloo, and returns its bounds.</summary>
    public Bounds Add(Transform parent)
    {
        var outside = Vault(64, 76, Surface.Gloss, isInside: false);
        Ground.Show(outside, parent, castsShadow: false);
        // The inner shell is 5 narrower on each side and 6 lower than the outer one, which gives
        // the ice its thickness.
        var inside = Ground.Show(Vault(59, 70, Surface.Gloss with { Glow = 60 }, isInside: true), parent, Material.Lit);
        inside.CastsShadow = false;
        Shimmer(inside, 0, 0.55f);
        // Counting up to and including Arches gives seven frames, 70 apart. The two at the ends
        // are portals, which stay visible from 3000 instead of 600.
        for (var i = 0; i <= Arches; i++)
        {
            var at = stage.Plan.At(From + (To - From) * i / Arches);
            var arch = stage
                .Add(
                    i is 0 or Arches ? "IglooPortal" : "IglooArch",
                    parent,
                    at.Position,
                    seenFrom: i is 0 or Arches ? 3000 : 600
                )
                .Transform;
            // The first portal is turned round, so that both portals face away from the tunnel.
            arch.Rotation = at.Rotation * Rotations.FromEuler(0, i == 0 ? 180 : 0, 0);
            Shimmer(Lamps.Whiten(arch.Find("Lights")!), (float)i / Arches, 1);
        }

        // InOrder picks the end that the trains reach first, whichever way they race.
        stage.Events.Sound("ChillyCastle_Igloo", stage.Events.InOrder(From, To).Begin);
        return outside.Bounds;
    }

    private Mesh Vault(float half, float height, Surface paint, bool isInside)
    {
        var vault = new Sweep(stage.Plan, "Igloo", paint) { Step = 20 };
        // The rows run from -1 to 12. Rows 0 to 11 form the arch, and the two extra ones become
        // skirts.
        return vault.Tilted(From, To, place => [.. Enumerable.Range(-1, Rows + 3).Select(row => Block(place, row))]);

        ProfilePoint Block(float place, int row)
        {
            // Clamping gives row -1 the angle of row 0 and row 12 that of row 11, so the skirts
            // drop straight down to -30 and close the gap to the ground.
            var (y, x) = MathF.SinCos(MathF.PI * Math.Clamp(row, 0, Rows) / Rows);
            var up = row is < 0 or > Rows ? -30 : y * height;
            // Mirroring x reverses the winding of the faces, so that the inner shell is seen from
            // within.
            return new ProfilePoint(isInside ? x * half : -x * half, up, vault.Checker(place, row + 1, s_ice, s_blue));
        }
    }

    /// <summary>Cycles through the colours endlessly, beginning at a share of the cycle.</summary>
    private static void Shimmer(Renderer lights, float begin, float strength)
    {
        const float Seconds = 4;
        var states = new AnimationController("Lights");
        // The offset sends the colours along the tunnel as a wave: arch 3 begins at 0.5, half a
        // cycle from arch 0. Arch 6 begins at 1, which the remainder wraps back to the colour of
        // arch 0.
        states.AddState(
            "Round",
            new AnimationClip("Round", Seconds, isLooping: true).Float(
                "",
                (_, share) => lights.Tint = Color.Lerp(Color.White, s_lights.Evaluate((share + begin) % 1), strength),
                (0, 0),
                (Seconds, 1)
            )
        );
        lights.AddComponent<Animator>(animator => animator.Controller = states);
    }
}
