namespace Zipvale.Framework;

/// <summary>The events that the plug-in reports, by these names.</summary>
public enum NativeWebViewCallbackKey
{
    Close = 0,
    Timeout = 1,
    PageLoad = 2,
}
