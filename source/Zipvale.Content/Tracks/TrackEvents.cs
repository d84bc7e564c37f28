using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Tracks;

/// <summary>
/// What happens to trains along a track, defined once for both lanes: marks of the race, and stretches that begin at
/// one place and end at another. Places are always those of the plan, also in a reversed race, which enters each
/// stretch at its other end. <see cref="Jump"/>, <see cref="Plunge"/> and <see cref="Tunnel"/> need the lower place
/// first.
/// </summary>
internal sealed partial class TrackEvents(TrackLayer layer, bool isReversed = false)
{
    private static readonly Lane[] s_lanes = [Lane.Left, Lane.Right];

    /// <summary>
    /// The distance after the gate at which laps begin to count, so that a starting train does not finish one at once.
    /// </summary>
    private const float LapArmed = 450;

    public bool IsReversed => isReversed;

    /// <summary>1 if the race follows the plan's direction, -1 if it is reversed.</summary>
    public int Direction => isReversed ? -1 : 1;

    /// <summary>The place of the trains' noses at the start.</summary>
    public float StartLine => After(StartGate.Place, 56);

    /// <summary>The first place whose events a starting train is sure to meet.</summary>
    public float FirstPlace => After(StartLine, 4);

    /// <summary>Returns the place that a train passes `distance` units before another.</summary>
    public float Before(float place, float distance) => place - Direction * distance;

    public float After(float place, float distance) => place + Direction * distance;

    /// <summary>The ends of a stretch in the order in which a train passes them.</summary>
    public (float Begin, float End) InOrder(float from, float to) => isReversed ? (to, from) : (from, to);

    /// <summary>Adds the trains' places at the start and after the finish, and the line that ends a lap.</summary>
    public TrackEvents Start()
    {
        // The trains start ahead of the gate, so that the camera shows both their faces and the gate's lamps.
        const float Gate = StartGate.Place;
        foreach (var lane in s_lanes)
        {
            Add<StartTrackAttachedEventComponent>(On(lane, "Start", StartLine));
            Add<WinnerTeleportTrackAttachedEventComponent>(On(lane, "Winner", After(Gate, 76)));
            Add<LoserTeleportTrackAttachedEventComponent>(On(lane, "Loser", After(Gate, 42)));
            var lap = On(lane, "Lap", Before(Gate, 3));
            Add<LapTrackAttachedEventComponent>(lap);
            lap._isEventActiveOnRaceStart = false;
            lap._trackAttachedEventToDisableOnTrigger = [lap];
            On(lane, "Arm lap", After(Gate, LapArmed))._trackAttachedEventToEnableOnTrigger = [lap];
        }

        return this;
    }

    /// <summary>A jump over a gap, filmed from below, slow at its top, with a trick if the child wants.</summary>
    /// <param name="vista">The name of a vista that shows the take-off and what lies under the gap.</param>
    public TrackEvents Jump(float from, float to, float top, string? vista = null)
    {
        const float HalfGap = 120;
        const float HalfSlowMotion = 30;
        const float Landing = 70;
        Autopilot(from, to, 4.2f, 6, GameEnums.eAutoPilotTypes.JUMP);
        var (begin, end) = InOrder(from, to);
        Between(
            "Trick",
            After(begin, 15),
            Before(end, 80),
            static trick => Add<JumpButtonTrackAttachedEventComponent>(trick)
        );
        Between(
            "Air",
            top - HalfGap,
            top + HalfGap,
            static air =>
            {
                Add<TrainAirBorneAttachedEventComponent>(air);
                Add<LowPassFilterMusicTrackAttachedEventComponent>(air);
            }
        );
        var close = Before(top, vista is null ? HalfGap : HalfSlowMotion);
        if (vista is not null)
        {
            Watch(vista, After(begin, 20), close, after: "JUMP");
        }

        Between("Flight", close, After(top, HalfGap), static flight => Film(flight, "JUMP"));
        Between(
            "Slow motion",
            top - HalfSlowMotion,
            top + HalfSlowMotion,
            static slow => Add<TimeScaleTrackAttachedEventComponent>(slow)
        );
        return Effect(TrainVFXController.eTrainVFX.JUMP_LANDING, After(top, HalfGap), After(top, HalfGap + Landing));
    }

