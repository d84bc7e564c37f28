namespace Zipvale.Framework;

/// <summary>What can be set about the analytics back end.</summary>
public sealed class AmplitudeSettings : ModuleSettings
{
    internal bool _isSearchAdAttributionEnabled = true;

    public bool IsSearchAdAttributionEnabled => _isSearchAdAttributionEnabled;
}
