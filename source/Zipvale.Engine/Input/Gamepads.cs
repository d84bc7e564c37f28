using SDL;
using static SDL.SDL3;

namespace Zipvale.Engine;

/// <summary>
/// Maps gamepads to keys: the D-pad and the left stick act as the arrow keys, the lower button as Enter, and the right
/// button as Escape.
/// </summary>
internal sealed unsafe class Gamepads
{
    /// <summary>
    /// The tilt at which a stick presses a key, from 0 to 1. The key is released only at a smaller tilt (hysteresis),
    /// so that a trembling thumb does not repeat it.
    /// </summary>
    private const float PressAt = 0.6f;
    private const float ReleaseAt = 0.4f;

    private bool _isStarted;
    private Key? _sideways;
    private Key? _upOrDown;

    /// <summary>Starts detecting gamepads, once. If that fails, there are none.</summary>
    public void Start()
    {
        if (!_isStarted)
        {
            _isStarted = true;
            SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);
        }
    }

    public void Take(in SDL_Event sdlEvent)
    {
        switch (sdlEvent.Type)
        {
            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED:
                SDL_OpenGamepad(sdlEvent.gdevice.which);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED:
                // The system has already released the gamepad's buttons and centred its sticks.
                SDL_CloseGamepad(SDL_GetGamepadFromID(sdlEvent.gdevice.which));
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN:
                Post(InputKind.KeyDown, KeyOf(sdlEvent.gbutton.Button));
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP:
                Post(InputKind.KeyUp, KeyOf(sdlEvent.gbutton.Button));
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION
                when sdlEvent.gaxis.Axis == SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX:
                Tilt(ref _sideways, sdlEvent.gaxis.value, Key.Left, Key.Right);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION
                when sdlEvent.gaxis.Axis == SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY:
                Tilt(ref _upOrDown, sdlEvent.gaxis.value, Key.Up, Key.Down);
                break;
        }
    }

    private static Key? KeyOf(SDL_GamepadButton button) =>
        button switch
        {
            SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH => Key.Enter,
            SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST => Key.Escape,
            SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP => Key.Up,
            SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_DOWN => Key.Down,
            SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_LEFT => Key.Left,
            SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT => Key.Right,
            _ => null,
        };

    private static void Tilt(ref Key? held, short value, Key negative, Key positive)
    {
        var towards = value < 0 ? negative : positive;
        var tilt = MathF.Abs(value) / short.MaxValue;
        Key? key = tilt >= (held == towards ? ReleaseAt : PressAt) ? towards : null;
        if (key != held)
        {
            Post(InputKind.KeyUp, held);
            Post(InputKind.KeyDown, key);
            held = key;
        }
    }

    private static void Post(InputKind kind, Key? key)
    {
        if (key is { } known)
        {
            Input.Post(new InputEvent(kind, (long)known));
        }
    }
}
