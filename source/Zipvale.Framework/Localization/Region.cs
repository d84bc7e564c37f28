/*
 * Describes a region by up to three codes and compares by whichever of them both sides have. This
 * lets ReferenceData find the full record for a region that was parsed from a tag and has just one
 * code. GetTag supplies the region's part of a locale's ID.
 */
using Alpha2 = Zipvale.Framework.RegionCodes.ISO31662.Alpha2;
using Alpha3 = Zipvale.Framework.RegionCodes.ISO31662.Alpha3;
using Numeric = Zipvale.Framework.RegionCodes.Unm49.Numeric;

namespace Zipvale.Framework;

/// <summary>
/// A country or larger area, given by those of its codes that are known. Two regions are equal if they share any code.
/// </summary>
public readonly struct Region(Alpha2 alpha2, Alpha3 alpha3, Numeric numeric, string? name) : IEquatable<Region>
{
    /// <summary>In English; empty when the region is in no table.</summary>
    public string Name => name ?? "";

    public Alpha2 Alpha2 { get; } = alpha2;

    public Alpha3 Alpha3 { get; } = alpha3;

    public Numeric Numeric { get; } = numeric;

    private bool HasCode => Alpha2 != default || Alpha3 != default || Numeric != default;

    public static bool operator ==(Region left, Region right) => left.Equals(right);

    public static bool operator !=(Region left, Region right) => !left.Equals(right);

    /// <summary>
    /// The two-letter code is preferred, then the three-letter one, then the number. Names of
    /// numeric codes begin with an underscore, as C# names cannot begin with a digit, so _419 is
    /// cut to "419".
    /// </summary>
    public string? GetTag() =>
        Alpha2 != default ? Alpha2.ToString()
        : Alpha3 != default ? Alpha3.ToString()
        : Numeric != default ? Numeric.ToString()[1..]
        : null;

    /// <summary>
    /// Each code must be set before it is compared; otherwise two regions that both lack it would
    /// match. A region without codes equals only another without codes.
    /// </summary>
    public bool Equals(Region other) =>
        HasCode
            ? Alpha2 != default && Alpha2 == other.Alpha2
                || Alpha3 != default && Alpha3 == other.Alpha3
                || Numeric != default && Numeric == other.Numeric
            : !other.HasCode;

    public override bool Equals(object? obj) => obj is Region other && Equals(other);

    public override int GetHashCode() => HashCode.Combine(Name, Alpha2, Alpha3, Numeric);

    public override string ToString() =>
        $"{nameof(Region)} (Name: {Name}, Alpha2: {Alpha2}, Alpha3: {Alpha3}, Numeric: {Numeric})";

    internal static Region Read(Hashtable record) =>
        new(
            CodeNames.Read<Alpha2>(record, "Alpha2"),
            CodeNames.Read<Alpha3>(record, "Alpha3"),
            CodeNames.Read<Numeric>(record, "Numeric"),
            record["Name"] as string
        );
}
