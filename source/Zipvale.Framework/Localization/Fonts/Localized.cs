/*
 * Keeps one value per locale ID, ignoring case; reading a locale without a value gives the type's
 * default.
 */
namespace Zipvale.Framework;

/// <summary>Values by locale.</summary>
public sealed class Localized<T>
{
    private readonly Dictionary<string, T> _content = new(StringComparer.OrdinalIgnoreCase);

    public T? this[Locale locale]
    {
        get => _content.GetValueOrDefault(locale.ID);
        set => _content[locale.ID] = value!;
    }
}
