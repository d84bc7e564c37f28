using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Screens;

/// <summary>Layouts are told for a screen of 16:9. On others, what stands at a side keeps its distance to that side.</summary>
internal static class ScreenSides
{
    private const float Width = 768 * 16f / 9;

    /// <summary>Holds a part to the side on which it stands; it is to hang on the screen's own root.</summary>
    public static T HeldToSide<T>(this T part)
        where T : Component
    {
        var x = part.Transform.LocalPosition.X;
        part.SceneObject.AddComponent<RepositionToResizeCam>(held =>
        {
            held.DefaultSize = new Vector2(Width, 768);
            held.RepositionAxis = RepositiontoResizeCamAxis.XOnly;
            // As if it stood at the very side, which moves as much as the screen grows.
            held.TweakOffset = MathF.CopySign(Width / 2, x) - x;
        });
        return part;
    }
}
