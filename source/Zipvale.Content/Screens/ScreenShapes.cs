using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Screens;

/// <summary>Layouts are defined for a screen of 16:9. This adapts their parts to other screens.</summary>
internal static class ScreenShapes
{
    public const float Width = 768 * 16f / 9;

    /// <summary>
    /// Returns `wide` on screens of 16:9 or wider, `narrow` on 4:3, and a value between them on shapes in between.
    /// </summary>
    public static float ByShape(float wide, float narrow) =>
        float.Lerp(narrow, wide, Interpolation.InverseLerp(4f / 3, 16f / 9, (float)Screen.Width / Screen.Height));

    /// <summary>
    /// Keeps a part's distance to the nearer side of the screen. Its parent must be centred, and not scaled.
    /// </summary>
    public static T HeldToSide<T>(this T part)
        where T : Component
    {
        var x = part.Transform.LocalPosition.X;
        part.SceneObject.AddComponent<RepositionToResizeCam>(held =>
        {
            held.DefaultSize = new Vector2(Width, 768);
            held.RepositionAxis = RepositiontoResizeCamAxis.XOnly;
            // Treats the part as if it were right at the side, so that it moves exactly as far as the side does.
            held.TweakOffset = MathF.CopySign(Width / 2, x) - x;
        });
        return part;
    }

    /// <summary>Gives a part another scale and place on 4:3 screens, and interpolates between 4:3 and 16:9.</summary>
    /// <param name="scalesDepth">Whether to scale the depth too, for children turned out of the screen's plane.</param>
    public static Transform OnNarrowScreens(
        this Transform part,
        float scale,
        float x,
        float y,
        bool scalesDepth = false
    )
    {
        var change = new AspectRatioTransform.Transformable([part])
        {
            _splitAxes = true,
            _scaleMin = new Vector3(scale, scale, scalesDepth ? scale : 1),
            _scaleMax = part.LocalScale,
            _reposition = true,
            _localPositionMin = new Vector3(x, y, part.LocalPosition.Z),
            _localPositionMax = part.LocalPosition,
        };
        part.AddComponent<AspectRatioTransform>(shapes =>
            shapes._transformers = [
                new AspectRatioTransform.Transformer(new Vector2(4, 3), new Vector2(16, 9))
                {
                    _clampMode = AspectRatioTransform.Transformer.ClampMode.ClampToMaxOnly,
                    _transformables = [change],
                },
            ]
        );
        return part;
    }

    /// <summary>Shows parts only where the screen is at least twice as wide as it is high.</summary>
    public static void OnlyOnWideScreens(params SceneObject[] parts)
    {
        Array.ForEach(parts, static part => part.SetActive(false));
        new SceneObject("Wide").AddComponent<AspectRatioTransform>(shapes =>
            shapes._transformers = [
                new AspectRatioTransform.Transformer(new Vector2(2, 1), new Vector2(3, 1))
                {
                    _activators = [new AspectRatioTransform.Activator(parts)],
                },
            ]
        );
    }
}
