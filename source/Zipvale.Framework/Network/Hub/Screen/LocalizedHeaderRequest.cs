using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Fetches the hub's header in the language of the game, and again whenever the language changes.</summary>
public sealed class LocalizedHeaderRequest
{
    static LocalizedHeaderRequest() => Application.WorldEmptied += static () => HeaderRemoteURL = "";

    public static string HeaderRemoteURL { get; private set; } = "";

    public void Init()
    {
        CoreServices.Get<ILocalizationService>()?.LocaleUpdated += OnLocaleUpdated;
        CacheHeader();
    }

    private static void CacheHeader()
    {
        var language = CoreServices.Get<ILocalizationService>()?.Locale?.Language.GetTag()?.ToUpperInvariant() ?? "EN";
        var address =
            $"{TavroNetworkCreativesConfiguration.HubUIAssetPath}Localization/MoreTavroBanner/MoreTavroMagic_{language}.png";

        // Without a content server the path is no address.
        if (Uri.IsWellFormedUriString(address, UriKind.Absolute))
        {
            HeaderRemoteURL = address;
            TavroNetworkHubAdService.MediaProvider?.Download(address);
        }
    }

    private void OnLocaleUpdated(Locale locale) => CacheHeader();
}
