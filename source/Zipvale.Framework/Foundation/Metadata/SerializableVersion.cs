using System.Globalization;

namespace Zipvale.Framework;

/// <summary>A version as text, and whether it is a development version.</summary>
[Serializable]
public sealed class SerializableVersion
{
    public const string DevSuffix = "-dev";

    private readonly string _value = "";

    public SerializableVersion() { }

    public SerializableVersion(Version version)
    {
        ArgumentNullException.ThrowIfNull(version);
        _value = version.ToString();
    }

    public string Value => _value;

    public bool IsDev { get; set; }

    /// <summary>
    /// Splits the text at "_" and "-" and parses the last piece that consists of digits and points. From "1.2_45" it
    /// therefore takes the build number, as version 45.0. A text without a version gives 0.0, and so does a single
    /// whole number.
    /// </summary>
    public static SerializableVersion Parse(string value)
    {
        ArgumentNullException.ThrowIfNull(value);
        var pieces = value.Split('_', '-');
        var candidate = pieces[0];
        if (pieces.Length > 1)
        {
            candidate = pieces.Select(WithDecimals).LastOrDefault(HasOnlyDigitsAndPoints, candidate);
        }

        return new SerializableVersion(Version.TryParse(candidate, out var version) ? version : new Version())
        {
            IsDev = value.EndsWith(DevSuffix, StringComparison.Ordinal),
        };
    }

    public static explicit operator SerializableVersion(Version version) => new(version);

    public static explicit operator Version?(SerializableVersion version)
    {
        ArgumentNullException.ThrowIfNull(version);
        return version._value.Length == 0 ? null : Version.Parse(version._value);
    }

    public static implicit operator string(SerializableVersion version)
    {
        ArgumentNullException.ThrowIfNull(version);
        return version.ToString();
    }

    public override string ToString() => IsDev ? _value + DevSuffix : _value;

    /// <summary>A version needs two parts: 7 becomes 7.00.</summary>
    private static string WithDecimals(string piece)
    {
        const NumberStyles Lenient = NumberStyles.Number | NumberStyles.AllowExponent;
        return
            int.TryParse(piece, Lenient, CultureInfo.InvariantCulture, out var number)
            || int.TryParse(piece, Lenient, CultureInfo.CurrentCulture, out number)
            ? number.ToString("F2", CultureInfo.CurrentCulture)
            : piece;
    }

    private static bool HasOnlyDigitsAndPoints(string piece) =>
        piece.All(static letter => char.IsAsciiDigit(letter) || letter == '.');
}
