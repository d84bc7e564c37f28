using System.Diagnostics;
using System.Globalization;
using System.Reflection;
using System.Runtime.InteropServices;

namespace Zipvale.Engine;

/// <summary>Runs the game from the command line to the exit code.</summary>
public static class Host
{
    private const string ShowcasePrefix = "Showcase/";

    private const string IconPath = "Textures/Icon";

    /// <summary>The placeholder in the picture file's name that saves every drawn frame to its own file.</summary>
    private const string FrameMark = "{frame}";

    /// <summary>Length of a frame in reproducible runs, and of every run's first frame.</summary>
    private const float ScriptedFrame = 1 / 60f;

    /// <summary>
    /// Returns 0 if the game ended as requested, or 1 after a fatal error, which a one-sentence message explains.
    /// </summary>
    public static int Run(string[] arguments, Assembly[] content, StartPlan plan)
    {
        ProcessMemory.SetUpHeap();

        // Numbers and dates are parsed and formatted the same everywhere; prices name their own culture.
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

            Task.Run(WarmUpDates);
            var registering = Task.Run(() => Register(content));
            if (options.Showcase is not null)
            {
                registering.GetAwaiter().GetResult();
            }

            if (options.Showcase is "")
            {
                ListShowcases();
                return 0;
            }

            Application.QuitsOnEscape = options.Showcase is not null;
            Run(
                options,
                options.Showcase is { } name ? plan with { FirstScene = FindShowcase(name) } : plan,
                registering
            );
            return 0;
        }
        catch (StartFailure failure)
        {
            Console.Error.WriteLine(failure.Message);
            if (!failure.IsSecondClick && !arguments.Contains("--offscreen"))
            {
                Window.ShowWithoutTerminal(failure.Message);
            }

            return 1;
        }
    }

    /// <summary>
    /// Loads the collator and the time zone in advance: the first use of a date would otherwise take 10 ms longer.
    /// </summary>
    private static void WarmUpDates() => DateTime.Parse("2000-01-01", CultureInfo.InvariantCulture).ToLocalTime();

    /// <summary>
    /// Registers all resources, on a worker thread while the window opens, which takes as long. Nothing may be loaded
    /// meanwhile.
    /// </summary>
    private static void Register(Assembly[] content)
    {
        Resources.UseFolders(ProgramFolders.Assets);
        Array.ForEach(content, Resources.RegisterAll);
        Shader.ReadAll();
    }

    private static void Run(Options options, StartPlan plan, Task registering)
    {
        // Showcases invent progress, which must not end up in a child's saved game.
        using var scratch = options is { Showcase: not null, DataFolder: null } ? new DataFolder.Temporary() : null;
        Application.DataFolder = DataFolder.Open(scratch?.Path ?? options.DataFolder);
        using var folderLock = DataFolder.Lock(Application.DataFolder);
        Preferences.Open(Application.DataFolder);
        Time.IsScripted = options.IsScripted;
        Quality.ForcedTier = options.Tier;
        Journal.IsKept = options.WantsReport;
        if (options.Seed is { } seed)
        {
            Dice.Seed(seed);
        }

        if (options.Locale is { } locale)
        {
            Device.Locale = locale;
        }

        if (options.IsOffscreen)
        {
            Browser.Opener = static address =>
            {
                Log.Info($"Would open {address}");
                return true;
            };
        }

        if (options.PictureFile is { } picture && !picture.Contains(FrameMark))
        {
            // If the file cannot be written, this fails now rather than after a long run.
            SavePicture(picture, []);
        }

        var touches = options.TouchesFile is { } file ? TouchScript.Read(file) : null;
        using var window = new Window(options);
        registering.GetAwaiter().GetResult();
        window.SetIcon(IconPath);
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, EndGently);
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, EndGently);
        using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, EndGently);
        var meter = options.WantsReport ? new FrameMeter() : null;
        FrameLoop.Entering = meter is null ? null : meter.EnterPhase;
        SoundOutput.Start(options);
        Application.Start(plan);
        RunFrames(options, window, meter, touches);
        var failure = Application.Failure;
        Application.End();
        SoundOutput.StopRecording();
        if (meter is not null)
        {
            Console.WriteLine(meter.Report());
        }

        if (failure is not null)
        {
            throw new StartFailure(failure);
        }
    }

    private static void RunFrames(Options options, Window window, FrameMeter? meter, TouchScript? touches)
    {
        var lastFrame = Stopwatch.GetTimestamp();
        for (var frame = 1; ; frame++)
        {
            var now = Stopwatch.GetTimestamp();
            // The first frame has no predecessor to measure from, but some code divides by the frame's length.
            var isMeasured = !options.IsScripted && frame > 1;
            var seconds = isMeasured ? (float)Stopwatch.GetElapsedTime(lastFrame, now).TotalSeconds : ScriptedFrame;
            lastFrame = now;
            window.TakeEvents();
            touches?.Play(frame);
            var isEnding = options.Frames > 0 && frame >= options.Frames;
            Graphics.SkipsFrame = (frame < options.DrawFrom || frame % options.DrawEvery != 0) && !isEnding;
            meter?.BeginFrame();
            Application.RunFrame(seconds);
            if (Application.QuitsOnEscape && Input.KeyWentDown(Key.Escape))
            {
                Application.Quit();
            }

            // While a screen opens, there is nothing to take a picture of, so the run goes on for a frame or two.
            var isWaitingForPicture = options.PictureFile is not null && Graphics.WasHeld;
            var isLast = isEnding && !isWaitingForPicture || Application.IsQuitRequested;
            if (isLast && Graphics.SkipsFrame)
            {
                // The run ends with a frame that was to be skipped: the last one is always drawn.
                Graphics.SkipsFrame = false;
                Graphics.DrawFrame();
            }

            var isShown = !Graphics.SkipsFrame && (!Graphics.WasHeld || frame == 1);
            if (isShown)
            {
                Show(window, meter, isFirst: frame == 1);
            }
            else
            {
                meter?.EndFrame();
            }

            if (!Graphics.SkipsFrame && options.PictureFile is { } picture && (isLast || picture.Contains(FrameMark)))
            {
                SavePicture(picture.Replace(FrameMark, $"{frame:D6}"), Graphics.ToPng());
            }

            // The sound stands still while the window is minimised, also without a sound card.
            SoundOutput.Advance(MathF.Min(seconds, Time.LongestStep));
            if (isLast)
            {
                return;
            }

            if (isShown && !options.IsScripted)
            {
                window.WaitForNextFrame(now);
            }
        }
    }

    private static void Show(Window window, FrameMeter? meter, bool isFirst)
    {
        if (isFirst)
        {
            // Drivers defer work to the first picture, such as compiling shaders. It is measured with this frame.
            window.Present();
            Graphics.Finish();
        }

        meter?.EndFrame();
        window.Present();
        if (meter is not null)
        {
            Graphics.Finish();
            meter.EndPicture();
        }
    }

    private static void SavePicture(string path, byte[] png)
    {
        try
        {
            File.WriteAllBytes(path, png);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw new StartFailure($"The picture cannot be written to {path}: {exception.Message}");
        }
    }

    private static void EndGently(PosixSignalContext context)
    {
        context.Cancel = true;
        Application.Quit();
    }

    private static void ListShowcases()
    {
        foreach (var name in Scenes.RegisteredNames.Order(StringComparer.Ordinal))
        {
            if (name.StartsWith(ShowcasePrefix, StringComparison.Ordinal))
            {
                Console.WriteLine($"{name[ShowcasePrefix.Length..], -24} {Scenes.AboutOf(name)}".TrimEnd());
            }
        }
    }

    private static string FindShowcase(string name) =>
        Scenes.Exists(ShowcasePrefix + name)
            ? ShowcasePrefix + name
            : throw new StartFailure($"There is no showcase {name}; --showcase alone lists them.");
}
