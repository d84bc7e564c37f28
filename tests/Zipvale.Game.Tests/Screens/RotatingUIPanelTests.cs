/*
 * Tests that RotatingUIPanel takes its hidden offset as degrees and turns by that amount between
 * shown and hidden. Both tests set the offset while the component is being added and let a frame
 * pass before the first Hide or Show.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game.Tests.Screens;

public sealed class RotatingUIPanelTests : GameTest
{
    [Fact]
    public void ItTurnsTheLongWayRoundAndBackFromWhereItIs()
    {
        var panel = new SceneObject("Panel").AddComponent<RotatingUIPanel>(static panel =>
            panel._hiddenPositionDiff = new Vector3(0, 0, 400)
        );
        Frame();

        panel.Hide(1, playSFX: false, triggerCallback: false);
        Frames(5);
        // Five frames are half of the turn of 400 degrees. The shortest way would take 400 for 40
        // and stand at 20 here.
        Assert.Equal(200, panel.Transform.LocalEulerAngles.Z, 0.1);

        panel.Show(1, playSFX: false, triggerCallback: false);
        Frames(5);
        Assert.Equal(100, panel.Transform.LocalEulerAngles.Z, 0.1);
        Frames(6);
        Assert.Equal(EliteUIPanel.ePanelStatus.SHOWN, panel.CurrentStatus);
    }

    [Fact]
    public void ACopyOfATurnedPanelTurnsBack()
    {
        var panel = new SceneObject("Panel").AddComponent<RotatingUIPanel>(static panel =>
            panel._hiddenPositionDiff = new Vector3(0, 0, 90)
        );
        Frame();
        panel.Hide(0, playSFX: false, triggerCallback: false);

        var copy = SceneObject.Copy(panel);
        Frame();
        // The copy must keep 90 as its hidden angle, not as its shown one.
        Assert.Equal((90, true), (MathF.Round(copy.Transform.LocalEulerAngles.Z), copy.IsHiddenOrHiding));
        copy.Show(0, playSFX: false, triggerCallback: false);
        Assert.Equal(0, copy.Transform.LocalEulerAngles.Z, 0.1);
    }
}
