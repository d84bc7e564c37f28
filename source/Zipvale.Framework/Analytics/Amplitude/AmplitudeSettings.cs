namespace Zipvale.Framework;

/// <summary>The settings of the analytics back end.</summary>
public sealed class AmplitudeSettings : ModuleSettings
{
    internal bool _isSearchAdAttributionEnabled = true;

    public bool IsSearchAdAttributionEnabled => _isSearchAdAttributionEnabled;
}
