using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A remote picture and the state of its download. Kept for other games.</summary>
public sealed class CrossPromoImageData
{
    public enum eDownloadResult
    {
        NONE = 0,
        SUCCESS = 1,
        ERROR = 2,
    }

    public Texture2D Image { get; set; } = new(0, 0);

    public eDownloadResult Result { get; set; }

    public string Url { get; set; } = "";

    public string Filename { get; set; } = "";

    public bool IsDownloading { get; set; }

    public bool IsQueued { get; set; }
}
