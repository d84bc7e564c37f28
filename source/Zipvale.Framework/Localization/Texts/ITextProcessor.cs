namespace Zipvale.Framework;

/// <summary>Prepares the texts of some languages for display.</summary>
public interface ITextProcessor
{
    bool IsSupported(Locale locale);

    string? Process(string? value);
}
