/*
 * Holds the table of animals, and one log, that stand beside the track, and RoaringFallsTrack
 * passes it to its base class as Spots. An entry gives a model, a place along the track and a
 * sideways offset whose sign picks the side, and the braces add what differs, such as size or
 * sound.
 */
namespace Zipvale.Content.Tracks.RoaringFalls;

/// <summary>Who a child meets on the way round, in the order of the lap, on both sides of the track.</summary>
internal static class RoaringFallsSpots
{
    /// <summary>
    /// The groups follow the lap, but inside a group a place may step back, as from 448 to 440 or
    /// from 4700 to 4610, so the table must not be taken as sorted. In the otter, woodpecker,
    /// beaver and heron groups one animal carries the sound. No spot lies between 2900 and 4530,
    /// which holds the drop, or between 4700 and 5660, which holds the jump from 4954 to 5514.
    /// </summary>
    public static readonly Spot[] All =
    [
        // The river bank.
        new("Otter", 130, -56) { Scale = 1.5f, Watch = 35 },
        new("Otter", 150, 56) { Scale = 1.3f, Watch = 35 },
        new("Otter", 420, -56)
        {
            Scale = 1.6f,
            Watch = 35,
            Sound = "RoaringFalls_Otters",
        },
        new("Otter", 448, -60) { Scale = 1.2f, Watch = 35 },
        new("Otter", 440, 56) { Scale = 1.6f, Watch = 35 },
        // Round the hollow tree.
        new("Woodpecker", 1850, -56)
        {
            Scale = 1.6f,
            Up = -12,
            Watch = -35,
            Sound = "RoaringFalls_Woodpecker",
        },
        new("Woodpecker", 1880, 56)
        {
            Scale = 1.6f,
            Up = 11,
            Watch = -35,
        },
        new("Woodpecker", 1910, -56)
        {
            Scale = 1.6f,
            Up = -12,
            Watch = -35,
        },
        // The cloud meadow.
        new("CloudSheep", 2560, 64)
        {
            Scale = 1.7f,
            Watch = 40,
            Radius = 20,
        },
        new("CloudSheep", 2590, -66)
        {
            Scale = 1.9f,
            Watch = 40,
            Radius = 20,
        },
        new("CloudSheep", 2710, -64)
        {
            Scale = 1.4f,
            Watch = 40,
            Radius = 20,
        },
        new("CloudSheep", 2850, 66)
        {
            Scale = 1.8f,
            Watch = 40,
            Radius = 20,
        },
        new("CloudSheep", 2900, -66)
        {
            Scale = 1.8f,
            Watch = 40,
            Radius = 20,
        },
        // The beavers' bend.
        new("Beaver", 4530, -56)
        {
            Scale = 1.6f,
            Watch = 20,
            Sound = "RoaringFalls_BeaverTail",
        },
        new("Beaver", 4570, -58) { Scale = 1.3f, Watch = 20 },
        new("Beaver", 4620, 56) { Scale = 1.6f, Watch = 20 },
        new("Beaver", 4700, -58) { Scale = 1.6f, Watch = 20 },
        new("Log", 4610, -72) { Scale = 1.3f, Radius = 24 },
        // The herons' pond.
        new("Heron", 5660, -60) { Scale = 1.6f, Sound = "RoaringFalls_Herons" },
        new("Heron", 5700, 58) { Scale = 1.6f },
        new("Heron", 5730, -66, 180) { Scale = 1.4f },
        new("Heron", 5790, -60) { Scale = 1.7f },
    ];
}
