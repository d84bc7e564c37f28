using System.Globalization;
using System.Runtime.CompilerServices;

namespace Zipvale.Framework;

/// <summary>An interpolated line for the ad console. A release build does not even evaluate the values in it.</summary>
[InterpolatedStringHandler]
public ref struct ConsoleLine
{
    private DefaultInterpolatedStringHandler _text;

    public ConsoleLine(int literalLength, int formattedCount, out bool isWanted)
    {
        isWanted = AdvertisingBuildInfo.IsDevelopmentBuild;
        _text = isWanted ? new(literalLength, formattedCount, CultureInfo.InvariantCulture) : default;
    }

    public void AppendLiteral(string text) => _text.AppendLiteral(text);

    public void AppendFormatted<T>(T value) => _text.AppendFormatted(value);

    internal string Take() => AdvertisingBuildInfo.IsDevelopmentBuild ? _text.ToStringAndClear() : "";
}
