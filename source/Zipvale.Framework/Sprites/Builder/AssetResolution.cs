/*
 * Holds the scale and size limits of one atlas density. The setters of the scale and the dicing
 * size ignore values out of range instead of throwing, so the last valid value stays. Sorting and
 * the operators look only at the scale.
 */
using System.Globalization;

namespace Zipvale.Framework;

/// <summary>One of the densities at which an atlas is built. The largest scale sorts first.</summary>
[Serializable]
public class AssetResolution : IComparable
{
    public const int DefaultTextureMaximumSize = 1024;
    public const int DefaultDicingSize = 64;

    internal float _scale = 1;
    internal int _maxAtlasSize = DefaultTextureMaximumSize;
    internal int _dicingSize = DefaultDicingSize;
    internal bool _isEnabled = true;

    /// <summary>Takes only values above 0.</summary>
    public float Scale
    {
        get => _scale;
        // NaN fails the comparison too, so it is ignored like 0 and negative values.
        set => _scale = value > 0 ? value : _scale;
    }

    public int MaxAtlasSize
    {
        get => _maxAtlasSize;
        set => _maxAtlasSize = value;
    }

    /// <summary>Takes only values above 1.</summary>
    public int DicingSize
    {
        get => _dicingSize;
        set => _dicingSize = value > 1 ? value : _dicingSize;
    }

    public bool IsEnabled
    {
        get => _isEnabled;
        set => _isEnabled = value;
    }

    /// <summary>
    /// Two nulls are equal, and null differs from any resolution, so a comparison with null works
    /// as usual.
    /// </summary>
    public static bool operator ==(AssetResolution? left, AssetResolution? right) => left?._scale == right?._scale;

    public static bool operator !=(AssetResolution? left, AssetResolution? right) => !(left == right);

    /// <summary>Identity, unlike the operators, which compare scales.</summary>
    public override bool Equals(object? obj) => ReferenceEquals(this, obj);

    /// <summary>
    /// Must follow Equals: two resolutions of scale 2 are equal by operator but remain separate
    /// keys in a hash set.
    /// </summary>
    public override int GetHashCode() => base.GetHashCode();

    public override string ToString() => $"@{_scale.ToString(CultureInfo.CurrentCulture)}x";

    public virtual int CompareTo(object? obj) =>
        obj is AssetResolution other
            ? other._scale.CompareTo(_scale)
            : throw new ArgumentException("Only resolutions can be compared.", nameof(obj));
}
