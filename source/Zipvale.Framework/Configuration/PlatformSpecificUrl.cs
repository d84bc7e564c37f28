namespace Zipvale.Framework;

/// <summary>Addresses by the store that the program comes from.</summary>
public sealed class PlatformSpecificUrl(Hashtable? table = null) : UrlMap(table)
{
    protected override string GetKey() => "GOOGLEPLAY";
}
