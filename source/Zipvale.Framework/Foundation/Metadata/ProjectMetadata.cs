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

    /// <summary>Finds a module by name, ignoring case; returns null when the program does not use it.</summary>
    public ModuleMetadata? GetModuleMetadata(string module)
    {
        ArgumentException.ThrowIfNullOrEmpty(module);
        return _modulesMetadata?.FirstOrDefault(metadata =>
            string.Equals(metadata?.Name, module, StringComparison.OrdinalIgnoreCase)
        );
    }
}
