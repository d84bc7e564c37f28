/*
 * Bundles one train's widgets so that a reset, pause or resume reaches them in a single call. Each
 * call is passed on in turn to the controls, tachometer, boost meter and speed lines, and a widget
 * that is missing is skipped.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The HUD widgets of one train, as used by its states.</summary>
public sealed class PlayerRaceUI
{
    public enum eRaceUISide
    {
        NONE = 0,
        LEFT = 1,
        RIGHT = 2,
    }

    public eRaceUISide RaceUISide { get; set; }

    public PlayerControls PlayerControls { get; set; } = null!;

    public Tachometer Tachometer { get; set; } = null!;

    public BoostMeter? BoostMeter
    {
        get => field.OrNull();
        set;
    }

    /// <summary>The setter fits the effect to <see cref="RaceUISide"/>, which must be set first.</summary>
    public UISpeedLinesVFX? SpeedLinesUI
    {
        get => field.OrNull();
        set
        {
            // Stored first because the next line reads it back through the getter, so a value that
            // OrNull turns into null is kept but not initialised.
            field = value;
            SpeedLinesUI?.Init(RaceUISide);
        }
    }

    public void Reset()
    {
        PlayerControls.OrNull()?.Reset();
        Tachometer.OrNull()?.Reset();
        BoostMeter?.Reset();
        SpeedLinesUI?.Stop();
    }

    public void Pause()
    {
        PlayerControls.OrNull()?.Pause();
        Tachometer.OrNull()?.Pause();
        BoostMeter?.PauseMeter();
        SpeedLinesUI?.Pause();
    }

    public void Resume()
    {
        PlayerControls.OrNull()?.Resume();
        Tachometer.OrNull()?.Resume();
        BoostMeter?.ResumeMeter();
        SpeedLinesUI?.Resume();
    }
}
