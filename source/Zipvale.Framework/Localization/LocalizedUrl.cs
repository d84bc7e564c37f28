/*
 * Looks up addresses by the full ID of the current locale, or by an empty key while there is none.
 */
namespace Zipvale.Framework;

/// <summary>Addresses by language.</summary>
public sealed class LocalizedUrl(Hashtable? table = null) : UrlMap(table)
{
    protected override string GetKey() => CoreServices.Get<ILocalizationService>()?.Locale?.ID ?? "";
}
