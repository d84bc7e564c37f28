namespace Zipvale.Engine;

/// <summary>The clocks of the game, in seconds, constant within a frame; and the device's own clock.</summary>
public static class Time
{
    /// <summary>
    /// The most seconds of a frame that count for the scaled clock, before <see cref="Scale"/> is applied: a blocked
    /// frame must not skip game events.
    /// </summary>
    public const float LongestStep = 0.1f;

    /// <summary>Length of a physics step.</summary>
    public const float FixedStep = 0.02f;

    private static double s_now;
    private static double s_unscaledNow;

    /// <summary>The seconds of the next frame that the unscaled clock already contains.</summary>
    private static double s_ahead;

    /// <summary>The device's clock; tests set their own.</summary>
    public static TimeProvider Clock { get; set; } = TimeProvider.System;

    public static DateTime UtcNow => Clock.GetUtcNow().UtcDateTime;

    public static DateTime LocalNow => Clock.GetLocalNow().DateTime;

    /// <summary>
    /// Whether frames have a given length, as in tests and measured runs. Nothing may then depend on how fast the
    /// machine is: a frame waits for the worker threads, so that every load takes the same number of frames.
    /// </summary>
    public static bool IsScripted { get; internal set; }

    /// <summary>Speed of game time: 1 = normal, 0 = paused.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>Length of this frame in game time, which stands still while the window has no focus.</summary>
    public static float DeltaTime { get; private set; }

    /// <summary>Length of this frame, neither scaled nor capped.</summary>
    public static float UnscaledDeltaTime { get; private set; }

    /// <summary>Game time since the start.</summary>
    public static float Now => (float)s_now;

    public static float UnscaledNow => (float)s_unscaledNow;

    /// <summary>Real seconds since the start, kept in double precision for long runs.</summary>
    public static double RealSinceStart => s_unscaledNow;

    public static int FrameCount { get; private set; }

    internal static void Advance(float seconds)
    {
        UnscaledDeltaTime = seconds;
        DeltaTime = Application.HasFocus ? Math.Min(seconds, LongestStep) * Scale : 0;
        AdvanceUnscaled(seconds);
        s_ahead = 0;
        s_now += DeltaTime;
        FrameCount++;
    }

    /// <summary>
    /// Advances the unscaled clock before the next frame, which begins only when a pause is over, for those who are
    /// notified of its end.
    /// </summary>
    /// <param name="seconds">The time since the last frame began.</param>
    internal static void AdvanceUnscaled(double seconds)
    {
        s_unscaledNow += seconds - s_ahead;
        s_ahead = seconds;
    }

    internal static void Reset()
    {
        s_now = 0;
        s_unscaledNow = 0;
        s_ahead = 0;
        Scale = 1;
        DeltaTime = 0;
        UnscaledDeltaTime = 0;
        Clock = TimeProvider.System;
    }
}
