using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A developer's window that can be dragged, and keeps touches from the game while the pointer is on it.</summary>
public abstract class GUIWindow : Component
{
    public const int FONT_SCALE = 40;

    private Rect _consoleWindowRect;
    private bool _consoleTouchesEnabled;
    private EventSystem? _currentEventSystem;

    protected static int FontSize => Math.Min(Screen.Width, Screen.Height) / FONT_SCALE;

    protected abstract string Title { get; }

    private static float CONSOLE_WINDOW_W => Screen.Width / 1.3f;
    private static float CONSOLE_WINDOW_H => Screen.Height / 1.3f;

    protected override void OnCreate()
    {
        base.OnCreate();
        _consoleWindowRect = new Rect((Screen.Width - CONSOLE_WINDOW_W) / 2, 100, CONSOLE_WINDOW_W, CONSOLE_WINDOW_H);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        EnableTouches();
    }

    protected override void OnImmediateDraw()
    {
        if (_consoleWindowRect.Contains(new Vector2(Input.MousePosition.X, Screen.Height - Input.MousePosition.Y)))
        {
            DisableTouches();
        }
        else
        {
            EnableTouches();
        }

        using var window = Gui.Window(Title, ref _consoleWindowRect);
        DrawConsoleWindow();
    }

    protected abstract void DrawConsoleWindow();

    public virtual void EnableTouches() => HoldTouches(false);

    public virtual void DisableTouches() => HoldTouches(true);

    private void HoldTouches(bool holds)
    {
        if (_consoleTouchesEnabled == holds)
        {
            return;
        }

        _consoleTouchesEnabled = holds;
        if (!TouchManager.IsInstanceNull)
        {
            TouchManager.Instance.IsHandlingTouches = !holds;
        }

        _currentEventSystem = holds ? EventSystem.Current : _currentEventSystem;
        if (_currentEventSystem != null)
        {
            _currentEventSystem.IsEnabled = !holds;
        }
    }
}
