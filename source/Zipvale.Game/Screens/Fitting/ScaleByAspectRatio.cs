using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// Applies the scales listed for the widest aspect ratio that is not wider than the screen, or else for the narrowest
/// one.
/// </summary>
public sealed class ScaleByAspectRatio : Component
{
    public const int ASPECT_RATIO_DECIMAL_PRECISION = 1000;

    public static readonly (int X, int Y) IPAD_ASPECT = (4, 3);
    public static readonly (int X, int Y) IPHONE4_ASPECT = (3, 2);

    internal List<AspectRatioList> _aspectRatioLists = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        EnsureList(IPAD_ASPECT);
        EnsureList(IPHONE4_ASPECT);
        var aspect = Cut(CameraManager.Instance.MainCamera!.Aspect);
        var chosen =
            _aspectRatioLists.Where(list => RatioOf(list) <= aspect).MaxBy(RatioOf)
            ?? _aspectRatioLists.MinBy(RatioOf)!;
        foreach (var entry in chosen.ObjectScales)
        {
            if (entry.ObjectToScale != null)
            {
                entry.ObjectToScale.Transform.LocalScale = entry.Scale;
            }
        }
    }

    private void EnsureList((int X, int Y) ratio)
    {
        if (!_aspectRatioLists.Exists(list => list.AspectRatio == ratio))
        {
            _aspectRatioLists.Add(new AspectRatioList { AspectRatio = ratio });
        }
    }

    private static float RatioOf(AspectRatioList list) => Cut((float)list.AspectRatio.X / list.AspectRatio.Y);

    private static float Cut(float ratio) =>
        MathF.Floor(ratio * ASPECT_RATIO_DECIMAL_PRECISION) / ASPECT_RATIO_DECIMAL_PRECISION;

    [Serializable]
    public sealed class AspectRatioList
    {
        public (int X, int Y) AspectRatio;
        public List<SceneObjectScale> ObjectScales = [];
    }

    [Serializable]
    public sealed class SceneObjectScale
    {
        public SceneObject? ObjectToScale;
        public Vector3 Scale = Vector3.One;
    }
}
