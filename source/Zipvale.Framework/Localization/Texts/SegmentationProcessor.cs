using Alpha2 = Zipvale.Framework.LanguageCodes.ISO6391.Alpha2;

namespace Zipvale.Framework;

/// <summary>
/// Replaces the visible line-break marks in Japanese, Korean, Thai and Chinese texts with zero-width spaces.
/// </summary>
public sealed class SegmentationProcessor : ITextProcessor
{
    private const char Mark = '\u2420';
    private const char ZeroWidthSpace = '\u200b';

    public bool IsSupported(Locale locale) =>
        locale.Language.Alpha2 is Alpha2.JA or Alpha2.KO or Alpha2.TH or Alpha2.ZH;

    public string? Process(string? value) => value?.Replace(Mark, ZeroWidthSpace);
}
