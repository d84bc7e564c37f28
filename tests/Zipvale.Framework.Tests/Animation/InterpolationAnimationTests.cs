using System.Numerics;
using Zipvale.Engine;
using static Zipvale.Framework.InterpolationAnimation;

namespace Zipvale.Framework.Tests.Animation;

public sealed class InterpolationAnimationTests : WorldTest
{
    private readonly List<SceneObject> _completed = [];

    [Theory]
    [InlineData(InterpolationEaseInOutType.Linear, 0.5f)]
    [InlineData(InterpolationEaseInOutType.Quad, 0.5f)]
    [InlineData(InterpolationEaseInOutType.Expo, 0.25f)]
    [InlineData(InterpolationEaseInOutType.Cubique, 0.125f)]
    [InlineData(InterpolationEaseInOutType.QuadEaseOut, 0.75f)]
    public void EveryCurveRunsFromZeroToOne(InterpolationEaseInOutType type, float half)
    {
        Assert.Equal(0, GetInterpolationRatio(0, 1, -1, type));
        Assert.Equal(half, GetInterpolationRatio(0, 1, 0.5f, type), 5);
        Assert.Equal(1, GetInterpolationRatio(0, 1, 2, type));
    }

    [Theory]
    [InlineData(350, 10, -10)]
    [InlineData(10, 350, 370)]
    [InlineData(90, 180, 90)]
    [InlineData(100, -90, -260)]
    public void AnAngleComesNextToTheOther(float angle, float other, float expected) =>
        Assert.Equal(expected, GetUniversalAngle(angle, other));

    [Fact]
    public void AnObjectMovesTurnsTheShortWayAndGrows()
    {
        var train = new SceneObject("Train");
        train.Transform.LocalEulerAngles = new Vector3(0, 0, 350);
        Start(train, new Vector3(10, 0, 0), new Vector3(0, 0, 10), 0.4f);
        Frames(2);
        Assert.Equal(5, train.Transform.LocalPosition.X, 3);
        Assert.Equal(0, MathF.IEEERemainder(train.Transform.LocalEulerAngles.Z, 360), 2);
        Frames(3);
        Assert.Equal(new Vector3(10, 0, 0), train.Transform.LocalPosition);
        Assert.Equal(new Vector3(2), train.Transform.LocalScale);
        Assert.Equal([train], _completed);
        Assert.Equal(0, train.Transform.ChildCount);
    }

    [Fact]
    public void ATweenWithoutTimeEndsInTheNextFrame()
    {
        var train = new SceneObject("Train");
        Start(train, Vector3.One, Vector3.Zero, 0);
        Frames(2);
        Assert.Equal(Vector3.One, train.Transform.LocalPosition);
        Assert.Single(_completed);
    }

    [Theory]
    [InlineData(true, 2.5f)]
    [InlineData(false, 7.5f)]
    public void TheGlobalPauseHoldsWhatMayBeHeld(bool canPause, float expected)
    {
        var train = new SceneObject("Train");
        Start(train, new Vector3(10, 0, 0), Vector3.Zero, 0.4f, canPause);
        Frame();
        PauseManager.Instance.Pause();
        Frames(2);
        Assert.Equal(expected, train.Transform.LocalPosition.X, 3);
        PauseManager.Instance.Resume();
        Frames(4);
        Assert.Single(_completed);
    }

    [Fact]
    public void AStoppedTweenLeavesTheObjectOnItsWay()
    {
        var train = new SceneObject("Train");
        var tween = Start(train, new Vector3(10, 0, 0), Vector3.Zero, 0.4f);
        Frame();
        tween.StopAnimation(false);
        tween.StopAnimation(true);
        Frames(3);
        Assert.Equal(2.5f, train.Transform.LocalPosition.X, 3);
        Assert.Empty(_completed);
    }

    private InterpolationAnimation Start(
        SceneObject train,
        Vector3 position,
        Vector3 angle,
        float seconds,
        bool canPause = true
    )
    {
        var tween = InterpolateObject(
            train,
            position,
            angle,
            new Vector3(2),
            seconds,
            InterpolationEaseInOutType.Linear,
            _completed.Add,
            canPause,
            false
        );
        tween.StartAnimation();
        return tween;
    }
}
