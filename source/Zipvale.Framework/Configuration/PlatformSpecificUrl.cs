namespace Zipvale.Framework;

/// <summary>URLs by app store.</summary>
public sealed class PlatformSpecificUrl(Hashtable? table = null) : UrlMap(table)
{
    protected override string GetKey() => "GOOGLEPLAY";
}
