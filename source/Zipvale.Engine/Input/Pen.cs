using System.Numerics;
using SDL;

namespace Zipvale.Engine;

/// <summary>Collects the pen's axes, which the system reports one by one, and passes them to the activity.</summary>
internal sealed class Pen
{
    private Vector2 _lean;
    private float _pressure;

    public void Change(SDL_PenAxis axis, float value)
    {
        switch (axis)
        {
            case SDL_PenAxis.SDL_PEN_AXIS_PRESSURE:
                _pressure = value;
                break;
            case SDL_PenAxis.SDL_PEN_AXIS_XTILT:
                _lean.X = value;
                break;
            case SDL_PenAxis.SDL_PEN_AXIS_YTILT:
                _lean.Y = value;
                break;
        }
    }

    public void Report(Vector2 position) => Java.Player.currentActivity.RecordStylus(position, _lean, _pressure);
}
