/*
 * Sends copies of models along fixed paths. Each routine makes a list of points with Way, directly
 * or through Leap, and hands it to the private Add, which loads the model, copies it under the
 * parent and gives it a Wanderer with the path, the seconds and a share. Copies on one path get
 * evenly spaced shares, so that they do not move as one. The public Add starts it all and needs
 * the spiral that the funnel was built from, because turns on the rim are measured along it.
 */
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Tracks.FunnelTunnel;

/// <summary>
/// Models that always move: marbles on the funnel's rim, ladybirds on the snail's shell, sheep below the gap, balloons
/// into the sky.
/// </summary>
internal sealed class FunnelTunnelWanderers(TrackPlan plan, Transform parent)
{
    private static readonly string[] s_marbles = ["MarbleBlue", "MarblePink", "MarbleGreen"];
    private static readonly string[] s_balloons = ["BalloonRed", "BalloonBlue", "BalloonYellow", "BalloonGreen"];

    public static IEnumerable<string> Models => [.. s_marbles, .. s_balloons, "Ladybird", "SheepJump"];

    public void Add(Spiral snail, Spiral whirl, Funnel funnel)
    {
        AddMarbles(funnel, whirl);
        AddLadybirds(snail);
        AddSheep();
        AddBalloons();
    }

    /// <summary>Marbles as big as trains roll back and forth along the rim.</summary>
    private void AddMarbles(Funnel funnel, Spiral spiral)
    {
        const float Radius = 15;
        // Starts at turn 50, where the rim has reached its full width and height, clear of the
        // ramp at its beginning.
        var way = Way(
            50,
            330,
            turn =>
            {
                var (radius, height) = funnel.RimAt(turn);
                // The lip is 7 thick, so the ball's middle rides 7 + 15 = 22 above the rim's
                // centre line and the ball touches the top of the lip.
                return spiral.Point(turn, radius, height + 7 + Radius);
            }
        );
        for (var i = 0; i < 7; i++)
        {
            var marble = Add(s_marbles[i % s_marbles.Length], way, 17, i * 2f / 7, Radius / 1.6f, Radius);
            // The marble rolls about its origin. In the model, the ball's middle lies above the origin.
            marble.OrNull()?.Transform.GetChild(0).LocalPosition = Vector3.Zero;
        }
    }

    /// <summary>Ladybirds toboggan down the shell beside the track.</summary>
    private void AddLadybirds(Spiral spiral)
    {
        // Runs from the higher turn to the lower, since the track climbs round the snail as the
        // turn grows.
        var way = Way(
            405,
            235,
            turn =>
            {
                var (radius, height) = spiral.At(turn);
                return spiral.Point(turn, radius - 50, height - 4.5f);
            }
        );
        for (var i = 0; i < 4; i++)
        {
            Add("Ladybird", way, 9, i / 4f, Planting.ModelScale * 1.4f);
        }
    }

    /// <summary>Two sheep below the trains imitate their jump.</summary>
    private void AddSheep()
    {
        Add("SheepJump", Leap(2830, -16, -88, 2915, -16, -90, 46), 1.5f, 0, 16);
        Add("SheepJump", Leap(2845, 18, -90, 2930, 18, -86, 46), 1.7f, 0.5f, 16);
    }

    private void AddBalloons()
    {
        for (var i = 0; i < 8; i++)
        {
            // Balloons alternate between the sides and start further out each time: 78, -85, 92
            // and so on to -127.
            var (place, side) = (7400 + i * 17, i % 2 == 0 ? 78 + i * 7 : -78 - i * 7);
            var balloon = s_balloons[i % s_balloons.Length];
            Add(balloon, Leap(place, side, -10, place + 12, side * 1.2f, 190, 0), 24, i / 8f, 11, isUpright: true);
        }
    }

    /// <summary>
    /// Gives 61 points in 60 equal steps, both ends included. The start may be above the end, as
    /// for the ladybirds.
    /// </summary>
    private static List<Vector3> Way(float from, float to, Func<float, Vector3> at) =>
        [.. Enumerable.Range(0, 61).Select(i => at(from + (to - from) * i / 60))];

    /// <summary>An arc from one point beside and above the track to another.</summary>
    private List<Vector3> Leap(
        float fromPlace,
        float fromSide,
        float fromUp,
        float toPlace,
        float toSide,
        float toUp,
        float height
    )
    {
        var from = Beside(fromPlace, fromSide, fromUp);
        var to = Beside(toPlace, toSide, toUp);
        // The added height is 0 at both ends and full in the middle: with 46, a quarter of the way
        // gives 34.5. A height of 0 leaves a straight line, as for the balloons.
        return Way(0, 1, share => Vector3.Lerp(from, to, share) + Vector3.UnitY * (4 * share * (1 - share) * height));

        Vector3 Beside(float place, float side, float up)
        {
            var at = plan.At(place);
            // Flattening the right vector keeps the offset level, at its full length, where the
            // track banks.
            return at.Position + Vector3.Normalize(at.Right with { Y = 0 }) * side + Vector3.UnitY * up;
        }
    }

    private SceneObject? Add(
        string model,
        List<Vector3> way,
        float seconds,
        float share,
        float size,
        float ballRadius = 0,
        bool isUpright = false
    )
    {
        var template = Resources.Load<SceneObject>("Models/Scenery/" + model);
        if (template == null)
        {
            // A model that does not load is left out, so callers that use the result must allow
            // for null, as AddMarbles does.
            return null;
        }

        var copy = SceneObject.Copy(template, parent);
        copy.Transform.LocalScale = new Vector3(size);
        copy.AddComponent<Wanderer>(wanderer =>
        {
            (wanderer._way, wanderer._seconds, wanderer._share) = (way, seconds, share);
            (wanderer._ballRadius, wanderer._isUpright) = (ballRadius, isUpright);
        });
        return copy;
    }
}
