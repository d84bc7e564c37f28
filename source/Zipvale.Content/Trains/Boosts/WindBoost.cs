/*
 * Builds the wind boost round a spinner that carries four streaks, with three emitters beside it.
 * Build first prepares the spinner and the gust paint, including its repeating texture, since
 * every streak uses them. It then attaches WhirlyWindVFX and hands it the spinner, the streaks and
 * an array with the whirl, the clouds and the leaves. The emitters are children of the root and
 * not of the spinner, so turning the spinner moves only the streaks.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Trains.Boosts;

/// <summary>A whirlwind lies along the track with the train in its mouth, and throws out clouds and leaves.</summary>
[Resource("Prefabs/Trains/Boosts/WhirlyWindVFX")]
internal sealed class WindBoost : Template
{
    /// <summary>
    /// Sets both how many streaks are made and the count that Streaks.Round receives, so the two
    /// cannot drift apart.
    /// </summary>
    private const int StreakCount = 4;

    public override void Build(SceneObject root)
    {
        var spinner = new SceneObject("Spinner", root.Transform).Transform;
        var gust = Streaks.Paint(alpha: 0.9f);
        // Require fetches the picture that replaces the paint's main texture. The sharpness and
        // wrap settings belong to the texture and not to the paint.
        var wind = Resources.Require<Texture2D>("Textures/Gust");
        wind.IsAlwaysSharp = false;
        gust.MainTexture = wind;
        // Reaches the same texture through the paint. Repeating lets the picture run on along a
        // streak instead of stretching its last pixels.
        gust.MainTexture.Wrap = TextureWrap.Repeat;

        // From here on, wind means the component; the parameter hides the texture of the same
        // name, which is already in the paint by then.
        root.AddComponent<WhirlyWindVFX>(wind =>
        {
            wind._spinAnchor = spinner;
            wind._windStreakTrailRenderers =
            [
                .. Enumerable
                    .Range(0, StreakCount)
                    .Select(i =>
                        Streaks.Add(
                            spinner,
                            Streaks.Round(i, StreakCount, 18),
                            gust,
                            7,
                            Streaks.Fading("FFFFFF", "BFF5E8")
                        )
                    ),
            ];
            wind._cloudParticleSystems =
            [
                Sparks.Add(
                    root.Transform,
                    "Whirl",
                    Vector3.Zero,
                    static whirl =>
                    {
                        // The pictures ride with the train and move back 60 × 0.6 = 36 in their
                        // life, while gravity lifts them by about 23, so they line up as a funnel
                        // that bends upwards. Even the slowest spin makes a full turn: 620 × 0.6 =
                        // 372 degrees.
                        whirl.ShowParticle("Whirl");
                        (whirl.Rate, whirl.MaxParticles, whirl.Lifetime, whirl.IsInWorld) = (11, 8, 0.6f, false);
                        (whirl.Speed, whirl.Angle, whirl.Gravity) = (-60, 3, new Vector3(0, 130, 0));
                        (whirl.Rotation, whirl.Spin) = ((0, 360), (620, 760));
                        whirl.MinSize = whirl.MaxSize = new Vector3(72);
                        // Each picture doubles from 36 to 72 as it moves back, which widens the
                        // funnel towards its end. The clear last key of the colours hides its
                        // removal at full size.
                        whirl.SizeOverLife = new Curve((0, 0.5f), (1, 1));
                        whirl.ColorOverLife = new Gradient(
                            Color.White.WithAlpha(0.3f),
                            Color.White,
                            Color.White.WithAlpha(0.8f),
                            Color.White.WithAlpha(0)
                        );
                    }
                ),
                Sparks.Add(
                    root.Transform,
                    "Clouds",
                    new Vector3(0, -9, -14),
                    static clouds =>
                    {
                        // The clouds have no speed of their own: they inherit 0.75 of the train's,
                        // fall behind by the rest and rise slowly from their start 9 below the
                        // root.
                        clouds.ShowPuff();
                        (clouds.Rate, clouds.MaxParticles, clouds.Lifetime) = (24, 20, (0.5f, 0.8f));
                        (clouds.Shape, clouds.BoxSize, clouds.Speed) = (EmitterShape.Box, new Vector3(28, 3, 6), 0);
                        (clouds.MinSize, clouds.MaxSize, clouds.Rotation) = (new Vector3(5), new Vector3(9), (0, 360));
                        (clouds.Inheritance, clouds.Gravity) = (0.75f, new Vector3(0, 24, 0));
                        clouds.SizeOverLife = new Curve((0, 0.3f), (0.3f, 1), (1, 0));
                    }
                ),
                Sparks.Add(
                    root.Transform,
                    "Leaves",
                    new Vector3(0, 0, -8),
                    static leaves =>
                    {
                        // Leaves leave the sphere at 30 to 50, fast enough to scatter. At most 26
                        // × 1 = 26 are alive, under the limit of 28.
                        leaves.ShowParticle("Leaf");
                        (leaves.Rate, leaves.MaxParticles, leaves.Lifetime) = (26, 28, (0.6f, 1));
                        (leaves.Shape, leaves.Radius, leaves.Speed) = (EmitterShape.Sphere, 14, (30, 50));
                        (leaves.MinSize, leaves.MaxSize) = (new Vector3(5), new Vector3(8));
                        (leaves.Rotation, leaves.Spin, leaves.Inheritance) = ((0, 360), (300, 600), 0.8f);
                        leaves.Colors = new Gradient(
                            Color.FromHex("5FD04A"),
                            Color.FromHex("C5E85A"),
                            Color.FromHex("FFA53D")
                        );
                        // Full size lasts from 0.2 to 0.8 of the life, so the leaves stay readable
                        // and only shrink away in the last fifth.
                        leaves.SizeOverLife = new Curve((0, 0.3f), (0.2f, 1), (0.8f, 1), (1, 0));
                    }
                ),
            ];
            wind._overrideTiltInCurves = true;
        });
    }
}
