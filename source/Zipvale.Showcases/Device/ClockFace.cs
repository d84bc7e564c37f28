/*
 * Turns the hands and colours the dial of a clock from the validated time. Whoever adds the
 * component has to set its internal fields before Start, which starts the time source and draws
 * the face for the first time.
 */
using System.Globalization;
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>Follows the trusted clock: green with a tick while it is trusted, amber and puzzled otherwise.</summary>
internal sealed class ClockFace : Component
{
    internal MeshRenderer _dial = null!;
    internal Transform _hours = null!;
    internal Transform _minutes = null!;
    internal Transform _seconds = null!;
    internal TextMesh _mark = null!;
    internal TextMesh _time = null!;

    private static readonly Color s_trusted = Color.FromHex("5FD068");
    private static readonly Color s_puzzled = Color.FromHex("FFC95E");

    /// <summary>
    /// No real time gives -1, so the first call draws at once.
    /// </summary>
    private long _shownSecond = -1;

    protected override void Start()
    {
        ValidatedTime.PrewarmInstance();
        Show();
    }

    protected override void Update() => Show();

    /// <summary>Updates the face once a second, so that the hands tick.</summary>
    private void Show()
    {
        var time = ValidatedTime.LocalTime;
        var second = time.Ticks / TimeSpan.TicksPerSecond;
        if (second == _shownSecond)
        {
            return;
        }

        _shownSecond = second;
        var isTrusted = ValidatedTime.IsTrusted;
        _dial.Tint = isTrusted ? s_trusted : s_puzzled;
        _mark.Text = isTrusted ? "✓" : "?";
        _time.Text = time.ToString("HH:mm", CultureInfo.InvariantCulture);
        // At 15:30 this is 15.5 / 12 of a turn, so the hour hand creeps on between hours, while
        // the minute hand jumps once a minute.
        Turn(_hours, (float)time.TimeOfDay.TotalHours / 12);
        Turn(_minutes, time.Minute / 60f);
        Turn(_seconds, time.Second / 60f);
    }

    /// <summary>
    /// The turn is negative because positive angles about z run anticlockwise.
    /// </summary>
    private static void Turn(Transform hand, float share) => hand.LocalEulerAngles = new Vector3(0, 0, -360 * share);
}
