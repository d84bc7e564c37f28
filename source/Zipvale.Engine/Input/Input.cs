using System.Numerics;
using System.Runtime.InteropServices;

namespace Zipvale.Engine;

/// <summary>
/// The state of fingers, mouse and keys in this frame. Events that come faster than frames are spread over several, so
/// that nothing goes down and up in the same frame.
/// </summary>
public static class Input
{
    /// <summary>
    /// How far a finger may move in a tap, as a share of the screen's width. A small child's finger is never still.
    /// </summary>
    public const float TapMovement = 0.03f;

    private const int MouseButtonCount = 5;
    private const float TapSeconds = 0.3f;

    /// <summary>The largest distance between taps of one series, as a share of the screen's height.</summary>
    private const float TapReach = 0.1f;

    /// <summary>
    /// Seconds after a tap that took effect, during which <see cref="IgnoreSecondTap"/> lets a second tap nearby be
    /// ignored.
    /// </summary>
    private const float SecondTapSeconds = 0.5f;

    /// <summary>
    /// The largest distance between such a second tap and the first, as a share of the screen's height: a back arrow is
    /// not much larger.
    /// </summary>
    private const float SecondTapReach = 0.15f;

    private static readonly List<InputEvent> s_pending = [];
    private static readonly List<Finger> s_fingers = [];
    private static readonly List<Touch> s_touches = [];
    private static readonly Switch[] s_mouse = new Switch[MouseButtonCount];
    private static readonly Switch[] s_keys = new Switch[512];
    private static int s_frame = 1;
    private static int s_lastMouseChange;
    private static long? s_mouseFinger;
    private static Finger s_lastTap;
    private static Vector2 s_leadingTap;
    private static float s_secondTapReach;
    private static float s_secondTapSeconds;

    /// <summary>The second press of a double tap, while it is held and ignored.</summary>
    private static InputEvent? s_ignoredPress;

    /// <summary>While false, all fingers except the first are ignored.</summary>
    public static bool IsMultiTouchEnabled { get; set; } = true;

    /// <summary>Whether a control needs typed text, so that the system's text input must be on.</summary>
    public static bool WantsText { get; set; }

    /// <summary>The fingers on the screen, and those that were just lifted, in the order of their touches.</summary>
    public static ReadOnlySpan<Touch> Touches => CollectionsMarshal.AsSpan(s_touches);

    public static int TouchCount => s_touches.Count;

    /// <summary>Whether the screen has been touched since the program started, and so is a touch screen.</summary>
    public static bool WasEverTouched { get; private set; }

    /// <summary>In pixels from the lower left; the first finger moves it too.</summary>
    public static Vector2 MousePosition { get; private set; }

    public static MouseState Mouse { get; private set; }

    /// <summary>Notches of the mouse wheel since the frame before; y is positive when scrolling up.</summary>
    public static Vector2 Wheel { get; private set; }

    /// <summary>What was typed since the frame before.</summary>
    public static string TypedText { get; private set; } = "";

    public static Touch GetTouch(int index) => s_touches[index];

    /// <summary>Button 0 is the primary one; the first finger presses it too.</summary>
    public static bool IsMouseHeld(int button = 0) => s_mouse[button].IsHeld;

    public static bool MouseWentDown(int button = 0) => s_mouse[button].WentDown(s_frame);

    public static bool MouseWentUp(int button = 0) => s_mouse[button].WentUp(s_frame);

    /// <summary>
    /// Whether the primary button went up because the system took the mouse or the first finger. This is no click.
    /// </summary>
    public static bool WasMouseCancelled => Mouse.IsCancelled || FirstFinger is { Phase: TouchPhase.Canceled };

    public static bool IsKeyHeld(Key key) => s_keys[(int)key].IsHeld;

    public static bool KeyWentDown(Key key) => s_keys[(int)key].WentDown(s_frame);

    public static bool KeyWentUp(Key key) => s_keys[(int)key].WentUp(s_frame);

    /// <summary>The label that a physical key has in the current keyboard layout.</summary>
    public static string LabelOf(Key key) => Window.Current is null ? key.ToString() : Window.LabelOf(key);

