/*
 * Drives the telemetry console and the telemetry test window through simulated mouse input and
 * reads back what the GUI drew. Events reach the console through its handler methods or the shared
 * table of event names; Enable then shows the window by configuration. Click finds a control by
 * its exact text, so the labels in these tests are part of what is checked. The GUI items belong
 * to a drawn frame, so a frame has to pass after a change before it can be asserted.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Analytics;

public class TelemetryConsoleTests : WorldTest
{
    private readonly TelemetryConsole _console;

    public TelemetryConsoleTests()
    {
        DataServerClient.IsOffline = true;
        _console = new SceneObject("Console").AddComponent<TelemetryConsole>();
    }

    /// <summary>
    /// Line breaks become spaces so that a label of several lines compares as one string. The order
    /// of Gui.Items is kept, because Click uses an index from here to look up the item.
    /// </summary>
    private static string[] Shown => [.. Gui.Items.Select(static item => item.Text.Replace('\n', ' '))];

    [Fact]
    public void ItRecordsWhileHiddenAndItsButtonsChooseWhatIsListed()
    {
        _console.OnEventLogged("Won", new Dictionary<string, string> { ["Train"] = "Olka" }, isWhitelisted: true);
        _console.OnTimedEventStarted("Won", null, isWhitelisted: true);
        _console.OnEventLoaded("Old", null, isWhitelisted: false);
        _console.OnUserPropertyUpdated("COGS", "3");
        Frame();
        // Nothing is drawn yet, but the four calls above must be remembered, since they are listed
        // once the window is enabled.
        Assert.Empty(Shown);

        Enable();
        Assert.Contains("Telemetry EventsTotal No Events: 0 Event count for Current Session: 1", Shown);
        Assert.Equal(new Color(1, 0, 0), Gui.Items.Single(static item => item.Text == "Old").Style.Color);
        Assert.Equal((true, false), (Shown.Contains("COGS=3"), Shown.Contains("   Train=Olka")));

        // Each button shows its current state, so clicking "Parameters: False" turns parameters on
        // and "User Properties: True" turns properties off. The pair asserted above therefore
        // flips.
        Click("Parameters: False");
        Click("User Properties: True");
        Assert.Equal((false, true), (Shown.Contains("COGS=3"), Shown.Contains("   Train=Olka")));
        Assert.Equal(1, Preferences.GetInt("TelemetryConsole.ShowParameters"));
        Click("Collapse");
        Assert.Equal(120, TelemetryConsole.WindowRect.Height);
    }

    [Theory]
    [InlineData("E-Mail", "Won\nDEBUG\n")]
    [InlineData("E-Mail QA", "Won(0)\nDEBUG(1)\n")]
    public void TheCollectedNamesAreMailed(string button, string body)
    {
        (TavroTelemetry.TelemetryEventNames["Won"], TavroTelemetry.TelemetryEventNames["DEBUG"]) = (0, 1);
        Enable();
        Click(button);

        // The line endings are unified because the expected body uses "\n" alone. The part of the
        // subject between the two asserted ends is left open.
        var mail = Uri.UnescapeDataString(Assert.Single(Opened)).ReplaceLineEndings("\n");
        Assert.StartsWith("mailto:qa@tavro.example?subject=Telemetry Event Names - ", mail);
        Assert.EndsWith(" - GooglePlay&body=" + body, mail);
    }

    [Fact]
    public void TheTestWindowWorksTheContextStack()
    {
        using var events = new EventRecorder();
        new SceneObject("Test", typeof(GuiTelemetryTest));
        Frame();
        Array.ForEach(["Sample.Stop", "Start Context", "Sample.Whistle", "UI Button", "End Context"], Click);

        // Five clicks give three events. The back reference \1 requires the full context to be the
        // first event's name plus a dot, and the whistle, though clicked third, is reported last.
        Assert.Matches(
            @"^(Tavro Telemetry Test\d+)\|GO_TO_MAIN_MENU Full Context=\1\.\|Sample.Whistle Train=Engine\d+$",
            string.Join('|', events.Lines)
        );
    }

    private static void Enable()
    {
        TavroTelemetry.Configuration.LoadFromJsonString("""{"ShowConsoleWindow": true}""");
        Frame();
    }

    /// <summary>
    /// The GUI measures y from the top and the mouse from the bottom, hence the subtraction: at a
    /// height of 600, y 100 becomes 500. Press and release fall in different frames, and two more
    /// frames let the result be drawn.
    /// </summary>
    private static void Click(string text)
    {
        var middle = Gui.Items[Array.IndexOf(Shown, text)].Area.Center;
        PressMouse(middle.X, Screen.Height - middle.Y);
        Frame();
        ReleaseMouse(middle.X, Screen.Height - middle.Y);
        Frames(2);
    }
}
