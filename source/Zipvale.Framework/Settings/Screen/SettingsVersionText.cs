/*
 * Fills its text once, when the component is created, with version and revision separated by a
 * space. If either is null or blank, as when there is no application service, the text becomes
 * "dev".
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Shows the program's version and revision.</summary>
public sealed class SettingsVersionText : Component
{
    internal TUIText? _text;

    protected override void OnCreate()
    {
        base.OnCreate();
        var application = CoreServices.Get<IApplicationService>();
        var (version, revision) = (application?.Version, application?.Revision);
        _text
            .OrNull()
            ?.SetValue(
                string.IsNullOrWhiteSpace(version) || string.IsNullOrWhiteSpace(revision)
                    ? "dev"
                    : $"{version} {revision}"
            );
    }
}
