/*
 * Builds the star boost in two steps. Build first creates what the rest hangs on: the spinner that
 * carries the ribbons, their common paint and the emitter of small stars, which is also the parent
 * of the big star. It then attaches ShootingStarVFX and hands it the spinner, the ribbons, the
 * stars, the sparkles and a rainbow material. The palette s_colors drives both the ribbons and the
 * sparkles.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Trains.Boosts;

/// <summary>A big golden star shines behind the train, and ribbons wind a rainbow round the train.</summary>
[Resource("Prefabs/Trains/Boosts/ShootingStarVFX_V2")]
internal sealed class StarBoost : Template
{
    private const float Radius = 17;

    /// <summary>
    /// Each colour makes one ribbon, and the array's length is passed on to Streaks.Round, so a
    /// sixth colour gives a sixth ribbon with no other change. The sparkles follow as well.
    /// </summary>
    private static readonly string[] s_colors = ["FF4F6A", "FFC62E", "5FE06A", "3FB8FF", "B06BF0"];

    public override void Build(SceneObject root)
    {
        var spinner = new SceneObject("Star", root.Transform).Transform;
        var ribbon = Streaks.Paint(alpha: 0.9f);
        // Kept in a variable because it is needed twice: as parent of the big star and as the
        // component's star emitter. The big star itself is not handed over, so it depends on this
        // parent to play.
        var stars = Sparks.Add(
            root.Transform,
            "Stars",
            new Vector3(0, 0, -12),
            static stars =>
            {
                stars.ShowParticle("GoldStar");
                (stars.Rate, stars.MaxParticles, stars.Lifetime) = (26, 32, (0.6f, 1.1f));
                (stars.Shape, stars.Radius, stars.Speed) = (EmitterShape.Sphere, 9, (22, 42));
                (stars.MinSize, stars.MaxSize) = (new Vector3(5), new Vector3(11));
                (stars.Rotation, stars.Spin, stars.Inheritance) = ((0, 360), (-260, 260), 0.78f);
                (stars.Gravity, stars.SparesView) = (new Vector3(0, 25, 0), true);
                stars.SizeOverLife = new Curve((0, 0.2f), (0.2f, 1), (0.8f, 0.8f), (1, 0));
            }
        );

        // The big star's emitter is a child of the small stars' emitter, and so plays with it. Each big star flares up
        // as the previous one fades.
        Sparks.Add(
            stars.Transform,
            "Big star",
            new Vector3(0, 8, 12),
            static star =>
            {
                // With a rate of 0, stars come only from the burst of one at the start of each
                // 0.36 cycle. A star lives 0.62, so it overlaps the next by 0.62 - 0.36 = 0.26.
                // Two show at once at most, under the limit of 3.
                star.ShowParticle("GoldStar", light: 0.1f);
                (star.Rate, star.Bursts, star.MaxParticles, star.Lifetime) = (0, [(0, 1)], 3, 0.62f);
                (star.Duration, star.Speed, star.IsInWorld, star.Spin) = (0.36f, 0, false, 200);
                star.DepthOffset = 16;
                star.MinSize = star.MaxSize = new Vector3(54);
                // The star swells from 54 × 0.6 = 32 to 54 × 1.1 = 59 and is still growing at its
                // end, so the clear last key of the next gradient has to take it away.
                star.SizeOverLife = new Curve((0, 0.6f), (0.25f, 0.92f), (1, 1.1f));
                star.ColorOverLife = new Gradient(Color.White, Color.White, Color.White, Color.White.WithAlpha(0));
            }
        );

        root.AddComponent<ShootingStarVFX>(star =>
        {
            star._vfxFrontAnchor = spinner;
            star._shootingStarTrailRenderers =
            [
                .. s_colors.Select(
                    (color, i) =>
                        Streaks.Add(
                            spinner,
                            Streaks.Round(i, s_colors.Length, Radius),
                            ribbon,
                            6,
                            Streaks.Fading(color, color)
                        )
                ),
            ];
            star._starsParticleSystem = stars;
            star._sparklesParticleSystem = Sparks.Add(
                root.Transform,
                "Sparkles",
                new Vector3(0, 0, -6),
                static sparkles =>
                {
                    // The limit equals the rate times the longest life, 50 × 1 = 50, so a higher
                    // rate or longer life needs a higher limit.
                    sparkles.ShowEffect("Sparkle", light: 0.4f);
                    (sparkles.Rate, sparkles.MaxParticles, sparkles.Lifetime) = (50, 50, (0.5f, 1));
                    (sparkles.Shape, sparkles.Radius, sparkles.Speed) = (EmitterShape.Sphere, 14, (10, 30));
                    (sparkles.MinSize, sparkles.MaxSize, sparkles.Inheritance) = (new Vector3(4), new Vector3(8), 0.7f);
                    sparkles.Colors = new Gradient([.. s_colors.Select(Color.FromHex)]);
                    sparkles.SizeOverLife = new Curve((0, 0), (0.2f, 1), (1, 0));
                }
            );
            // A material of its own, made from Material.Lit: switching the keyword on in the
            // shared one would turn everything else that uses it to rainbow. It must exist before
            // the unseen renderer below takes it.
            star._rainbowMaterial = new Material(Material.Lit) { Name = "Rainbow" };
            star._rainbowMaterial.SetKeyword("RAINBOW", true);

            // This renderer has no mesh. It only makes sure that the shader is warmed up while the race loads.
            root.AddComponent<MeshRenderer>(unseen =>
                (unseen.SharedMaterial, unseen.IsEnabled) = (star._rainbowMaterial, false)
            );
            star._overrideSpeedLinesGradient = true;
            star._boostSpeedLinesGradient = Streaks.Fading("FFF6C0", "FF9AD0");
        });
    }
}
