/*
 * Lists the figures and props that stand beside the harbour track, and the track scene passes them
 * on as its Spots. Those on the quay share one fixed height, while Afloat works out a height for
 * each place, so that swimmers stay level with the sea as the track rises and falls. The array is
 * filled when the class is initialised, and reads TrackPlans.DaringDocks at that moment.
 */
namespace Zipvale.Content.Tracks.DaringDocks;

/// <summary>Who a child meets on the way round, in the order of the lap.</summary>
internal static class DaringDocksSpots
{
    public const float FirstBuoy = 4270;
    public const float LastBuoy = 4550;

    /// <summary>Height of the quay relative to the track's bed.</summary>
    private const float Quay = Harbour.QuayLevel - 30;

    public static readonly Spot[] All =
    [
        // The fish quay.
        new("CrabDrummer", 190, -62)
        {
            Scale = 1.3f,
            Up = Quay,
            Watch = 40,
        },
        new("Seal", 205, 62)
        {
            Scale = 1.3f,
            Up = Quay,
            Watch = 40,
        },
        new("FishCrate", 330, 60)
        {
            Scale = 1.6f,
            Up = Quay,
            Watch = 40,
        },
        new("FishCrate", 350, -62)
        {
            Scale = 1.6f,
            Up = Quay,
            Watch = 40,
        },
        new("Seal", 450, -64)
        {
            Scale = 1.5f,
            Up = Quay,
            Watch = 45,
        },
        new("Seal", 480, -66)
        {
            Scale = 1.9f,
            Up = Quay,
            Watch = 45,
            Sound = "DaringDocks_Seals",
        },
        new("Seal", 510, -63)
        {
            Scale = 1.3f,
            Up = Quay,
            Watch = 45,
        },
        new("FishCrate", 600, 62)
        {
            Scale = 1.6f,
            Up = Quay,
            Watch = 40,
        },
        // Out on the water.
        Afloat("RubberDuck", 1560, 85, 2.2f),
        Afloat("RubberDuck", 1590, 100, 1.2f),
        Afloat("RubberDuck", 1612, 88, 1.2f),
        .. Enumerable.Range(0, 8).Select(Buoy),
        Afloat("Octopus", 4690, -122, 2.1f) with
        {
            Radius = 70,
            Watch = 35,
            Sound = "DaringDocks_Octopus",
        },
        Afloat("Seal", 5050, -80, 2) with
        {
            Watch = 40,
        },
        Afloat("RubberDuck", 5360, 80, 2.2f),
        // Back on the quay.
        new("CrabDrummer", 5650, -68)
        {
            Scale = 1.7f,
            Up = Quay,
            Watch = 35,
        },
        new("CrabDrummer", 5690, -70)
        {
            Scale = 2.1f,
            Up = Quay,
            Watch = 35,
            Sound = "DaringDocks_Crabs",
        },
        new("CrabDrummer", 5730, -68)
        {
            Scale = 1.7f,
            Up = Quay,
            Watch = 35,
        },
    ];

    /// <summary>
    /// Spaces the buoys 40 apart on alternating sides: note 3 gives Buoy4 at 4270 + 280 * 3 / 7 =
    /// 4390, on side -66. Dividing by 7 puts note 7 exactly on LastBuoy, so the divisor depends on
    /// the count of eight in All.
    /// </summary>
    private static Spot Buoy(int note) =>
        Afloat($"Buoy{note + 1}", FirstBuoy + (LastBuoy - FirstBuoy) * note / 7, note % 2 == 0 ? 66 : -66, 2.6f);

    /// <summary>
    /// Up counts from the track's bed, so the bed's height is subtracted to reach a level of 2,
    /// just under the sea's surface. Where the bed lies at 30, Up is 4 - 2 - 30 = -28. A with
    /// expression keeps this Up, so one that changed the place would keep the old place's height.
    /// </summary>
    private static Spot Afloat(string model, float place, float side, float scale) =>
        new(model, place, side)
        {
            Scale = scale,
            Up = Harbour.SeaLevel - 2 - TrackPlans.DaringDocks.HeightAt(place),
            Watch = 30,
        };
}
