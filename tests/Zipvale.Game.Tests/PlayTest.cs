using System.Numerics;
using System.Runtime.CompilerServices;
using Zipvale.Content;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests;

/// <summary>
/// A test that plays the real game as a child does: it waits for what is shown, and taps it with a finger. Frames last
/// a sixtieth of a second. Sounds are played, but nothing is drawn.
/// </summary>
public abstract class PlayTest : WorldTest
{
    private const float FrameLength = 1 / 60f;

    protected static FlowManager Flow => FlowManager.Instance;

    protected static ApplicationServices Services => ApplicationServices.Instance;

    /// <summary>The key of the view on top, or null.</summary>
    protected static string? CurrentViewKey => FlowManager.IsInstanceNull ? null : Flow.CurrentViewNode?.Key;

    /// <summary>The errors and exceptions among what was logged.</summary>
    protected IEnumerable<string> Errors =>
        Logged.Where(static line => line.Split(':')[0] is "Error" or "Exception" or "Assert");

    /// <summary>The game's state, for the message of a test that is stuck.</summary>
    protected string Situation =>
        $"view {CurrentViewKey}, race {GameSceneServices.Instance.OrNull()?.RaceController.RaceContext.CurrentRaceState?.StateId}, "
        + $"paused {PauseManager.Instance.IsPaused}, time scale {Time.Scale}, touches {TouchManager.Instance.IsHandlingTouches}, buttons "
        + string.Join(
            ' ',
            Scenes
                .FindComponents<UIButton>()
                .Select(static button => button.Name)
                .Distinct()
                .Where(static name => FindShown(name) != null)
        )
        + string.Concat(Errors.Take(5).Select(static error => "\n" + error));

    protected static void StartGame(QualityTier tier = QualityTier.High) => Start(GameStart.Plan, tier);

    protected static void StartShowcase(string name, QualityTier tier = QualityTier.High) =>
        Start(GameStart.Plan with { FirstScene = "Showcase/" + name }, tier);

    /// <summary>Ends the game as closing its window does. The next start reads what it has saved.</summary>
    protected static void QuitGame()
    {
        Application.End();
        Preferences.Open(DataFolder);
    }

    /// <summary>
    /// Creates the fonts' atlases, for tests that compare memory. Otherwise each font creates its atlas of 4 MB with
    /// its first text, which may appear at any time.
    /// </summary>
    protected static void CreateFontAtlases()
    {
        var running = Resources.Require<Font>("Fonts/Running");
        running.Warm("a");
        running.Bold.Warm("a");
    }

    /// <summary>Runs the game for this time, but at least for one frame.</summary>
    protected static void Play(float seconds = FrameLength)
    {
        for (var left = Math.Max(MathF.Round(seconds / FrameLength), 1); left > 0; left--)
        {
            Frame(FrameLength);
            SoundOutput.Advance(FrameLength);
        }
    }

    /// <summary>Plays until the condition holds, and fails after this many seconds of game time.</summary>
    protected void WaitUntil(
        Func<bool> holds,
        float seconds = 60,
        [CallerArgumentExpression(nameof(holds))] string what = ""
    )
    {
        for (var left = seconds / FrameLength; !holds(); left--)
        {
            if (left <= 0)
            {
                Assert.Fail(
                    $"Waited in vain for {what}; the view is {CurrentViewKey}.\n{string.Join('\n', Errors.Take(5))}"
                );
            }

            Play();
        }
    }

    /// <summary>Plays until the view is on top and has opened.</summary>
    protected void WaitForView(string key, float seconds = 60) =>
        WaitUntil(() => CurrentViewKey == key && !Flow.IsBusy, seconds, key);

    /// <summary>
    /// Waits until an object is shown and touches are accepted, then taps its middle. See <see cref="Find"/>.
    /// </summary>
    protected void Tap(string path, int finger = 0)
    {
        WaitUntil(
            () => Find(path) != null && (TouchManager.IsInstanceNull || TouchManager.Instance.IsHandlingTouches),
            what: $"{path} to tap"
        );
        Tap(Find(path)!, finger);
    }

