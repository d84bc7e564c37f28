/*
 * Places one numbered cloud in a ring around a middle point, deriving model, distance, height and
 * size from the number, so the same number gives the same cloud.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content.Landscape;

/// <summary>Small white clouds that drift over the land.</summary>
internal static class Cloud
{
    public static void Add(int number, Vector2 middle)
    {
        var template = Resources.Load<SceneObject>($"Models/Scenery/Cloud{number % 3 + 1}");
        if (template == null)
        {
            return;
        }

        var cloud = SceneObject.Copy(template);
        // Each number turns about 137.5 degrees further, so successive clouds spread around the
        // ring instead of bunching: 1, 2 and 3 land near 138, 275 and 53 degrees.
        var angle = number * MathF.Tau * 0.382f;
        var distance = 900 + Noise.Hash(number, 1) * 1300;
        cloud.Transform.Position = new Vector3(
            middle.X + MathF.Sin(angle) * distance,
            330 + Noise.Hash(number, 2) * 260,
            middle.Y + MathF.Cos(angle) * distance
        );
        cloud.Transform.LocalScale = new Vector3(26 + Noise.Hash(number, 3) * 22);
        cloud.Transform.LookAt(new Vector3(middle.X, cloud.Transform.Position.Y, middle.Y));
        cloud.GetComponentInChildren<MeshRenderer>(includeInactive: true).OrNull()?.CastsShadow = false;
        cloud.Transform.MoveBy(new Vector3(160, 0, 0), 90);
    }
}
