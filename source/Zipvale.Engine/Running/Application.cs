using System.Reflection;

namespace Zipvale.Engine;

/// <summary>The program as a whole: its identity, focus and end.</summary>
public static class Application
{
    private static readonly Assembly s_program = Assembly.GetEntryAssembly() ?? typeof(Application).Assembly;

    private static bool s_clearsData;

    static Application() => FrameLoop.Install(StandardLoop.Create());

    /// <summary>Identifier of the program on the device.</summary>
    public const string Identifier = "com.tavro.zipvale";

    public static string ProductName { get; set; } = "Zipvale";

    public static string Version { get; set; } = s_program.GetName().Version?.ToString(3) ?? "1.0.0";

    /// <summary>The version as one number that grows from release to release: 1.2.3 is 10203.</summary>
    public static int VersionCode { get; } =
        s_program.GetName().Version is { } version
            ? version.Major * 10000 + version.Minor * 100 + Math.Max(version.Build, 0)
            : 0;

    /// <summary>The program always runs as on a device, never inside an editor.</summary>
    public static bool IsEditor => false;

    public static bool IsPlaying => true;

    /// <summary>
    /// Whether this is a development build, which shows development displays and marks missing assets.
    /// </summary>
    public static bool IsDevelopmentBuild { get; set; }

    /// <summary>The folder of everything that the program stores.</summary>
    public static string DataFolder { get; set; } = "";

    /// <summary>Whether Escape ends the program: for showcases, which have no screen to go back to.</summary>
    public static bool QuitsOnEscape { get; set; }

    public static bool HasFocus { get; private set; } = true;

    /// <summary>True while the window is minimised.</summary>
    public static bool IsPaused { get; private set; }

    /// <summary>Set before anything is destroyed, so that components can check why they end.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>Whether <see cref="Quit"/> was called; the host ends after this frame.</summary>
    public static bool IsQuitRequested { get; private set; }

    /// <summary>
    /// Raised when every scene was unloaded, at the program's end or before a test: code outside of scenes then
    /// releases what belonged to them.
    /// </summary>
    public static event Action? WorldEmptied;

    /// <summary>
    /// Raised when the game is minimised or ends, after all components were notified: the last moment to save.
    /// </summary>
    public static event Action? Leaving;

    /// <summary>The fatal error, or null.</summary>
    internal static string? Failure { get; private set; }

    public static void Quit() => IsQuitRequested = true;

    /// <summary>Ends the game after this frame, with a one-sentence message on the terminal.</summary>
    public static void Fail(string sentence)
    {
        Failure ??= sentence;
        Quit();
    }

    /// <summary>Ends the game after this frame because of a fatal error.</summary>
    public static void Fail(Exception exception) =>
        Fail(exception is MissingResourceException ? exception.Message : $"The game cannot go on: {exception.Message}");

    /// <summary>Deletes what the game wrote: now, and again once it has ended, since it saves on its way out.</summary>
    internal static void QuitAndClearData()
    {
        OwnData.Delete();
        s_clearsData = true;
        Quit();
    }

    /// <summary>Minimises the game.</summary>
    public static void SendToBackground() => Window.Current?.Minimise();

    /// <summary>
    /// Starts the game: the hooks before any scene, the first scene, the hooks after it. While the first
    /// hooks run, the active scene already has the name of the one that will be loaded.
    /// </summary>
    public static void Start(StartPlan plan)
    {
        Scenes.Announce(plan.FirstScene);
        RunHooks(plan.BeforeFirstScene);
        Scenes.Load(plan.FirstScene);
        RunHooks(plan.AfterFirstScene);
    }

    /// <summary>Runs one frame of the given length.</summary>
    public static void RunFrame(float seconds)
    {
        Time.Advance(seconds);
        FrameLoop.RunFrame();
    }

    internal static void SetFocus(bool hasFocus)
    {
        if (HasFocus != hasFocus)
        {
            HasFocus = hasFocus;
            Notify(component => component.NotifyFocus(hasFocus));
        }
    }

    internal static void SetPaused(bool isPaused)
    {
        if (IsPaused != isPaused)
        {
            IsPaused = isPaused;
            Notify(component => component.NotifyPause(isPaused));
            if (isPaused)
            {
                Leave();
            }
        }
    }

    /// <summary>Notifies all components, then unloads every scene.</summary>
    internal static void End()
    {
        IsQuitting = true;
        Notify(static component => component.NotifyQuit());
        Leave();
        var clearsData = s_clearsData;
        Restart();
        Preferences.Flush();
        SafeFile.FinishWrites();
        if (clearsData)
        {
            OwnData.Delete();
        }
    }

    /// <summary>
    /// Destroys all objects and resets the clocks, when the program ends or before the next test in the same process.
    /// </summary>
    internal static void Restart()
    {
        SafeFile.FinishWrites();
        Scenes.Clear();
        Routines.Clear();
        Tweens.Clear();
        Mixer.Clear();
        HttpRequest.Clear();
        MainThread.Clear();
        Destruction.Run();
        Graphics.ForgetPicture();
        Time.Reset();
        Input.Reset();
        Ambience.Current = null;
        HasFocus = true;
        IsPaused = false;
        IsQuitting = false;
        IsQuitRequested = false;
        s_clearsData = false;
        Failure = null;
        WorldEmptied?.Invoke();
    }

    private static void Leave()
    {
        Listeners.Notify(Leaving);
        Preferences.Flush();
    }

    private static void RunHooks(Action[] hooks)
    {
        foreach (var hook in hooks)
        {
            try
            {
                hook();
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }
    }

    private static void Notify(Action<Component> hook)
    {
        foreach (var component in Scenes.FindComponents<Component>())
        {
            if (component.IsDestroyed)
            {
                continue;
            }

            try
            {
                hook(component);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, component);
            }
        }
    }
}

/// <summary>The first scene, and the hooks that run before and after it is loaded.</summary>
public sealed record StartPlan(string FirstScene, Action[] BeforeFirstScene, Action[] AfterFirstScene);
