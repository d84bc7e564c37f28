namespace Zipvale.Framework;

/// <summary>What an option of a page is about.</summary>
public enum NativeWebViewOptionType
{
    CloseCallback = 0,
    TimeoutCallback = 1,
    PageLoadedCallback = 2,
    Javascript = 3,
    IsScrollable = 4,
    IsZoomable = 5,
}
