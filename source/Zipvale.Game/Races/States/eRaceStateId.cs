using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The phases of a race, in their order.</summary>
public sealed class eRaceStateId : TypeSafeEnum
{
    public static readonly eRaceStateId NONE = new();

    /// <summary>The trains are put on the start line.</summary>
    public static readonly eRaceStateId INIT = new();

    /// <summary>The fly-by.</summary>
    public static readonly eRaceStateId PREVIEW = new();

    /// <summary>The countdown.</summary>
    public static readonly eRaceStateId START = new();
    public static readonly eRaceStateId RACING = new();

    /// <summary>The race is decided and the winner celebrated.</summary>
    public static readonly eRaceStateId END = new();

    private eRaceStateId() { }
}
