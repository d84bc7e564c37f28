namespace Zipvale.Content.Plans;

/// <summary>The courses of all tracks.</summary>
public static class TrackPlans
{
    /// <summary>Up round a giant snail, over the sheep, down a giant funnel.</summary>
    public static TrackPlan FunnelTunnel { get; } =
        new(
            new Stretch("Village street") { Straight = 560, Height = 20 },
            new Stretch("Snail foot")
            {
                IsRaised = true,
                Turn = -180,
                Radius = (275, 235),
                Height = 66,
                Lean = 8,
                EndSlope = 0.09f,
            },
            new Stretch("Snail shell")
            {
                IsRaised = true,
                Turn = -270,
                Radius = (235, 160),
                Height = 190,
                Lean = 10,
            },
            new Stretch("Hay shelf")
            {
                IsRaised = true,
                Straight = 300,
                Height = 190,
            },
            new Stretch("Sheep jump")
            {
                IsRaised = true,
                Straight = 560,
                Height = 190,
                Hop = (40, 520, 70),
            },
            new Stretch("Funnel")
            {
                IsRaised = true,
                Turn = 630,
                Radius = (290, 95),
                Height = 54,
                Lean = 20,
                EndSlope = -0.06f,
            },
            new Stretch("Mole tunnel")
            {
                Straight = 1063.4f,
                Height = 16,
                Wave = 18,
            },
            new Stretch("Pond bend")
            {
                Turn = -90,
                Radius = (190, 190),
                Height = 20,
                Lean = 12,
            },
            new Stretch("Crossing")
            {
                Straight = 686.9f,
                Height = 20,
                Wave = 22,
            },
            new Stretch("Home bend")
            {
                Turn = -90,
                Radius = (190, 190),
                Height = 20,
                Lean = 12,
            }
        );

    /// <summary>Two trains play leapfrog round a harbour full of helpful giants.</summary>
    public static TrackPlan DaringDocks { get; } =
        new(
            new Stretch("Fish quay") { Straight = 700, Height = 30 },
            new Stretch("Gull bend")
            {
                Turn = 90,
                Radius = (200, 200),
                Height = 30,
                Lean = 12,
            },
            new Stretch("Leapfrog east")
            {
                IsRaised = true,
                Straight = 800,
                Height = 30,
                Leapfrog = (100, 700, Lane.Right),
            },
            new Stretch("Whale bend")
            {
                IsRaised = true,
                Turn = 90,
                Radius = (170, 170),
                Height = 50,
                Lean = 12,
            },
            new Stretch("Gangway")
            {
                IsRaised = true,
                Turn = -90,
                Radius = (170, 170),
                Height = 74,
                Lean = 12,
            },
            new Stretch("Ship belly")
            {
                IsRaised = true,
                Straight = 620,
                Height = 74,
                Wave = 16,
            },
            new Stretch("Lighthouse")
            {
                IsRaised = true,
                Turn = 180,
                Radius = (190, 190),
                Height = 90,
                Lean = 16,
            },
            new Stretch("Tugboat jump")
            {
                IsRaised = true,
                Straight = 680,
                Height = 60,
                Hop = (90, 590, 66),
            },
            new Stretch("Buoy bend")
            {
                IsRaised = true,
                Turn = -90,
                Radius = (180, 180),
                Height = 50,
                Lean = 12,
            },
            new Stretch("Octopus bend")
            {
                IsRaised = true,
                Turn = 90,
                Radius = (200, 200),
                Height = 30,
                Lean = 12,
            },
            new Stretch("Leapfrog west")
            {
                IsRaised = true,
                Straight = 688,
                Height = 30,
                Leapfrog = (60, 660, Lane.Left),
            },
            new Stretch("Home bend")
            {
                Turn = 90,
                Radius = (200, 200),
                Height = 30,
                Lean = 12,
            }
        );

