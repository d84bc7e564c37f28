/*
 * Computes how long a train needs for a race by stepping through it in thirtieths of a second. In
 * each step, Race either keeps the speed within the limits of an autopilot stretch or lets Drive
 * handle boosts and taps; Surge sets the speed after the start and after a trick. Speed, target
 * and timers are fields that Race does not reset, so each race needs a new object.
 */
namespace Zipvale.Game.Tests.Rivals;

/// <summary>
/// Simulates a train by the game's own laws of speed, without a scene. It includes taps, boosts, and the stretches on
/// which the track drives.
/// </summary>
internal sealed class SimulatedTrain(EngineRacingStats stats, Driver driver, SimulatedTrack track, Random random)
{
    private const float Step = 1 / 30f;
    /// <summary>
    /// At velocity 6, a step covers 6 / 30 * 50 = 10 units of track.
    /// </summary>
    private const float UnitsPerVelocity = 50;

    private float _velocity;
    /// <summary>
    /// The speed that taps aim for; Roll receives it by reference and can change it.
    /// </summary>
    private float _target;
    private float _untilTap;
    private float _untilBoost = stats.BoostDelay + driver.BoostDelay;

    /// <summary>Seconds left of a boost; `_surgeLeft` is the same for the boost after the start or a landing.</summary>
    private float _boostLeft;
    private float _surgeLeft;
    private float _surgeVelocity;

    /// <summary>Seconds from the green light to the finish.</summary>
    public float Race(int laps)
    {
        var (time, place) = (0f, 0f);
        var isOnAutopilot = false;
        // The cast rounds down: with a highest zone of 3, a start of 0.5 gives 1.5 and so zone 1.
        Surge((int)(driver.Start * HighestZone), stats.InitialBoostDuration);
        while (place < laps * track.Length)
        {
            time += Step;
            // The remainder is the place within the lap, so the stretches return in every lap. The
            // pattern does not match null.
            if (track.AutopilotAt(place % track.Length) is var (min, max))
            {
                isOnAutopilot = true;
                _boostLeft = _surgeLeft = 0;
                _velocity = Math.Clamp(_velocity, min, max);
            }
            else
            {
                if (isOnAutopilot)
                {
                    isOnAutopilot = false;
                    // Leaving the stretch caps the speed at what taps can reach, and a trick then
                    // replaces it with a surge. NextSingle stays below 1, so a share of 1 always
                    // succeeds and 0 never does.
                    _target = _velocity = MathF.Min(_velocity, stats.TapMaxVelocity);
                    if (random.NextSingle() < driver.Tricks)
                    {
                        Surge(HighestZone, stats.LandingBoostDuration);
                    }
                }

                Drive();
            }

            // The wait for the next boost goes on during autopilot too.
            _untilBoost -= Step;
            place += _velocity * Step * UnitsPerVelocity;
        }

        return time;
    }

    private int HighestZone => stats.InitialBoostStat + 2;

    private void Surge(int zone, float duration)
    {
        _surgeVelocity = EngineRacingStats.s_TachometerZonesToInitialBoostVelocity[zone];
        _surgeLeft = duration;
        _target = _velocity = _surgeVelocity;
    }

    private void Drive()
    {
        if (_boostLeft > 0)
        {
            _boostLeft -= Step;
            // The share of the acceleration time that has passed: with a duration of 3, 2.5 left
            // and 1 to accelerate, it is 0.5. It is capped at 1 below.
            var ratio = (stats.BoostDuration - _boostLeft) / stats.BoostAccelerationDuration;
            var acceleration = stats.BoostTargetAcceleration * SpeedLaws.Surge(MathF.Min(ratio, 1));
            _velocity = SpeedLaws.Boost(stats, _velocity, acceleration, Step);
            if (_boostLeft <= 0)
            {
                _untilBoost = stats.BoostCooldownDuration + driver.BoostDelay;
                _target = _velocity = MathF.Min(_velocity, stats.TapMaxVelocity);
            }

            return;
        }

        // This step only starts the boost and ends any surge; the speed changes from the next step
        // on.
        if (_untilBoost <= 0)
        {
            (_boostLeft, _surgeLeft) = (stats.BoostDuration, 0);
            return;
        }

        _surgeLeft -= Step;
        var (floor, top) =
            _surgeLeft > 0 ? (_surgeVelocity, stats.InitialBoostBaseMaxVelocity) : (0, stats.TapMaxVelocity);
        // This timer stands still during boosts and autopilot. At 2 taps per second the gaps are
        // 0.375 to 0.625 seconds, and adding to the timer carries over what the last step
        // overshot.
        _untilTap -= Step;
        if (_untilTap <= 0)
        {
            // Real taps are irregular.
            _untilTap += (0.75f + 0.5f * random.NextSingle()) / driver.TapsPerSecond;
            _target = SpeedLaws.TargetAfterTap(stats, _target, floor, top);
        }

        _velocity = SpeedLaws.Roll(stats, _velocity, ref _target, 1, floor, top, Step);
    }
}