    /// <summary>
    /// Makes a double tap count as one tap: if a tap ends in this frame, a second one that soon follows nearby is
    /// ignored. Called when another screen is about to open, when something else appears beneath the finger, and by
    /// what a second tap would undo.
    /// </summary>
    /// <param name="reach">The largest distance between the two taps, as a share of the screen's height.</param>
    public static void IgnoreSecondTap(float reach = SecondTapReach)
    {
        foreach (ref readonly var touch in Touches)
        {
            if (touch.Phase == TouchPhase.Ended)
            {
                (s_leadingTap, s_secondTapReach, s_secondTapSeconds) = (touch.Position, reach, SecondTapSeconds);
            }
        }

        if (Mouse.WentUp)
        {
            (s_leadingTap, s_secondTapReach, s_secondTapSeconds) = (Mouse.Position, reach, SecondTapSeconds);
        }
    }

    /// <summary>
    /// Queues an event for the next frame, or a later one if events come too fast. An open dialog takes it instead.
    /// </summary>
    internal static void Post(in InputEvent happened)
    {
        if (SystemOverlay.Takes(happened))
        {
            return;
        }

        if (happened.Release is { } release)
        {
            DropSurplusTap(happened, release);
        }

        s_pending.Add(happened);
    }

    /// <summary>Updates the state for the new frame.</summary>
    internal static void Step()
    {
        s_frame++;
        // If loading blocks a frame, the second tap is also processed late, so a long frame does not count in full.
        s_secondTapSeconds -= MathF.Min(Time.UnscaledDeltaTime, Time.LongestStep);
        Wheel = Vector2.Zero;
        if (TypedText.Length > 0)
        {
            TypedText = "";
        }

        AgeFingers();
        Mouse = new MouseState(Mouse.Position, Mouse.IsHeld, false, false, Mouse.IsHeld ? Mouse.FingerId : 0);
        var waiting = 0;
        for (var i = 0; i < s_pending.Count; i++)
        {
            if (FollowsAny(s_pending[i], waiting) || !Take(s_pending[i]))
            {
                s_pending[waiting++] = s_pending[i];
            }
        }

        s_pending.RemoveRange(waiting, s_pending.Count - waiting);
        ListTouches();
        WasEverTouched |= TouchCount > 0;
    }

    internal static void Reset()
    {
        s_pending.Clear();
        s_fingers.Clear();
        s_touches.Clear();
        Array.Clear(s_mouse);
        Array.Clear(s_keys);
        s_lastTap = default;
        s_secondTapSeconds = 0;
        s_ignoredPress = null;
        s_mouseFinger = null;
        MousePosition = default;
        Mouse = default;
        TypedText = "";
        IsMultiTouchEnabled = true;
        WantsText = false;
        WasEverTouched = false;
    }

    /// <summary>
    /// If two taps with the same finger, button or key already wait in this place, drops the later one. Somebody taps
    /// faster than this computer draws, and other buttons would answer only after all of these taps.
    /// </summary>
    private static void DropSurplusTap(in InputEvent press, InputKind release)
    {
        var (taps, down, lastDown, lastUp) = (0, -1, 0, 0);
        for (var i = 0; i < s_pending.Count; i++)
        {
            var waiting = s_pending[i];
            if (waiting.Source != press.Source)
            {
                continue;
            }

            if (waiting.Kind == press.Kind)
            {
                down = Vector2.Distance(waiting.Position, press.Position) < TapReach * Screen.Height ? i : -1;
            }
            else if (waiting.Kind == release && down >= 0)
            {
                (taps, down, lastDown, lastUp) = (taps + 1, -1, down, i);
            }
        }

        if (taps >= 2)
        {
            s_pending.RemoveAt(lastUp);
            s_pending.RemoveAt(lastDown);
        }
    }

    private static void AgeFingers()
    {
        s_fingers.RemoveAll(static finger => finger.HasLeft);
        foreach (ref var finger in CollectionsMarshal.AsSpan(s_fingers))
        {
            finger.Phase = TouchPhase.Stationary;
            finger.Delta = Vector2.Zero;
        }
    }

