/*
 * Lists the models that stand at fixed points beside the track, grouped by stretch of the lap. The
 * track scene returns the list as its Spots, and each entry gives a model, a place on the lap and
 * an offset to the side, with further settings in the initializer where needed. Several entries
 * belong to things set up by other classes at the same places, such as the tunnel, the pond and
 * the snail's hiccup. Nothing here computes one from the other, so moving either means moving both
 * by hand.
 */
namespace Zipvale.Content.Tracks.FunnelTunnel;

/// <summary>Who and what a child meets on the way round, in the order of the lap.</summary>
internal static class FunnelTunnelSpots
{
    /// <summary>
    /// The groups follow the lap, but places within a group do not all rise: House2 at 345 comes
    /// after a hedgehog at 376. The hay spans 2350 to 2510, within the decks that the track scene
    /// adds from 2330 to 2540. The moles at 5790, 5930 and 6080 lie inside the tunnel, 5700 to
    /// 6260, on alternating sides. The snail at 1351 has the hiccup's mark at 1372, both 112 to the
    /// side. Of the five pinwheels only one names a sound, which stands for the whole group.
    /// </summary>
    public static readonly Spot[] All =
    [
        // The village.
        new("House1", 40, -118, 8) { Scale = 1.5f, Radius = 60 },
        new("Well", 105, -66) { Radius = 16 },
        new("House3", 120, 112, -6) { Scale = 1.5f, Radius = 60 },
        new("Bench", 168, 58) { Radius = 12 },
        new("RabbitBrown", 178, -52),
        new("RabbitWhite", 196, -54),
        new("RabbitGrey", 214, -52),
        new("RabbitGrey", 300, 52),
        new("RabbitWhite", 318, 54),
        new("Bandstand", 360, 112, 10) { Scale = 1.2f, Radius = 50 },
        new("HedgehogAccordion", 346, 108) { Scale = 1.2f, Up = -2 },
        new("HedgehogDrum", 362, 114) { Scale = 1.2f, Up = -2 },
        new("HedgehogTuba", 376, 106) { Scale = 1.2f, Up = -2 },
        new("House2", 345, -122, -10) { Scale = 1.5f, Radius = 60 },
        new("CuckooHouse", 430, -62)
        {
            Scale = 1.3f,
            Radius = 20,
            Watch = 35,
            Notice = 40,
            Sound = "FunnelTunnel_Cuckoo",
        },
        new("House3", 520, 150, 25) { Scale = 1.4f, Radius = 60 },
        new("Windmill", 640, 210, 0) { Scale = 1.5f, Radius = 60 },
        // Up the snail.
        new("Snail", 1351, 112, 62) { Scale = 1.05f, Radius = 70 },
        new("Bell", 2130, -58)
        {
            Scale = 1.5f,
            Up = -4,
            Sound = "FunnelTunnel_Bell",
        },
        new("ShellTop", 2030, -191)
        {
            Scale = 1.02f,
            Radius = 100,
            Up = 18,
        },
        // The hay shelf.
        new("Haystack", 2350, 62) { Scale = 1.3f, Up = 0 },
        new("HayBale", 2420, 62) { Scale = 1.3f, Up = 0 },
        new("Haystack", 2470, 64) { Scale = 1.4f, Up = 0 },
        new("HayBale", 2390, -62) { Scale = 1.3f, Up = 0 },
        new("Haystack", 2430, -64) { Scale = 1.4f, Up = 0 },
        new("HayBale", 2510, -63) { Scale = 1.3f, Up = 0 },
        // The jump over the sheep.
        new("Sheep", 2800, 22, 20) { Scale = 1.8f },
        new("Sheep", 2822, -30, 30) { Scale = 1.8f },
        new("Sheep", 2846, 26, -10) { Scale = 1.8f },
        new("Sheep", 2906, 28, -25) { Scale = 1.8f },
        new("Sheep", 2930, -26, -20) { Scale = 1.8f },
        // Out of the funnel, through the moles' tunnel.
        new("FunnelSpout", 5275, 0, 90) { Radius = 50, Up = -4 },
        new("MoleDrum", 5790, -40)
        {
            Scale = 1.2f,
            Up = -1,
            Watch = -50,
            Notice = 170,
            Sound = "FunnelTunnel_MoleDrum",
        },
        new("MoleTrumpet", 5930, 40)
        {
            Scale = 1.2f,
            Up = -1,
            Watch = -50,
            Notice = 170,
            Sound = "FunnelTunnel_MoleTrumpet",
        },
        new("MoleSaucepan", 6080, -40)
        {
            Scale = 1.2f,
            Up = -1,
            Watch = -50,
            Notice = 170,
            Sound = "FunnelTunnel_SaucepanMole",
        },
        // Round the pond and over the crossing.
        new("LilyPadFlower", 6395, -100) { Scale = 1.6f, Up = -9 },
        new("LilyPad", 6430, -120) { Scale = 1.8f, Up = -9 },
        new("LilyPadFlower", 6470, -110) { Scale = 1.5f, Up = -9 },
        new("LilyPad", 6500, -135) { Scale = 1.7f, Up = -9 },
        new("LilyPadFlower", 6545, -105) { Scale = 1.6f, Up = -9 },
        new("Reeds1", 6385, -72) { Scale = 1.6f },
        new("Reeds2", 6420, -74) { Scale = 1.5f },
        new("Reeds1", 6500, -76) { Scale = 1.6f },
        new("Reeds2", 6560, -74) { Scale = 1.7f },
        new("Cow", 6978, 66, 15)
        {
            Scale = 1.5f,
            Radius = 16,
            Watch = 25,
            Sound = "FunnelTunnel_Cow",
        },
        new("House2", 7020, 150) { Scale = 1.5f, Radius = 60 },
        new("Pinwheel", 7150, -52) { Scale = 1.6f, Watch = 40 },
        new("Pinwheel", 7180, -54)
        {
            Scale = 1.9f,
            Watch = 40,
            Sound = "FunnelTunnel_Pinwheels",
        },
        new("Pinwheel", 7210, -52) { Scale = 1.6f, Watch = 40 },
        new("Pinwheel", 7165, 52) { Scale = 1.6f, Watch = 40 },
        new("Pinwheel", 7195, 54) { Scale = 1.9f, Watch = 40 },
    ];
}