    /// <summary>Burst out of a castle window and toboggan home.</summary>
    public static TrackPlan ChillyCastle { get; } =
        new(
            new Stretch("Frozen lake") { Straight = 560, Height = 20 },
            new Stretch("Fir bend")
            {
                Turn = 90,
                Radius = (200, 200),
                Height = 50,
                Lean = 12,
            },
            new Stretch("Great hall") { Straight = 760, Height = 56 },
            new Stretch("Round tower")
            {
                IsRaised = true,
                Turn = 270,
                Radius = (185, 165),
                Height = 170,
                Lean = 14,
            },
            new Stretch("Battlements")
            {
                IsRaised = true,
                Straight = 700,
                Height = 176,
                Hop = (170, 650, 70),
            },
            new Stretch("Moon bend")
            {
                IsRaised = true,
                Turn = -90,
                Radius = (190, 190),
                Height = 176,
                Lean = 12,
            },
            new Stretch("Ice slide")
            {
                IsRaised = true,
                Straight = 779.2f,
                Height = 46,
                Climb = (0.15f, 0.85f),
            },
            new Stretch("Snowman bend")
            {
                Turn = -90,
                Radius = (210, 210),
                Height = 40,
                Lean = 12,
            },
            new Stretch("Penguin run")
            {
                Straight = 1317.7f,
                Height = 30,
                Wave = 26,
            },
            new Stretch("Igloo bend")
            {
                Turn = -180,
                Radius = (190, 190),
                Height = 20,
                Lean = 12,
            }
        );

    /// <summary>In one ear of a sleeping giant, out of the other, then down his nose.</summary>
    public static TrackPlan RoaringFalls { get; } =
        new(
            new Stretch("River bank") { Straight = 560, Height = 24 },
            new Stretch("Reed bend")
            {
                Turn = 90,
                Radius = (200, 200),
                Height = 40,
                Lean = 12,
            },
            new Stretch("Giant's head") { Straight = 860, Height = 50 },
            new Stretch("Hollow tree")
            {
                Turn = -180,
                Radius = (210, 190),
                Height = 230,
                Lean = 12,
                EndSlope = 0.06f,
                IsRaised = true,
            },
            new Stretch("Cloud meadow")
            {
                Straight = 480,
                Height = 262,
                Wave = 16,
                IsRaised = true,
            },
            new Stretch("Brink")
            {
                Turn = -90,
                Radius = (180, 180),
                Height = 270,
                Lean = 8,
                IsRaised = true,
            },
            new Stretch("The drop")
            {
                Straight = 680,
                Height = 36,
                Climb = (0.22f, 0.8f),
                IsRaised = true,
            },
            new Stretch("Spray bend")
            {
                Turn = -90,
                Radius = (190, 190),
                Height = 24,
                Lean = 12,
            },
            new Stretch("Lily run") { Straight = 300, Height = 24 },
            new Stretch("Beaver bend")
            {
                Turn = 180,
                Radius = (150, 150),
                Height = 44,
                Lean = 12,
            },
            new Stretch("Log jump")
            {
                Straight = 722,
                Height = 24,
                Hop = (120, 620, 70),
                IsRaised = true,
            },
            new Stretch("Home bend")
            {
                Turn = 90,
                Radius = (190, 190),
                Height = 24,
                Lean = 12,
            }
        );

    /// <summary>
    /// A small round trip over soft hills. Its two halves have the same course, so the lap always closes.
    /// </summary>
    public static TrackPlan Meadow { get; } =
        new(
            new Stretch("Village street") { Straight = 430, Height = 16 },
            new Stretch("Hill bend")
            {
                Turn = 215,
                Radius = (205, 185),
                Height = 44,
                Lean = 13,
            },
            new Stretch("Orchard bend")
            {
                Turn = -35,
                Radius = (420, 420),
                Height = 58,
                Lean = 7,
            },
            new Stretch("Ridge") { Straight = 430, Height = 52 },
            new Stretch("Valley bend")
            {
                Turn = 215,
                Radius = (205, 185),
                Height = 26,
                Lean = 13,
            },
            new Stretch("Brook bend")
            {
                Turn = -35,
                Radius = (420, 420),
                Height = 16,
                Lean = 7,
            }
        );
}
