namespace Zipvale.Framework;

/// <summary>The modules that the program uses, with their versions.</summary>
[ResourcePath("Metadata/ProjectMetadata")]
public sealed class ProjectMetadata : ScriptableSingleton<ProjectMetadata>
{
    internal ModuleMetadata?[]? _modulesMetadata;

    public ModuleMetadata?[]? ModulesMetadata
    {
        set => _modulesMetadata = value;
    }

    /// <summary>Finds a module by name, whatever the case; null when it is not used.</summary>
    public ModuleMetadata? GetModuleMetadata(string module)
    {
        ArgumentException.ThrowIfNullOrEmpty(module);
        return _modulesMetadata?.FirstOrDefault(metadata =>
            string.Equals(metadata?.Name, module, StringComparison.OrdinalIgnoreCase)
        );
    }
}
