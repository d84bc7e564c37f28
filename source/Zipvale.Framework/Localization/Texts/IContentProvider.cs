namespace Zipvale.Framework;

/// <summary>Reads the texts of a locale from one kind of file.</summary>
public interface IContentProvider
{
    /// <summary>
    /// Returns the texts of one file or, without a name, of all files in the locale's folder; empty when there are
    /// none.
    /// </summary>
    Dictionary<string, string?> GetStrings(Locale locale, string? fileName);
}
