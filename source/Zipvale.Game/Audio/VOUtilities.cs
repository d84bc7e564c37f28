using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Which lines belong to what, and which of several to say.</summary>
public static class VOUtilities
{
    private static readonly string[] s_stunts =
    [
        "RACING_STUNT_A",
        "RACING_STUNT_B",
        "RACING_STUNT_C",
        "RACING_STUNT_D",
    ];

    public static string GetRandomVO(IReadOnlyList<string> names) => Dice.Pick(names);

    public static string GetRandomStuntVO() => GetRandomVO(s_stunts);
}
