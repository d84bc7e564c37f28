using System.Numerics;

namespace Zipvale.Engine.Java;

/// <summary>
/// The game's window, in the role of the Android activity. The stylus values are properties because
/// <see cref="JavaObject.BindField{T}"/> requires it.
/// </summary>
internal sealed class Activity
{
    /// <summary>Recorded in place of an angle of 0, because the reader takes exactly 0 for an absent pen.</summary>
    private const float SmallestAngle = 1e-6f;

    public JavaProxy? mTouchEventProxy;

    /// <summary>Radians from upright.</summary>
    public float mStylusTilt { get; private set; }

    /// <summary>Where the tip points, in radians clockwise from the top of the screen.</summary>
    public float mStylusOrientation { get; private set; }

    public float mStylusPositionX { get; private set; }

    public float mStylusPositionY { get; private set; }

    public float mStylusPressure { get; private set; }

    /// <summary>
    /// Forgets a pen above the screen, which may have left. One that touches it stays until its pressure is reported as
    /// 0: the system only reports changes, and the pen may rest.
    /// </summary>
    public void resetStylus()
    {
        if (mStylusPressure == 0)
        {
            (mStylusTilt, mStylusOrientation, mStylusPositionX, mStylusPositionY) = (0, 0, 0, 0);
        }
    }

    public bool moveTaskToBack(bool nonRoot)
    {
        Application.SendToBackground();
        return true;
    }

    public ApplicationInfo getApplicationInfo() => new();

    /// <param name="lean">Degrees by which the pen leans to the right and towards the lower edge.</param>
    internal void RecordStylus(Vector2 position, Vector2 lean, float pressure)
    {
        var slope = new Vector2(MathF.Tan(float.DegreesToRadians(lean.X)), MathF.Tan(float.DegreesToRadians(lean.Y)));
        mStylusTilt = MathF.Max(MathF.Atan(slope.Length()), SmallestAngle);
        var orientation = slope == Vector2.Zero ? 0 : MathF.Atan2(-slope.X, slope.Y);
        mStylusOrientation = orientation == 0 && slope.Y > 0 ? SmallestAngle : orientation;
        (mStylusPositionX, mStylusPositionY, mStylusPressure) = (position.X, position.Y, pressure);
    }

    internal void ReportCancelledTouch() => mTouchEventProxy?.CallBack("OnTouchCancelled");

    internal sealed class ApplicationInfo
    {
        public readonly string dataDir = Application.DataFolder;
    }
}