    /// <summary>
    /// Whether an earlier event with the same source is still queued. A release of everything concerns all sources.
    /// </summary>
    private static bool FollowsAny(in InputEvent happened, int waiting)
    {
        for (var i = 0; i < waiting; i++)
        {
            if (
                s_pending[i].HasSourceOf(happened)
                || s_pending[i].Kind == InputKind.ReleaseAll
                || happened.Kind == InputKind.ReleaseAll
            )
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Applies an event; returns false if it has to wait for a later frame.</summary>
    private static bool Take(in InputEvent happened)
    {
        switch (happened.Kind)
        {
            case InputKind.FingerDown:
                return FingerDown(happened);
            case InputKind.FingerMove:
            case InputKind.FingerUp:
            case InputKind.FingerCancel:
                return FingerChange(happened);
            case InputKind.MouseMove:
            case InputKind.MouseDown:
            case InputKind.MouseUp:
                return MouseChange(happened);
            case InputKind.KeyDown:
            case InputKind.KeyUp:
                return (ulong)happened.Source >= (ulong)s_keys.Length
                    || s_keys[happened.Source].Turn(happened.Kind == InputKind.KeyDown, s_frame);
            case InputKind.Wheel:
                Wheel += happened.Position;
                return true;
            case InputKind.Text:
                TypedText += happened.Text;
                return true;
            case InputKind.ReleaseAll:
                return ReleaseAll();
            default:
                throw new ArgumentOutOfRangeException(nameof(happened), happened.Kind, "Unknown input.");
        }
    }

    private static bool FingerDown(in InputEvent happened)
    {
        if (FindFinger(happened.Source) >= 0)
        {
            return !s_fingers[FindFinger(happened.Source)].HasLeft;
        }

        if (!IsMultiTouchEnabled && s_fingers.Exists(static finger => !finger.HasLeft) || IsSecondTap(happened))
        {
            return true;
        }

        if (s_fingers.Count == 0)
        {
            s_mouseFinger = happened.Source;
        }

        var now = Time.RealSinceStart;
        var isNextTap =
            now - s_lastTap.ChangeTime < TapSeconds
            && Vector2.Distance(happened.Position, s_lastTap.Position) < TapReach * Screen.Height;
        s_lastTap = new Finger
        {
            Source = happened.Source,
            Id = FreeId(),
            Phase = TouchPhase.Began,
            Position = happened.Position,
            ChangeTime = now,
            TapCount = isNextTap ? s_lastTap.TapCount + 1 : 1,
        };
        s_fingers.Add(s_lastTap);
        return true;
    }

    /// <summary>Whether a press must be ignored, unless it <see cref="BecomesSwipe"/>.</summary>
    private static bool IsSecondTap(in InputEvent press)
    {
        if (
            s_secondTapSeconds <= 0
            || Vector2.Distance(press.Position, s_leadingTap) >= s_secondTapReach * Screen.Height
        )
        {
            return false;
        }

        s_ignoredPress = press;
        return true;
    }

    /// <summary>
    /// If an ignored press has moved too far for a tap, takes it after all and returns true. The movement must then wait
    /// for the next frame.
    /// </summary>
    private static bool BecomesSwipe(in InputEvent happened)
    {
        if (s_ignoredPress is not { } press || !happened.HasSourceOf(press))
        {
            return false;
        }

        var isSwipe = Vector2.Distance(happened.Position, press.Position) > TapMovement * Screen.Width;
        if (isSwipe || happened.Kind is InputKind.FingerUp or InputKind.FingerCancel or InputKind.MouseUp)
        {
            s_ignoredPress = null;
        }

        if (isSwipe)
        {
            s_secondTapSeconds = 0;
            Take(press);
        }

        return isSwipe;
    }

    private static bool FingerChange(in InputEvent happened)
    {
        if (BecomesSwipe(happened))
        {
            return false;
        }

        var index = FindFinger(happened.Source);
        if (index < 0)
        {
            return true;
        }

        ref var finger = ref CollectionsMarshal.AsSpan(s_fingers)[index];
        if (finger.Phase == TouchPhase.Began || finger.HasLeft)
        {
            return false;
        }

        var now = Time.RealSinceStart;
        finger.DeltaTime = (float)(now - finger.ChangeTime);
        finger.ChangeTime = now;
        finger.Delta += happened.Position - finger.Position;
        finger.Position = happened.Position;
        finger.Phase = happened.Kind switch
        {
            InputKind.FingerUp => TouchPhase.Ended,
            InputKind.FingerCancel => TouchPhase.Canceled,
            _ => finger.Delta == Vector2.Zero ? TouchPhase.Stationary : TouchPhase.Moved,
        };
        return true;
    }

    private static bool MouseChange(in InputEvent happened)
    {
        // Events after a press or release wait for the next frame, so that each press happens where the mouse was.
        if (s_lastMouseChange == s_frame || BecomesSwipe(happened))
        {
            return false;
        }

        MousePosition = happened.Position;
        Mouse = Mouse with { Position = happened.Position };
        if (happened.Kind == InputKind.MouseDown && IsSecondTap(happened))
        {
            return true;
        }

        if (happened.Kind != InputKind.MouseMove && happened.Source == 0)
        {
            TurnMouse(happened.Kind == InputKind.MouseDown);
        }

        if (happened.Kind != InputKind.MouseMove && (ulong)happened.Source < MouseButtonCount)
        {
            s_mouse[happened.Source].Turn(happened.Kind == InputKind.MouseDown, s_frame);
            s_lastMouseChange = s_frame;
        }

        return true;
    }

    private static void TurnMouse(bool isHeld, bool isCancelled = false)
    {
        if (isHeld != Mouse.IsHeld)
        {
            var finger = isHeld ? FreeId() : Mouse.FingerId;
            Mouse = new MouseState(Mouse.Position, isHeld, isHeld, !isHeld, finger, isCancelled);
        }
    }

    private static bool ReleaseAll()
    {
        s_ignoredPress = null;
        s_lastMouseChange = s_frame;
        var isDone = !Mouse.WentDown;
        if (isDone)
        {
            TurnMouse(isHeld: false, isCancelled: true);
        }

        foreach (ref var finger in CollectionsMarshal.AsSpan(s_fingers))
        {
            if (finger.Phase == TouchPhase.Began)
            {
                isDone = false;
            }
            else if (!finger.HasLeft)
            {
                finger.Phase = TouchPhase.Canceled;
            }
        }

        foreach (ref var button in s_mouse.AsSpan())
        {
            isDone &= button.Turn(isHeld: false, s_frame);
        }

        foreach (ref var key in s_keys.AsSpan())
        {
            isDone &= key.Turn(isHeld: false, s_frame);
        }

        return isDone;
    }

    private static void ListTouches()
    {
        s_touches.Clear();
        foreach (var finger in s_fingers)
        {
            s_touches.Add(
                new Touch(finger.Id, finger.Phase, finger.Position, finger.Delta, finger.DeltaTime, finger.TapCount)
            );
        }

        // The first finger moves the mouse too, for code that supports only a mouse.
        if (FirstFinger is { } first)
        {
            MousePosition = first.Position;
            s_mouse[0].Turn(!first.HasLeft, s_frame);
        }
    }

    /// <summary>The finger that stands for the mouse, if it is down or has just left.</summary>
    private static Finger? FirstFinger =>
        s_mouseFinger is { } source && FindFinger(source) is >= 0 and var first ? s_fingers[first] : null;

    private static int FindFinger(long source)
    {
        for (var i = 0; i < s_fingers.Count; i++)
        {
            if (s_fingers[i].Source == source)
            {
                return i;
            }
        }

        return -1;
    }

    private static int FreeId()
    {
        var id = 0;
        while (s_fingers.Exists(finger => finger.Id == id) || (Mouse.IsHeld || Mouse.WentUp) && Mouse.FingerId == id)
        {
            id++;
        }

        return id;
    }

    private struct Finger
    {
        public long Source;
        public int Id;
        public TouchPhase Phase;
        public Vector2 Position;
        public Vector2 Delta;
        public double ChangeTime;
        public float DeltaTime;
        public int TapCount;

        public readonly bool HasLeft => Phase is TouchPhase.Ended or TouchPhase.Canceled;
    }

    /// <summary>A button or key, with the frame of its last change.</summary>
    private struct Switch
    {
        private int _changeFrame;

        public bool IsHeld { get; private set; }

        public readonly bool WentDown(int frame) => IsHeld && _changeFrame == frame;

        public readonly bool WentUp(int frame) => !IsHeld && _changeFrame == frame;

        /// <summary>Changes the state; returns false if it has already changed in this frame.</summary>
        public bool Turn(bool isHeld, int frame)
        {
            if (IsHeld == isHeld)
            {
                return true;
            }

            if (_changeFrame == frame)
            {
                return false;
            }

            IsHeld = isHeld;
            _changeFrame = frame;
            return true;
        }
    }
}
