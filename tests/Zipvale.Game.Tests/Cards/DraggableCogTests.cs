/*
 * Checks how draggable cogs answer touches, above all when a handler destroys the cog in the
 * middle of its own event. The first test sends fingers through the engine, a frame at a time,
 * with Touch; the second calls the cog's touch methods itself, so that it can choose the phase in
 * which the touch ends. CameraManager.Init has to come first, because Touch finds the cog on
 * screen through its GUI camera.
 */
using System.Numerics;
using Zipvale.Content.Cards;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Cards;

public sealed class DraggableCogTests : GameTest
{
    [Theory]
    [InlineData("pressed")]
    [InlineData("tapped")]
    [InlineData("moved")]
    [InlineData("released")]
    public void AHandlerCanDestroyTheCog(string when)
    {
        new SceneObject("Touches", typeof(TouchManager));
        CameraManager.Init();
        var (cog, other, taps) = (AddCog(-200), AddCog(200), 0);
        cog.OnCogPressed += cog => DestroyIf("pressed", cog);
        cog.OnCogTapped += cog => DestroyIf("tapped", cog);
        cog.OnCogMoveBegan += cog => DestroyIf("moved", cog);
        cog.OnCogReleased += cog => DestroyIf("released", cog);
        other.OnCogTapped += _ => taps++;
        Frame();

        // A finger that stays still makes a tap, so the "tapped" case drags by 0; the "moved" case
        // needs the 150 to raise its event.
        Touch(cog, when == "tapped" ? 0 : 150);
        Assert.True(cog.IsDestroyed);
        // A tap on the second cog must still arrive, which shows that touch handling goes on after
        // the first cog is gone.
        Touch(other, 0);
        Assert.Equal(1, taps);
        Assert.DoesNotContain(Logged, static line => line.StartsWith("Exception", StringComparison.Ordinal));

        void DestroyIf(string now, DraggableCog touched)
        {
            if (now == when)
            {
                EngineObject.DestroyNow(touched.SceneObject);
            }
        }
    }

    [Theory]
    [InlineData(TouchPhase.Ended, 1)]
    [InlineData(TouchPhase.Canceled, 0)]
    public void ATapCountsUnlessTheSystemTakesTheFinger(TouchPhase end, int expected)
    {
        CameraManager.Init();
        var (cog, taps) = (AddCog(0), 0);
        cog.OnCogTapped += _ => taps++;
        var touch = new TouchEvent(0, new Vector2(300), Vector2.Zero, 0, 1, TouchPhase.Began);

        cog.OnTouchBegan(touch);
        cog.OnTouchEnded(touch with { Phase = end });

        Assert.Equal(expected, taps);
    }

    private static DraggableCog AddCog(float x)
    {
        var cog = SceneObject.Copy(Resources.Require<DraggableCog>(DraggableCogTemplate.Path));
        cog.Transform.Position = new Vector3(x, 0, 0);
        cog.Init();
        return cog;
    }

    private static void Touch(DraggableCog cog, float drag)
    {
        var at = CameraManager.Instance.GUICamera!.WorldToScreen(cog.Transform.Position);
        FingerDown(at.X, at.Y);
        Frame();
        FingerMove(at.X + drag, at.Y);
        Frame();
        FingerUp(at.X + drag, at.Y);
        Frame();
    }
}
