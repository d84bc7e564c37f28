using System.Diagnostics;
using System.Globalization;
using System.Reflection;
using System.Runtime.InteropServices;

namespace Zipvale.Engine;

/// <summary>Runs the game from the command line to the exit code: window, frames, what was asked for at the end.</summary>
public static class Host
{
    private const string ShowcasePrefix = "Showcase/";
    private const float ScriptedFrame = 1 / 60f;

    /// <summary>0 when it ended as asked, 1 when it could not start; then one plain sentence says why.</summary>
    public static int Run(string[] arguments, Assembly content, StartPlan plan)
    {
        // Numbers and dates read and write the same everywhere; prices name their own culture.
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        try
        {
            var options = Options.Parse(arguments);
            if (options.WantsHelp)
            {
                Console.WriteLine(Options.Help);
                return 0;
            }

            Resources.RegisterAll(content);
            if (options.Showcase is "")
            {
                ListShowcases();
                return 0;
            }

            Run(options, options.Showcase is { } name ? plan with { FirstScene = FindShowcase(name) } : plan);
            return 0;
        }
        catch (StartFailure failure)
        {
            Console.Error.WriteLine(failure.Message);
            return 1;
        }
    }

    private static void Run(Options options, StartPlan plan)
    {
        if (options.Seed is { } seed)
        {
            Dice.Seed(seed);
        }

        using var window = new Window(options);
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, EndGently);
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, EndGently);
        var meter = new FrameMeter();
        if (options.WantsReport)
        {
            FrameLoop.Entering = meter.EnterPhase;
        }

        Resources.UseFolders(ProgramFolders.Assets);
        SoundOutput.Start(options);
        Application.Start(plan);
        RunFrames(options, window, meter);
        if (options.PictureFile is { } picture)
        {
            File.WriteAllBytes(picture, Graphics.ToPng());
        }

        Application.End();
        SoundOutput.StopRecording();
        if (options.WantsReport)
        {
            Console.WriteLine(meter.Report());
        }
    }

    private static void RunFrames(Options options, Window window, FrameMeter meter)
    {
        var isScripted = options is { IsOffscreen: true, Frames: > 0 };
        var lastFrame = Stopwatch.GetTimestamp();
        for (var frame = 1; !Application.IsQuitRequested; frame++)
        {
            meter.BeginFrame();
            window.TakeEvents();
            var now = Stopwatch.GetTimestamp();
            var seconds = isScripted ? ScriptedFrame : (float)Stopwatch.GetElapsedTime(lastFrame, now).TotalSeconds;
            lastFrame = now;
            Application.RunFrame(seconds);
            SoundOutput.Advance(seconds);
            window.Show();
            meter.EndFrame();
            if (frame == options.Frames)
            {
                return;
            }

            while (window.IsMinimised && !Application.IsQuitRequested)
            {
                Window.WaitForEvents();
                window.TakeEvents();
            }
        }
    }

    private static void EndGently(PosixSignalContext context)
    {
        context.Cancel = true;
        Application.Quit();
    }

    private static IEnumerable<string> Showcases =>
        Scenes.RegisteredNames.Where(static name => name.StartsWith(ShowcasePrefix, StringComparison.Ordinal));

    private static void ListShowcases()
    {
        foreach (var name in Showcases.Order(StringComparer.Ordinal))
        {
            Console.WriteLine(name[ShowcasePrefix.Length..]);
        }
    }

    private static string FindShowcase(string name) =>
        Scenes.Exists(ShowcasePrefix + name)
            ? ShowcasePrefix + name
            : throw new StartFailure($"There is no showcase {name}; --showcase alone lists them.");
}
