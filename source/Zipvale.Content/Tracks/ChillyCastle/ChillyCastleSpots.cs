namespace Zipvale.Content.Tracks.ChillyCastle;

/// <summary>Who a child meets on the way round, in the order of the lap.</summary>
internal static class ChillyCastleSpots
{
    /// <summary>Height of the frozen lake relative to the track's bed.</summary>
    private const float Ice = ChillyCastleTrack.LakeLevel - 20;

    public static readonly Spot[] All =
    [
        // On the lake.
        new("Penguin", 170, -62)
        {
            Scale = 1.5f,
            Up = Ice,
            Watch = 35,
        },
        new("Penguin", 196, -60)
        {
            Scale = 1.1f,
            Up = Ice,
            Watch = 35,
        },
        new("Penguin", 205, 60)
        {
            Scale = 1.4f,
            Up = Ice,
            Watch = 35,
        },
        new("Penguin", 315, 60)
        {
            Scale = 1.1f,
            Up = Ice,
            Watch = 35,
        },
        new("Penguin", 340, 62)
        {
            Scale = 1.5f,
            Up = Ice,
            Watch = 35,
        },
        new("Penguin", 325, -60)
        {
            Scale = 1.4f,
            Up = Ice,
            Watch = 35,
        },
        // In the great hall, where the camera follows the trains from behind.
        new("Portcullis", Castle.Gate, 0, 90)
        {
            Radius = 50,
            Up = 0,
            Notice = 560,
        },
        Armour(1200, -43) with
        {
            Sound = "ChillyCastle_Armour",
        },
        Armour(1200, 43),
        Armour(1270, -43),
        Armour(1270, 43),
        Armour(1340, -43),
        Armour(1340, 43),
        Armour(1420, 43),
        // Along the penguins' run.
        new("Snowman", 4900, 120)
        {
            Scale = 0.3f,
            Radius = 20,
            Watch = 35,
        },
        new("Snowman", 5330, -115)
        {
            Scale = 0.25f,
            Radius = 20,
            Watch = 35,
        },
    ];

    public static Spot Armour(float place, float side) =>
        new("Armour", place, side)
        {
            Up = -2,
            Watch = -35,
            Notice = 200,
        };
}
