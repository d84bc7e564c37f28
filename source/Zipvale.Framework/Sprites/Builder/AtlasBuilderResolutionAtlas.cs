using System.Globalization;

namespace Zipvale.Framework;

/// <summary>Size of a built atlas, and how much of it is empty. Kept for other games.</summary>
[Serializable]
public class AtlasBuilderResolutionAtlas(float wastage, int width, int height)
{
    internal float _wastage = wastage;
    internal int _width = width;
    internal int _height = height;

    /// <summary>In percent.</summary>
    public float Wastage => _wastage;

    public int Width => _width;

    public int Height => _height;

    public override string ToString() =>
        string.Create(CultureInfo.CurrentCulture, $"{_width} x {_height}, {_wastage:F2}% of wastage");
}
