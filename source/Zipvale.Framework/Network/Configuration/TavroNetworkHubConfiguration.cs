namespace Zipvale.Framework;

/// <summary>The rules of the hub as an ad service.</summary>
public sealed class TavroNetworkHubConfiguration : AdWrapperConfiguration
{
    public override string Key => "TavroNetworkHub";
}