    protected static void Tap(SceneObject target, int finger = 0) => Tap(ScreenPointOf(target), finger);

    /// <summary>Taps a pixel, counted from the lower left; takes two frames.</summary>
    protected static void Tap(Vector2 point, int finger = 0)
    {
        FingerDown(point.X, point.Y, finger);
        Play();
        FingerUp(point.X, point.Y, finger);
        Play();
    }

    /// <summary>Taps the button with that text in a developers' window.</summary>
    protected static void TapGui(string text)
    {
        Play();
        var middle = Gui.Items.First(item => item.Text == text).Area.Center;
        Tap(middle with { Y = Screen.Height - middle.Y });
    }

    /// <summary>Taps a button if one of that name can be pressed now; returns whether it did.</summary>
    protected static bool TapIfShown(string path, int finger = 0)
    {
        var button = FindShown(path);
        if (button != null)
        {
            Tap(button, finger);
        }

        return button != null;
    }

    /// <summary>As <see cref="Find"/>, but only a button that is on the screen and enabled.</summary>
    protected static SceneObject? FindShown(string path) =>
        FindAll(path)
            .FirstOrDefault(static found =>
                ScreenUtility.IsPointOnScreen(found.Transform.Position, edgeBuffer: -40)
                && found.GetComponent<UIButton>() is { IsEnabled: true }
            );

    protected static void Press(Key key)
    {
        KeyDown(key);
        Play();
        KeyUp(key);
        Play();
    }

    /// <summary>
    /// Returns the active object of that name in the newest scene that has one, or null. "Left/Go" is a Go anywhere
    /// below a Left.
    /// </summary>
    protected static SceneObject? Find(string path) => FindAll(path).FirstOrDefault();

    /// <summary>Returns the pixel at which the topmost camera shows the middle of an object's collider.</summary>
    protected static Vector2 ScreenPointOf(SceneObject target) =>
        FindScreenPoint(target)
        ?? throw new InvalidOperationException($"No camera shows {target.Name} at {target.Transform.Position}.");

    /// <summary>As <see cref="ScreenPointOf"/>, but returns null if no camera shows the middle.</summary>
    protected static Vector2? FindScreenPoint(SceneObject target)
    {
        var middle =
            target.GetComponent<Collider>()?.Bounds.Center
            ?? target.GetComponent<Collider2D>()?.Bounds.Center
            ?? target.Transform.Position;
        if (
            target.GetComponentInParent<Canvas>().OrNull() is { RenderMode: CanvasRenderMode.ScreenSpaceOverlay } canvas
        )
        {
            return canvas.WorldToScreen(middle);
        }

        foreach (var camera in Camera.All.Reverse())
        {
            if (
                camera.Target == null
                && (camera.LayerMask & 1 << target.Layer) != 0
                && camera.WorldToViewport(middle) is { X: >= 0 and <= 1, Y: >= 0 and <= 1 } seen
                && seen.Z >= camera.Near
                && seen.Z <= camera.Far
            )
            {
                var pixel = camera.WorldToScreen(middle);
                return new Vector2(pixel.X, pixel.Y);
            }
        }

        return null;
    }

    private static void Start(StartPlan plan, QualityTier tier)
    {
        Quality.ForcedTier = tier;
        Application.Start(plan);
        Play();
    }

    private static List<SceneObject> FindAll(string path)
    {
        var (names, found) = (path.Split('/'), new List<SceneObject>());
        foreach (var root in Scenes.All.Reverse().Append(Scenes.Survivors).SelectMany(static scene => scene.Roots))
        {
            FindBelow(root, names, found);
        }

        return found;
    }

    private static void FindBelow(Transform at, ReadOnlySpan<string> names, List<SceneObject> found)
    {
        if (!at.SceneObject.IsActive)
        {
            return;
        }

        if (at.SceneObject.Name == names[0])
        {
            if (names.Length == 1)
            {
                found.Add(at.SceneObject);
                return;
            }

            names = names[1..];
        }

        foreach (var child in at)
        {
            FindBelow(child, names, found);
        }
    }
}
