using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>What a train on the track is doing.</summary>
public sealed class eTrainStateID : TypeSafeEnum
{
    /// <summary>Placed on the start line, its engine running.</summary>
    public static readonly eTrainStateID INIT = new();

    /// <summary>Takes no part: no sound, no track event.</summary>
    public static readonly eTrainStateID IDLE = new();

    /// <summary>The countdown, in which taps rev the engine.</summary>
    public static readonly eTrainStateID RACE_START = new();

    /// <summary>The boost at the green light, and after a jump.</summary>
    public static readonly eTrainStateID INITIAL_BOOST = new();

    /// <summary>Driven by taps.</summary>
    public static readonly eTrainStateID TAP = new();
    public static readonly eTrainStateID BOOST = new();

    /// <summary>Drives itself over a jump or down a drop, with time for a trick.</summary>
    public static readonly eTrainStateID AUTOPILOT = new();

    /// <summary>Has finished its race and rolls out.</summary>
    public static readonly eTrainStateID END = new();

    /// <summary>The other train has won; this one rolls on to the line.</summary>
    public static readonly eTrainStateID END_AUTOPILOT = new();

    private eTrainStateID() { }
}
