using Zipvale.Engine;

namespace Zipvale.Framework;

public sealed partial class TavroNetworkHubAdService
{
    /// <param name="Path">The film's address.</param>
    public readonly record struct sVideo(string Path, VideoResource? VideoResource, bool IsReady);

    /// <param name="Path">The cached file.</param>
    public readonly record struct sImage(string Path, Texture2D? Texture, bool IsReady);

    public readonly record struct sIcon(string Path, Texture2D? Texture, bool IsReady);

    /// <summary>One hub, from its caching to its dismissal. It owns the creatives that its views have fetched.</summary>
    public sealed class CachedAd
    {
        public sVideo Video { get; set; }

        /// <summary>The poster, or the first picture of the film.</summary>
        public sImage Image { get; set; }
        public sIcon Icon { get; set; }
        public AdConfig.AdEntry AdEntry { get; set; } = AdConfig.AdEntry.Empty;

        /// <summary>The app whose turn it is in the campaign; null when it has no creatives.</summary>
        public TavroNetworkCreativesConfiguration.AppMetadata? App { get; init; }
        public UIIcon.IconMetadata? TappedIcon { get; set; }
        public required TavroNetworkHubCampaignConfiguration.LocationEntry CurrentServingRequest { get; init; }
        public int NbDownloadTapped { get; set; }
        public required TavroNetworkHubLayoutConfiguration.Layout Layout { get; init; }

        /// <summary>The tapped app, which can differ from <see cref="App"/> in a hub with many icons.</summary>
        public TavroNetworkCreativesConfiguration.AppMetadata? TappedApp =>
            TappedIcon is null ? App : TavroNetworkCreativesConfiguration.GetAppMetadata(TappedIcon.AppAcronym);

        internal void DestroyCreatives()
        {
            EngineObject.Destroy(Image.Texture);
            EngineObject.Destroy(Icon.Texture);
            EngineObject.Destroy(Video.VideoResource);
        }
    }
}
