using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Content.Tracks;

/// <summary>
/// What happens to trains along a track, told once for both lanes: marks of the race, and stretches that begin at one
/// place and end at another.
/// </summary>
internal sealed class TrackEvents(TrackLayer layer)
{
    private static readonly Lane[] s_lanes = [Lane.Left, Lane.Right];

    /// <summary>How far behind the nose of a starting train the finish line lies.</summary>
    private const float LineBehindStart = 6;

    /// <summary>Beyond this place a lap counts again; before it, a train that starts would finish one.</summary>
    private const float LapArmed = 450;

    /// <summary>Where the noses stand at the start, and the line that ends a lap.</summary>
    public TrackEvents Start(float place)
    {
        foreach (var lane in s_lanes)
        {
            Add<StartTrackAttachedEventComponent>(layer.AddEvent("Start", lane, place));
            var lap = layer.AddEvent("Lap", lane, place - LineBehindStart);
            Add<LapTrackAttachedEventComponent>(lap);
            lap._isEventActiveOnRaceStart = false;
            lap._trackAttachedEventToDisableOnTrigger = [lap];
            layer.AddEvent("Arm lap", lane, place + LapArmed)._trackAttachedEventToEnableOnTrigger = [lap];
        }

        return this;
    }

    /// <summary>A jump over a gap, filmed from below, slow at its top, with a trick if the child wants.</summary>
    public TrackEvents Jump(float from, float to, float top)
    {
        const float HalfGap = 120;
        const float HalfSlowMotion = 30;
        const float Landing = 70;
        Autopilot(from, to, 4.2f, 6, GameEnums.eAutoPilotTypes.JUMP);
        Between("Trick", from + 15, to - 80, static trick => Add<JumpButtonTrackAttachedEventComponent>(trick));
        Between(
            "Air",
            top - HalfGap,
            top + HalfGap,
            static air =>
            {
                Add<TrainAirBorneAttachedEventComponent>(air);
                Add<LowPassFilterMusicTrackAttachedEventComponent>(air);
                Film(air, "JUMP", isForOne: true);
            }
        );
        Between(
            "Slow motion",
            top - HalfSlowMotion,
            top + HalfSlowMotion,
            static slow => Add<TimeScaleTrackAttachedEventComponent>(slow)
        );
        return Effect(TrainVFXController.eTrainVFX.JUMP_LANDING, top + HalfGap, top + HalfGap + Landing);
    }

    /// <summary>A long way down, faster than taps could ever be.</summary>
    public TrackEvents Plunge(float from, float to, GameEnums.eAutoPilotTypes type)
    {
        const float Reveal = 200;
        Between("Reveal", from - Reveal, from, static reveal => Film(reveal, "REVEAL", after: "PLUNGE"));
        Autopilot(from, to, 5, 6.5f, type);
        Between(
            "Trick",
            from + 15,
            to - 100,
            static trick =>
            {
                Add<JumpButtonTrackAttachedEventComponent>(trick);
                Film(trick, "PLUNGE");
            }
        );
        return Effect(TrainVFXController.eTrainVFX.SPEED_LINES, from, to);
    }

    /// <summary>A roof close overhead: dark, muffled, ringing, and filmed from behind.</summary>
    public TrackEvents Tunnel(float from, float to)
    {
        const float CameraDistance = 130;
        Between(
            "Tunnel",
            from,
            to,
            static tunnel =>
            {
                Add<TunnelTrackAttachedEventComponent>(tunnel, static roof => roof._maxTrainHeightInTunnel = 9);
                Add<VignetteTrackAttachedEventComponent>(
                    tunnel,
                    static dusk => dusk._color = Color.FromHex("241A5A").WithAlpha(0.3f)
                );
                Add<LowPassFilterMusicTrackAttachedEventComponent>(tunnel);
                Add<LoopingSFXTrackAttachedEventComponent>(
                    tunnel,
                    static echo =>
                    {
                        echo._uniqueId = "Tunnel_LOOP";
                        echo._beginAudioClip = AudioManager.FindSFX("Tunnel_START");
                        echo._loopingAudioClip = AudioManager.FindSFX("Tunnel_LOOP");
                        echo._endAudioClip = AudioManager.FindSFX("Tunnel_END");
                    }
                );
            }
        );
        // The camera behind the train has to be inside too.
        Between("Inside", from + CameraDistance, to, static inside => Film(inside, "TUNNEL"));
        return this;
    }

    /// <summary>An event on both lanes that ends at another place; `author` says what it does.</summary>
    public void Between(string name, float from, float to, Action<TrackAttachedEvent> author)
    {
        foreach (var lane in s_lanes)
        {
            var begin = layer.AddEvent(name, lane, from);
            begin._endTrackAttachedEvent = layer.AddEvent("End of " + name, lane, to);
            author(begin);
        }
    }

    public static T Add<T>(TrackAttachedEvent to, Action<T>? author = null)
        where T : TrackAttachedEventComponent, new()
    {
        var component = to.AddComponent(author);
        to._trackAttachedEventComponents.Add(component);
        return component;
    }

    private static void Film(TrackAttachedEvent on, string state, string after = "FREE", bool isForOne = false) =>
        Add<CameraTrackAttachedEventComponent>(
            on,
            camera =>
            {
                (camera._animatorStateName, camera._endAnimatorStateName) = (state, after);
                camera._isForSinglePlayerOnly = isForOne;
            }
        );

    private void Autopilot(float from, float to, float slowest, float fastest, GameEnums.eAutoPilotTypes type) =>
        Between(
            "Autopilot",
            from,
            to,
            begin =>
                Add<AutopilotStateTrackAttachedEventComponent>(
                    begin,
                    stretch =>
                    {
                        (stretch._minVelocity, stretch._maxVelocity) = (slowest, fastest);
                        stretch._autoPilotType = type;
                    }
                )
        );

    private TrackEvents Effect(TrainVFXController.eTrainVFX kind, float from, float to)
    {
        Between(
            kind.ToString(),
            from,
            to,
            begin => Add<TrainVFXTrackAttachedEventComponent>(begin, effect => effect._trainVFX = kind)
        );
        return this;
    }
}
