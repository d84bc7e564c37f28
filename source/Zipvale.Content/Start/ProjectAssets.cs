using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Start;

/// <summary>Metadata of the program: the modules that it is made of.</summary>
internal sealed class ProjectAssets : AssetGroup
{
    private static readonly string[] s_modules =
    [
        "initialization",
        "saving",
        "saving.cloud",
        "permissions",
        "hardware",
        "platforms",
        "authentication",
        "localization",
        "configurations",
        "ab-testing",
        "analytics",
        "analytics.amplitude",
        "cameras",
        "flow",
        "audio",
        "voiceovers",
        "webviews",
        "settings",
        "age-gates",
        "legal",
        "ratings",
        "tavronetwork",
        "tween",
    ];

    public override void Register() =>
        Resources.Register(
            "Metadata/ProjectMetadata",
            static () =>
                DataAsset.Create<ProjectMetadata>(static project =>
                    project.ModulesMetadata = Array.ConvertAll(s_modules, Describe)
                )
        );

    /// <summary>
    /// Modules are built with the program and have its version; none of these wraps a third-party SDK.
    /// </summary>
    private static ModuleMetadata Describe(string module) =>
        new("com.tavro." + module, SerializableVersion.Parse(Application.Version), new SerializableVersion());
}
