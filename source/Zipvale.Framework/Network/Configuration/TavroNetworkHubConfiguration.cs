namespace Zipvale.Framework;

/// <summary>The configuration of the hub as an ad service.</summary>
public sealed class TavroNetworkHubConfiguration : AdWrapperConfiguration
{
    public override string Key => "TavroNetworkHub";
}
