/*
 * Builds the race HUD in a bare scene and drives its dials, meters and boost controls directly, so
 * that their readings can be checked without a running race. The constructor chooses single-player
 * mode and creates the GameUIService; SetUp then initialises it and returns the first player's
 * part. A test that depends on a setting, such as the lap count or the switched sides, writes it
 * before it calls SetUp. Where time matters, the tests step it with Frames, whose counts work out
 * at ten to a second.
 */
using Zipvale.Content.Races;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Races;

/// <summary>The dials and meters of the real HUD, without a race behind them.</summary>
public sealed class HudWidgetTests : GameTest
{
    private readonly GameUIService _ui;

    public HudWidgetTests()
    {
        Services.GameStatusService.GameMode = GameEnums.eGameModes.SINGLE_PLAYER;
        var scene = new SceneObject("Race");
        _ui = scene.AddComponent<GameUIService>(ui => RaceHudContent.Build(scene, ui));
    }

    [Theory]
    [InlineData(0, 0, -1)]
    [InlineData(0, 0.01f, 0)]
    [InlineData(0, 0.2f, 1)]
    [InlineData(0, 2, 2)]
    [InlineData(4, 0.8f, 6)]
    [InlineData(5, 1, 7)]
    public void TheRevMeterLocksInTheZoneUnderItsNeedle(int stat, float ratio, int zone)
    {
        // With stat 0 the cap is 3/8, so a ratio of 2 stops in zone 2, the last open one. Below
        // the cap the zone is the eighth under the needle: 0.2 * 8 = 1.6 gives zone 1, and 0.8 * 8
        // = 6.4 gives zone 6. A needle at rest locks nothing and yields -1.
        var meter = SetUp().Tachometer;

        var cap = meter.InitializeMeter(stat);
        meter.UpdateNeedleRatio(ratio);

        Assert.Equal((stat + 3) / 8f, cap, 0.001f);
        Assert.Equal(zone, meter.OnMeterLock());
        // Single also fails when two zones glow, and Math.Max maps -1 to zone 0, which is lit even
        // without a lock.
        Assert.Same(
            meter._meterZones[Math.Max(zone, 0)],
            meter._meterZones.Single(static z => z.Highlight!.IsActiveSelf)
        );
    }

    [Theory]
    [InlineData(false, 0, "LV1", 30.8f)]
    [InlineData(true, 2, "LV3", 92.4f)]
    [InlineData(true, 4, "LV5", 154)]
    public void FullSpeedPointsAtTheEndOfTheLastOpenZone(bool isSwitched, int stat, string badge, float degrees)
    {
        ZVLUserPreferences.SwitchPlayerSideEnabled = isSwitched;
        var go = SetUp().PlayerControls.GoButton!;

        go.Init(stat);
        go.UpdateVelocity(3);

        Assert.Equal(badge, go._buttonIconSprite.CurrentSprite);
        // An open zone takes 30.8 degrees, so stat 2 ends at 3 * 30.8 = 92.4. Adding 360 before
        // the remainder makes -92.4 and 267.6 compare equal.
        Assert.Equal(360 - degrees, (go._dial!._needleAnchor.LocalEulerAngles.Z + 360) % 360, 0.1f);
        Assert.Equal(4 - stat, go._goMeterZones[^1].NotchesToHide.Count(static notch => notch.IsActiveSelf));
    }

    [Theory]
    [InlineData(20, 16)]
    [InlineData(9, 6)]
    [InlineData(5, 5)]
    public void HelpShortensTheWaitForTheBoostButNotBelowSixSeconds(float cooldown, float wait)
    {
        var controls = SetUp().PlayerControls;
        controls.BoostSequenceManager.Init(0, isHuman: true);
        Assert.False(controls.TryReduceBoostCooldown(4));

        controls.StartBoostTimer(cooldown);
        // Help of 4 turns 20 into 16, but 9 into 6 rather than 5, and a wait of 5 stays as it is,
        // though the call still returns true. Before the timer starts and once the boost is ready,
        // it returns false.
        Assert.True(controls.TryReduceBoostCooldown(4));
        Frames((int)(wait * 10) - 1);
        Assert.False(controls.IsBoostReady);
        Frames(2);

        Assert.True(controls.IsBoostReady);
        Assert.False(controls.TryReduceBoostCooldown(4));
    }

