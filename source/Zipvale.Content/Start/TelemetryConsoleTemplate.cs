using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Start;

/// <summary>For testers: the list of analytics events.</summary>
[Resource(AnalyticsSettings.DefaultConsoleTemplatePath)]
internal sealed class TelemetryConsoleTemplate : Template
{
    public override void Build(SceneObject root) => root.AddComponent<TelemetryConsole>();
}
