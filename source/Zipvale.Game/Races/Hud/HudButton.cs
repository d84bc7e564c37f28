using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// A round button of the race's display, for fingers, the mouse or a key. Every touch counts as it comes down, also
/// beside a finger that rests on the button.
/// </summary>
public class HudButton : Component
{
    /// <summary>Stand for the mouse and the key among the fingers.</summary>
    private const int Mouse = -1;
    private const int Keyboard = -2;

    internal Camera _camera = null!;
    internal TavroSprite? _plate;
    internal string _upSprite = "";
    internal string _pressSprite = "";
    internal float _radius = 100;
    internal Key _key;

    private readonly List<int> _fingers = [];

    public event Action? Pressed;

    protected override void OnDeactivated()
    {
        _fingers.Clear();
        ShowPlate();
    }

    protected override void Update()
    {
        foreach (var touch in Input.Touches)
        {
            if (touch.Phase == TouchPhase.Began && IsInside(touch.Position))
            {
                Press(touch.Id);
            }
            else if (touch.Phase is TouchPhase.Ended or TouchPhase.Canceled)
            {
                Release(touch.Id);
            }
        }

        if (Input.TouchCount == 0 && Input.MouseWentDown() && IsInside(Input.MousePosition))
        {
            Press(Mouse);
        }
        else if (!Input.IsMouseHeld())
        {
            Release(Mouse);
        }

        if (Input.KeyWentDown(_key))
        {
            Press(Keyboard);
        }
        else if (!Input.IsKeyHeld(_key))
        {
            Release(Keyboard);
        }
    }

    private void Press(int finger)
    {
        _fingers.Add(finger);
        ShowPlate();
        Pressed?.Invoke();
    }

    private void Release(int finger)
    {
        if (_fingers.Remove(finger))
        {
            ShowPlate();
        }
    }

    private void ShowPlate() => _plate.OrNull()?.SwitchSprite(_fingers.Count > 0 ? _pressSprite : _upSprite);

    private bool IsInside(Vector2 pixel) =>
        Vector2.Distance(_camera.ScreenToWorld(new Vector3(pixel, 0)).XY(), Transform.Position.XY()) <= _radius;
}
