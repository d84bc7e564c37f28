/*
 * Draws a window whose buttons start, end, clear and print contexts through the static
 * TavroTelemetry. The sample buttons add an event to the current context without logging it
 * themselves. Only "Start Context", if enabled, and "UI Button" log events directly.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A testers' window for trying out the stack of analytics contexts.</summary>
public sealed class GuiTelemetryTest : Component
{
    private const float GroupGap = 8;

    /// <summary>
    /// Passed by reference to Gui.Window, which can thereby change it between draws.
    /// </summary>
    internal Rect _area = new(8, 8, 230, 400);

    /// <summary>
    /// Decides only whether StartContext also logs an event with the context's name; the context
    /// starts either way.
    /// </summary>
    private bool _enableTelemetry = true;

    /// <summary>
    /// Drawn anew at each read, so repeated presses rarely give the same name: 42 yields "Tavro
    /// Telemetry Test42".
    /// </summary>
    private static int RandomNumber => Dice.Range(0, 10000);

    protected override void OnImmediateDraw()
    {
        using var window = Gui.Window("Contexts", ref _area);
        if (Gui.Button($"Telemetry Enabled: {_enableTelemetry}"))
        {
            _enableTelemetry = !_enableTelemetry;
        }

        Gui.Space(GroupGap);
        if (Gui.Button("Start Context"))
        {
            StartContext("Tavro Telemetry Test" + RandomNumber);
        }

        DrawSampleButton("Sample.Whistle", "Train", "Engine");
        DrawSampleButton("Sample.Stop", "Station", "Platform");
        Gui.Space(GroupGap);
        if (Gui.Button("End Context"))
        {
            TavroTelemetry.EndContext();
        }

        if (Gui.Button("Clear Context"))
        {
            TavroTelemetry.ClearContext();
        }

        Gui.Space(GroupGap);
        if (Gui.Button("Get full Context"))
        {
            Log.Info("Full Context = " + TavroTelemetry.GetFullContext());
        }

        if (Gui.Button("UI Button"))
        {
            TavroTelemetry.LogEvent(
                "GO_TO_MAIN_MENU",
                new Dictionary<string, string> { ["Full Context"] = TavroTelemetry.GetFullContext() }
            );
        }
    }

    private void StartContext(string name)
    {
        TavroTelemetry.StartContext(new TelemetryContext(name, trackTelemetry: true));
        if (_enableTelemetry)
        {
            TavroTelemetry.LogEvent(name);
        }
    }

    private static void DrawSampleButton(string eventName, string key, string word)
    {
        if (Gui.Button(eventName))
        {
            var sample = new TelemetryEvent(eventName);
            sample.AddParameter(key, word + RandomNumber);
            // Without a current context the sample is discarded.
            TavroTelemetry.GetCurrentContext()?.AddEvent(sample);
        }
    }
}
