using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Content.Trains;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Content.Races.HudParts;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Races;

/// <summary>The dial that lies round the go button, 296 wide: five zones, all but the first under a lock.</summary>
internal sealed class GoDial
{
    private const int ZoneCount = 5;
    private const float Sweep = 154;
    private const float Radius = 126;

    public GoDial(Transform parent)
    {
        Root = AddGroup(parent, "GoDial");
        Stack(Root, "GoDial");
        for (var zone = 1; zone <= ZoneCount; zone++)
        {
            Stack(Root, $"GoZone{zone}");
        }

        for (var zone = 0; zone < ZoneCount; zone++)
        {
            if (zone > 0)
            {
                Locks.Add(Stack(Root, "GoNotch"));
                Locks[^1].Transform.Turned(AngleAt(zone));
            }

            Zones.Add(
                new AccelerationButton.GoMeterZone
                {
                    ZoneStartAnchor = AddMark(Root, "ZoneStart", AngleAt(zone), Radius),
                    ZoneEndAnchor = AddMark(Root, "ZoneEnd", AngleAt(zone + 1), Radius),
                    NotchesToHide = Locks.ConvertAll(static notch => notch.SceneObject),
                }
            );
        }

        Center = StackGroup(Root, "Center");
        Dial = AddNeedle(Root, "GoNeedle", AngleAt(0)).Dial;
        Badge = Stack(Root, "LV1", 0, -130);
    }

    public Transform Root { get; }

    /// <summary>Where the button, or a picture of it, belongs.</summary>
    public Transform Center { get; }

    public List<AccelerationButton.GoMeterZone> Zones { get; } = [];

    /// <summary>Lock 0 lies on zone 1.</summary>
    public List<TavroSprite> Locks { get; } = [];

    public DialController Dial { get; }

    /// <summary>Shows the level as lit dots. The sprites are named "LV1" to "LV5".</summary>
    public TavroSprite Badge { get; }

    public AccelerationButton AddAccelerationButton() =>
        Root.AddComponent<AccelerationButton>(button =>
            (button._goMeterZones, button._dial, button._buttonIconSprite) = (Zones, Dial, Badge)
        );

    private static float AngleAt(int zone) => Sweep * ((float)zone / ZoneCount - 0.5f);
}
