namespace Zipvale.Framework;

/// <summary>The settings of all modules.</summary>
[ResourcePath("Initialization/FrameworkSettings")]
public sealed class FrameworkSettings : ScriptableSingleton<FrameworkSettings>
{
    internal ModuleSettings?[]? _settings;

    public ModuleSettings?[]? Settings
    {
        get => _settings;
        set => _settings = value;
    }

    /// <summary>The first settings of that type, or null.</summary>
    public T? Get<T>()
        where T : ModuleSettings
    {
        foreach (var settings in _settings ?? [])
        {
            if (settings is T match && match != null)
            {
                return match;
            }
        }

        return null;
    }
}