    /// <summary>Adds a long descent, on which a train is faster than taps can make it.</summary>
    /// <param name="filmedUntil">Where the plunge camera ends, if not at the end of the trick.</param>
    public TrackEvents Plunge(
        float from,
        float to,
        GameEnums.eAutoPilotTypes type,
        float fastest = 6.5f,
        float? filmedUntil = null
    )
    {
        const float Reveal = 200;
        var (begin, end) = InOrder(from, to);
        Between("Reveal", Before(begin, Reveal), begin, static reveal => Film(reveal, "REVEAL", after: "PLUNGE"));
        Autopilot(from, to, 5, fastest, type);
        Between(
            "Trick",
            After(begin, 15),
            Before(end, 100),
            static trick => Add<JumpButtonTrackAttachedEventComponent>(trick)
        );
        Between("Plunge", After(begin, 15), filmedUntil ?? Before(end, 100), static plunge => Film(plunge, "PLUNGE"));
        return Effect(TrainVFXController.eTrainVFX.SPEED_LINES, from, to);
    }

    /// <summary>Films from behind, so that the child sees what is coming.</summary>
    public TrackEvents Reveal(float from, float to, string after = "FREE")
    {
        Between("Reveal", from, to, reveal => Film(reveal, "REVEAL", after));
        return this;
    }

    /// <summary>Looks up past the train, at something tall that it has passed.</summary>
    public TrackEvents Gaze(float from, float to)
    {
        Between("Gaze", from, to, static gaze => Film(gaze, "GAZE"));
        return this;
    }

    /// <summary>Adds a tunnel with a low roof: dark, with muffled music and an echo, and filmed from behind.</summary>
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
                    static dusk => dusk._color = Color.FromHex("6A2BC4").WithAlpha(0.26f)
                );
                Add<LowPassFilterMusicTrackAttachedEventComponent>(tunnel);
            }
        );
        // Cuts to the camera behind the train when that camera is inside the tunnel too.
        var (begin, end) = InOrder(from, to);
        Between("Inside", After(begin, CameraDistance), end, static inside => Film(inside, "TUNNEL"));
        return Loop("Tunnel", from, to);
    }

    /// <summary>Cuts to the tunnel camera, where there is no room for the camera to swing round the train.</summary>
    public void Follow(float from, float to) => Between("Follow", from, to, static passed => Film(passed, "TUNNEL"));

    /// <summary>Cuts to a <see cref="Vista"/>. With two players, each half cuts when its own train comes by.</summary>
    public void Watch(string vista, float from, float to, string after = "FREE") =>
        Between(vista, from, to, passed => Film(passed, vista, after));

    /// <summary>An event on both lanes; `author` adds its components.</summary>
    public void At(string name, float place, Action<TrackAttachedEvent> author)
    {
        foreach (var lane in s_lanes)
        {
            author(On(lane, name, place));
        }
    }

    /// <summary>
    /// An event on both lanes that begins at whichever of two places comes first, and ends at the other.
    /// </summary>
    public void Between(string name, float from, float to, Action<TrackAttachedEvent> author)
    {
        foreach (var lane in s_lanes)
        {
            author(On(lane, name, from, to));
        }
    }

    /// <summary>
    /// Adds an event on one lane. Left and right are as seen in the plan's direction, even if the race is reversed.
    /// </summary>
    public TrackAttachedEvent On(Lane lane, string name, float place)
    {
        var length = layer.Plan.Length;
        var onLap = layer.Plan.IsOpen ? place : (place % length + length) % length;
        return layer.AddEvent(name, lane, onLap, added => added._isReversed = isReversed);
    }

    public TrackAttachedEvent On(Lane lane, string name, float from, float to)
    {
        var (begin, end) = InOrder(MathF.Min(from, to), MathF.Max(from, to));
        var first = On(lane, name, begin);
        first._endTrackAttachedEvent = On(lane, "End of " + name, end);
        return first;
    }

    public static T Add<T>(TrackAttachedEvent to, Action<T>? author = null)
        where T : TrackAttachedEventComponent, new()
    {
        var component = to.AddComponent(author);
        to._trackAttachedEventComponents.Add(component);
        return component;
    }

    private static void Film(TrackAttachedEvent on, string state, string after = "FREE") =>
        Add<CameraTrackAttachedEventComponent>(
            on,
            camera => (camera._animatorStateName, camera._endAnimatorStateName) = (state, after)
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
