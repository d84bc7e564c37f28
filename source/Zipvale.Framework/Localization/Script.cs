/*
 * Wraps a script code with its English name. Only the code counts for equality and hashing, so a
 * script parsed from a tag finds its named record in ReferenceData.
 */
using Alpha4 = Zipvale.Framework.ScriptCodes.ISO15924.Alpha4;

namespace Zipvale.Framework;

/// <summary>A writing system.</summary>
public readonly struct Script(Alpha4 alpha4, string? name) : IEquatable<Script>
{
    /// <summary>In English; empty when the script is in no table.</summary>
    public string Name => name ?? "";

    public Alpha4 Alpha4 { get; } = alpha4;

    public static bool operator ==(Script left, Script right) => left.Equals(right);

    public static bool operator !=(Script left, Script right) => !left.Equals(right);

    /// <summary>
    /// HANS becomes "Hans": the first letter stays and the rest is lowered, independently of the
    /// device's culture. Null without a code, so that a locale's tag leaves the part out.
    /// </summary>
    public string? GetTag() =>
        Alpha4 == default ? null : Alpha4.ToString()[0] + Alpha4.ToString()[1..].ToLowerInvariant();

    public bool Equals(Script other) => Alpha4 == other.Alpha4;

    public override bool Equals(object? obj) => obj is Script other && Equals(other);

    public override int GetHashCode() => Alpha4.GetHashCode();

    public override string ToString() => $"{nameof(Script)} (Name: {Name}, Alpha4: {Alpha4})";

    internal static Script Read(Hashtable record) =>
        new(CodeNames.Read<Alpha4>(record, "Alpha4"), record["Name"] as string);
}
