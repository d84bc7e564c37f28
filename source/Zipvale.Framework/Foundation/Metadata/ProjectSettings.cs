using Zipvale.Engine;

namespace Zipvale.Framework;

public interface IProjectSettings
{
    /// <summary>Three characters that identify the program in user records and campaigns.</summary>
    string? ProjectShortCode { get; }
}

[Serializable]
public sealed class ProjectSettings : IProjectSettings
{
    internal string? _projectShortCode;

    public string? ProjectShortCode => _projectShortCode;
}

/// <summary>Stores the project's settings in the framework settings, next to those of the modules.</summary>
public sealed class ProjectSettingsAsset : ModuleSettings, IProjectSettings
{
    internal ProjectSettings? _settings = new();

    public string? ProjectShortCode => _settings?.ProjectShortCode;
}

public static class TavroProjectSettings
{
    public static IProjectSettings? Settings
    {
        get
        {
            var framework = FrameworkSettings.Instance;
            return framework == null ? null : framework.Get<ProjectSettingsAsset>();
        }
    }

    public static string? ProjectShortCode => Settings?.ProjectShortCode;
}
