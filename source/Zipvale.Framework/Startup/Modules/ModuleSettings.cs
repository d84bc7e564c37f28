using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The settings of one module of the framework.</summary>
public class ModuleSettings : DataAsset
{
    internal bool _isEnabled = true;

    public bool IsEnabled
    {
        get => _isEnabled;
        set => _isEnabled = value;
    }
}

/// <summary>Settings with values that differ between the stores. Kept for other games.</summary>
public abstract class PlatformSpecificModuleSettings : ModuleSettings;
