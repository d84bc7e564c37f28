/*
 * Cuts the dials of the go button and the rev meter down to one or two zones, runs their upgrade
 * animations for 50 frames and checks that both end at the last zone left.
 */
using Zipvale.Content.Payoff;
using Zipvale.Engine;

namespace Zipvale.Game.Tests;

public sealed class UpgradePanelTests : GameTest
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void ADialMayHaveFewZones(int zones)
    {
        var stage = new SceneObject("Stage").Transform;
        var (go, meter) = (GrownControls.AddGoButton(stage), GrownControls.AddRevMeter(stage));
        go._goMeterZones.RemoveRange(zones, go._goMeterZones.Count - zones);
        meter._meterZones.RemoveRange(zones, meter._meterZones.Count - zones);

        go.Init(0);
        meter.InitializeMeter(0);
        go.DoUpgradeSequence();
        meter.DoPayoffAnimation();
        Frames(50);

        Assert.Equal(0, go._goMeterZones[^1].NotchToHide.Alpha);
        // The overlay's angle is expected a full turn above the zone's maximum: a maximum of -90
        // would have to read as 270.
        Assert.Equal(360 + meter._meterZones[^1]._maxRotation, meter._tachometerOverlay.LocalEulerAngles.Z, 0.1);
    }
}
