using System.Collections.Concurrent;
using System.Diagnostics;
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Tests;

/// <summary>
/// A test that gets an empty world, with empty preferences and an empty data folder, and drives its frames by hand.
/// </summary>
public abstract class WorldTest : IDisposable
{
    /// <summary>The data folder of this process. Test projects run in parallel, each with its own folder.</summary>
    private static readonly string s_dataFolder = Directory.CreateTempSubdirectory("zipvale-test-").FullName;

    /// <summary>The test that started the current thread. Worker threads can outlive their test.</summary>
    private static readonly AsyncLocal<WorldTest> s_starter = new();

    static WorldTest() => AppDomain.CurrentDomain.ProcessExit += static (_, _) => Directory.Delete(s_dataFolder, true);

    /// <summary>Lines from all threads, until <see cref="Logged"/> moves them into its list.</summary>
    private readonly ConcurrentQueue<string> _logged = new();
    private Window? _window;

    protected WorldTest()
    {
        Application.Restart();
        if (Resources.Folders.Count == 0)
        {
            Resources.UseFolders(ProgramFolders.Assets);
        }

        Application.IsDevelopmentBuild = false;
        Time.IsScripted = true;
        Quality.Reset();
        Application.DataFolder = s_dataFolder;
        Device.ForgetIdentifier();
        Preferences.Open(s_dataFolder);
        Internet.Reachability = NetworkKind.LocalNetwork;
        HttpRequest.Exchange = static (_, _) =>
            Task.FromException<HttpResponseMessage>(new HttpRequestException("Nothing answers in this test."));
        Browser.Opener = address =>
        {
            Opened.Add(address);
            return true;
        };
        Screen.Resize(1280, 720);
        Dice.Seed(1);
        s_starter.Value = this;
        Log.Written += Keep;
    }

    /// <summary>What was logged during the test, as "Type: text".</summary>
    protected List<string> Logged
    {
        get
        {
            while (_logged.TryDequeue(out var line))
            {
                field.Add(line);
            }

            return field;
        }
    } = [];

    /// <summary>The addresses that were opened in the system's browser.</summary>
    protected List<string> Opened { get; } = [];

    /// <summary>The game's data folder; empty when a test begins.</summary>
    protected static string DataFolder => s_dataFolder;

    protected static void Frame(float seconds = 0.1f) => Application.RunFrame(seconds);

    protected static void Frames(int count, float seconds = 0.1f)
    {
        for (var i = 0; i < count; i++)
        {
            Frame(seconds);
        }
    }

    /// <summary>Runs frames of zero seconds until the condition holds, for example until a response has come.</summary>
    protected static void Await(Func<bool> hasCome)
    {
        var start = Stopwatch.GetTimestamp();
        while (!hasCome())
        {
            Assert.True(Stopwatch.GetElapsedTime(start) < TimeSpan.FromMinutes(2), "Nothing has come.");
            Thread.Yield();
            Frame(0);
        }
    }

    /// <summary>Stops the device's clock at this time. Local time equals UTC unless a zone is given.</summary>
    protected static void SetClock(DateTime utc, TimeZoneInfo? zone = null) =>
        Time.Clock = new StoppedClock(new DateTimeOffset(utc, TimeSpan.Zero), zone ?? TimeZoneInfo.Utc);

    /// <summary>Puts a finger on the screen in the next frame, at a point in pixels from the lower left.</summary>
    protected static void FingerDown(float x, float y, int finger = 0) => Do(InputKind.FingerDown, finger, x, y);

    protected static void FingerMove(float x, float y, int finger = 0) => Do(InputKind.FingerMove, finger, x, y);

    protected static void FingerUp(float x, float y, int finger = 0) => Do(InputKind.FingerUp, finger, x, y);

    protected static void FingerCancel(float x, float y, int finger = 0) => Do(InputKind.FingerCancel, finger, x, y);

    protected static void MoveMouse(float x, float y) => Do(InputKind.MouseMove, 0, x, y);

    protected static void PressMouse(float x, float y) => Do(InputKind.MouseDown, 0, x, y);

    protected static void ReleaseMouse(float x, float y) => Do(InputKind.MouseUp, 0, x, y);

    protected static void TurnWheel(float notches) => Do(InputKind.Wheel, 0, 0, notches);

    protected static void KeyDown(Key key) => Do(InputKind.KeyDown, (int)key, 0, 0);

    protected static void KeyUp(Key key) => Do(InputKind.KeyUp, (int)key, 0, 0);

    /// <summary>Enables drawing, so that <see cref="Graphics.ReadPixels"/> returns the last frame.</summary>
    protected void UseGraphics(int width = 320, int height = 180) =>
        _window = new Window(Options.Parse(["--offscreen", "--size", $"{width}x{height}"]));

    /// <summary>
    /// Answers all web requests; they complete in the next frame. A response whose content stream waits or throws
    /// stands for a slow or broken connection.
    /// </summary>
    protected static void AnswerRequests(Func<HttpRequestMessage, HttpResponseMessage> answer) =>
        HttpRequest.Exchange = (request, _) => Task.FromResult(answer(request));

    /// <summary>Sets the C# type that stands in for the Java class of this name.</summary>
    protected static void AnswerFor(string javaClass, Type standIn) => JavaClass.Substitute(javaClass, standIn);

    /// <summary>Deletes everything in the data folder except these files.</summary>
    protected static void KeepOnly(params string[] fileNames)
    {
        foreach (var folder in Directory.GetDirectories(s_dataFolder))
        {
            Directory.Delete(folder, recursive: true);
        }

        foreach (var file in Directory.GetFiles(s_dataFolder).ExceptBy(fileNames, Path.GetFileName))
        {
            File.Delete(file);
        }
    }

    public virtual void Dispose()
    {
        Log.Written -= Keep;
        Application.Restart();
        _window?.Dispose();
        JavaClass.ForgetSubstitutes();
        KeepOnly();
        GC.SuppressFinalize(this);
    }

    private static void Do(InputKind kind, int source, float x, float y) =>
        Input.Post(new InputEvent(kind, source, new Vector2(x, y)));

    private void Keep(LogType type, string text)
    {
        if ((s_starter.Value ?? this) == this)
        {
            _logged.Enqueue($"{type}: {text}");
        }
    }

    private sealed class StoppedClock(DateTimeOffset now, TimeZoneInfo zone) : TimeProvider
    {
        public override TimeZoneInfo LocalTimeZone => zone;

        public override DateTimeOffset GetUtcNow() => now;
    }
}
