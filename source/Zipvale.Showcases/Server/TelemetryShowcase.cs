using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>A race and its analytics events. A development server prints the same events in its output.</summary>
[SceneName(
    "Showcase/Telemetry",
    About = "a race with the console of analytics events; T opens the contexts' test window"
)]
internal sealed class TelemetryShowcase : RaceShowcase
{
    protected override void Open()
    {
        TelemetryConsole.Load(AnalyticsSettings.DefaultConsoleTemplatePath);

        // Placed so that it covers none of the race's buttons.
        TelemetryConsole.WindowRect = new Rect(8, 150, 400, 330);
        new SceneObject(nameof(Windows), typeof(Windows)).KeepAcrossScenes();
        base.Open();
    }

    private sealed class Windows : Component
    {
        private GuiTelemetryTest? _window;

        protected override void Update()
        {
            base.Update();

            // Set in every frame, because documents and their filters keep resetting it.
            TavroTelemetry.Configuration.IsConsoleEnabled = true;
            if (!Input.KeyWentDown(Key.T))
            {
                return;
            }

            if (_window != null)
            {
                Destroy(_window);
                return;
            }

            _window = SceneObject.AddComponent<GuiTelemetryTest>(static window =>
                window._area = window._area with { X = Screen.Width - window._area.Width - 8 }
            );
        }
    }
}
