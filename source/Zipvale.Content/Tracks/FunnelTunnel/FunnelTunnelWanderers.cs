using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Tracks.FunnelTunnel;

/// <summary>Marbles that roll along the funnel's rim, and ladybirds that toboggan down the snail's shell.</summary>
internal static class FunnelTunnelWanderers
{
    private static readonly string[] s_marbles = ["MarbleBlue", "MarblePink", "MarbleGreen"];

    public static IEnumerable<string> Models => [.. s_marbles, "Ladybird"];

    public static void AddMarbles(Funnel funnel, Spiral spiral, Transform parent)
    {
        const float Radius = 15;
        var way = Way(
            50,
            345,
            turn =>
            {
                var (radius, height) = funnel.RimAt(turn);
                return spiral.Point(turn, radius, height + 7);
            }
        );
        for (var i = 0; i < s_marbles.Length; i++)
        {
            // The ball's middle lies above the model's origin, about which it would otherwise roll.
            var marble = Add(s_marbles[i], parent, way, 17 + i * 3, i * 0.6f, Radius);
            marble.OrNull()?.Transform.GetChild(0).LocalPosition = Vector3.Zero;
        }
    }

    public static void AddLadybirds(Spiral spiral, Transform parent)
    {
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
            Add("Ladybird", parent, way, 9, i / 4f, 0);
        }
    }

    private static List<Vector3> Way(float from, float to, Func<float, Vector3> at) =>
        [.. Enumerable.Range(0, 61).Select(i => at(from + (to - from) * i / 60))];

    private static SceneObject? Add(
        string model,
        Transform parent,
        List<Vector3> way,
        float seconds,
        float share,
        float ballRadius
    )
    {
        var template = Resources.Load<SceneObject>("Models/Scenery/" + model);
        if (template == null)
        {
            return null;
        }

        var copy = SceneObject.Copy(template, parent);
        copy.Transform.LocalScale = new Vector3(ballRadius > 0 ? ballRadius / 1.6f : Planting.ModelScale * 1.4f);
        copy.AddComponent<Wanderer>(wanderer =>
        {
            wanderer._way = ballRadius > 0 ? way.ConvertAll(point => point + Vector3.UnitY * ballRadius) : way;
            (wanderer._seconds, wanderer._share, wanderer._ballRadius) = (seconds, share, ballRadius);
        });
        return copy;
    }
}
