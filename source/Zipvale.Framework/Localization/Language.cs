/*
 * Describes a language by up to three ISO 639 codes and a name, where an enum's default value
 * stands for an unknown code. Read builds one from a configuration record through CodeNames, which
 * gives that default for a missing or unrecognised code. Equality and GetTag work on whichever
 * codes are known.
 */
using Alpha2 = Zipvale.Framework.LanguageCodes.ISO6391.Alpha2;
using Alpha3B = Zipvale.Framework.LanguageCodes.ISO6392.Alpha3B;
using Alpha3T = Zipvale.Framework.LanguageCodes.ISO6392.Alpha3T;

namespace Zipvale.Framework;

/// <summary>
/// A language, given by those of its codes that are known. Two languages are equal if they share any code.
/// </summary>
public readonly struct Language(Alpha2 alpha2, Alpha3B alpha3B, Alpha3T alpha3T, string? name) : IEquatable<Language>
{
    /// <summary>In English; empty when the language is in no table.</summary>
    public string Name => name ?? "";

    public Alpha2 Alpha2 { get; } = alpha2;

    public Alpha3B Alpha3B { get; } = alpha3B;

    public Alpha3T Alpha3T { get; } = alpha3T;

    private bool HasCode => Alpha2 != default || Alpha3B != default || Alpha3T != default;

    public static bool operator ==(Language left, Language right) => left.Equals(right);

    public static bool operator !=(Language left, Language right) => !left.Equals(right);

    /// <summary>
    /// Prefers the two-letter code, then the bibliographic and last the terminological one. German
    /// with all three gives "de"; a language without codes gives null.
    /// </summary>
    public string? GetTag() =>
        (
            Alpha2 != default ? Alpha2.ToString()
            : Alpha3B != default ? Alpha3B.ToString()
            : Alpha3T != default ? Alpha3T.ToString()
            : null
        )?.ToLowerInvariant();

    /// <summary>
    /// One shared known code is enough, so equality does not carry over: a language with only DE
    /// and one with only GER both equal one that has DE and GER, but not each other. Languages
    /// without any code are equal to one another, whatever their names.
    /// </summary>
    public bool Equals(Language other) =>
        HasCode
            ? Alpha2 != default && Alpha2 == other.Alpha2
                || Alpha3B != default && Alpha3B == other.Alpha3B
                || Alpha3T != default && Alpha3T == other.Alpha3T
            : !other.HasCode;

    public override bool Equals(object? obj) => obj is Language other && Equals(other);

    public override int GetHashCode() => HashCode.Combine(Name, Alpha2, Alpha3B, Alpha3T);

    public override string ToString() =>
        $"{nameof(Language)} (Name: {Name}, Alpha2: {Alpha2}, Alpha3B: {Alpha3B}, Alpha3T: {Alpha3T})";

    internal static Language Read(Hashtable record) =>
        new(
            CodeNames.Read<Alpha2>(record, "Alpha2"),
            CodeNames.Read<Alpha3B>(record, "Alpha3B"),
            CodeNames.Read<Alpha3T>(record, "Alpha3T"),
            record["Name"] as string
        );
}
