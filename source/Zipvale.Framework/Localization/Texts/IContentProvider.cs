namespace Zipvale.Framework;

/// <summary>Reads the texts of a locale from one kind of file.</summary>
public interface IContentProvider
{
    /// <summary>Those of one file, or of all in the locale's folder. Empty when there are none.</summary>
    Dictionary<string, string?> GetStrings(Locale locale, string? fileName);
}