    [Fact]
    public void TheBandDrainsOnceTheGatesHaveClosed()
    {
        var button = SetUp().PlayerControls.BoostSequenceManager;
        button.Init(1, isHuman: true);
        // The material is fetched once and read again after the drain, so the button has to keep
        // writing to this same instance.
        var band = button._screenLightRenderer.SharedMaterial!;
        button.ShowButton();
        Frames(5);
        Assert.Equal((-75, 0), (button._rightGate.LocalPosition.X, band.GetFloat("_Alpha")));

        button.BeginBoostDrain(2.5f);
        Frames(15);

        Assert.Equal((0, 1), (button._rightGate.LocalPosition.X, band.GetFloat("_Alpha")));
        Assert.Equal(0.5f, band.GetFloat("_PositionTop"), 0.06f);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    public void TheBoostMeterHasACellForEachLevelAndDrainsThemAll(int stat)
    {
        var meter = SetUp().BoostMeter!;
        meter.SetupMeter(stat, GameEnums.eTrainIDs.VOREN);
        var color = meter._colorSprites[0].MeshRenderer!.SharedMaterial!;

        meter.StartMeter(2);
        Assert.Equal(stat + 1, meter._colorSprites.Count(static cell => cell.SceneObject.IsActive));
        Assert.Equal(meter._meterZones[stat]._zoneLimit.Position.Y, color.GetFloat("_PositionTopVertical"), 0.01f);
        // These 22 frames outlast the 2 seconds of the meter, so its top edge has come down to the
        // bottom one.
        Frames(22);

        Assert.Equal(color.GetFloat("_PositionBottomVertical"), color.GetFloat("_PositionTopVertical"), 0.01f);
        Assert.True(meter._boostIcon.MeshRenderer!.Bounds.Max.Y < 384);
    }

    [Fact]
    public void ATrainWithoutABoostHasNoIcon()
    {
        var icon = SetUp().PlayerControls._boostIconSprite!;

        // SetUp runs again on both passes while the icon fetched above stays in use, so a repeated
        // setup must keep the same sprite.
        foreach (var boost in (GameEnums.eBoostTypes[])[default, GameEnums.eBoostTypes.FLASH_FIRE])
        {
            SetUp().PlayerControls.SetBoostIcon(boost);

            Assert.Equal(boost != default, icon.SceneObject.IsActive);
        }

        Assert.Equal("FlashFireIcon", icon.CurrentSprite);
    }

    [Fact]
    public void TheRaceMeterMarksTheLapsAndKeepsTheFacesOnTheBar()
    {
        Services.GameStatusService.LapCount = 3;
        SetUp();
        var meter = _ui.RaceMeter;
        var end = meter._meterEndAnchor.LocalPosition.Y;

        // A progress of 1.5 is held at the end of the bar, and NaN falls back to the start.
        meter.UpdateTrainPosition(RaceLane.eTrackSide.LEFT, 1.5f);
        meter.UpdateTrainPosition(RaceLane.eTrackSide.RIGHT, float.NaN);

        Assert.Equal(
            (end, -end),
            (meter._leftFaceSprite.Transform.LocalPosition.Y, meter._rightFaceSprite.Transform.LocalPosition.Y)
        );
        // Three laps have two borders between them, hence two notches, placed evenly about the
        // middle.
        Assert.Equal(
            [-59, 59],
            meter
                .SceneObject.GetComponentsInChildren<TavroSprite>()
                .Where(static sprite => sprite.CurrentSprite == "LapNotch")
                .Select(static notch => MathF.Round(notch.Transform.LocalPosition.Y))
        );
    }

    private PlayerRaceUI SetUp()
    {
        _ui.Init();
        _ui.SetupRaceUI();
        return _ui.PlayerOneRaceUI;
    }
}
