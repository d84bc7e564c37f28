using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Touch;

public class TouchComponentTests : TouchTest
{
    private sealed class Widget : Component, IButton, ITouchable
    {
        public List<string> Recorded = [];

        public bool OnButtonDown() => Record("down");

        public void OnButtonUp() => Record("up");

        public void OnButtonFire() => Record("fire");

        public void OnButtonCancel() => Record("cancel");

        public bool OnTouchBegan(TouchEvent evt) => Record("began");

        public void OnTouchMoved(TouchEvent evt) => Record("moved");

        public void OnTouchEnded(TouchEvent evt) => Record("ended " + evt.FingerId);

        private bool Record(string what)
        {
            Recorded.Add(what);
            return true;
        }
    }

    private Widget MakeWidget(string name = "widget", float x = 100) =>
        Box(name, x).AddComponent<Widget>(widget => widget.Recorded = Recorded);

    private ButtonComponent MakeButton()
    {
        var button = new ButtonComponent(MakeWidget());
        button.RegisterTouchComponent();
        return button;
    }

    [Theory]
    [InlineData("down 100, up 100", "down, fire")]
    [InlineData("down 100, move 200, up 200", "down, up, cancel")]
    [InlineData("down 100, move 200, move 110, up 110", "down, up, down, fire")]
    public void APressCountsWhenItEndsOnTheButton(string touches, string expected)
    {
        MakeButton();
        Play(touches);
        Assert.Equal(expected, TakeRecorded());
    }

    [Fact]
    public void AFingerThatMovesTooFarGivesUpThePress()
    {
        MakeButton().CancelThreshold = 20;
        Play("down 100, move 130, move 100, up 100");
        Assert.Equal("down, cancel, up", TakeRecorded());
    }

    [Fact]
    public void TheLastOfTwoFingersFires()
    {
        MakeButton().GetTouchHandler().HandleMultipleTouch = true;
        Down(100, finger: 0);
        Down(110, finger: 1);
        Up(100, finger: 0);
        Assert.Equal("down, down", TakeRecorded());
        Up(110, finger: 1);
        Assert.Equal("fire", TakeRecorded());
    }

    [Fact]
    public void EachFingerOnATouchableEndsOnce()
    {
        var touchable = new TouchableComponent(MakeWidget(), swallowsTouches: true);
        touchable.GetTouchHandler().HandleMultipleTouch = true;
        touchable.RegisterTouchComponent();
        Down(100, finger: 0);
        Down(110, finger: 1);
        Up(100, finger: 0);
        TouchManager.Instance.CancelAllTouches();
        Up(110, finger: 1);
        Assert.Equal("began, began, ended 0, ended 1", TakeRecorded());
    }

    [Theory]
    [InlineData(DragAxis.XAxis, 130, 100)]
    [InlineData(DragAxis.YAxis, 100, 140)]
    [InlineData(DragAxis.XyAxis, 130, 140)]
    public void AThingFollowsTheFingerAlongItsAxes(DragAxis axis, float x, float y)
    {
        var widget = MakeWidget();
        new DraggableComponent(widget, Camera) { Axis = axis }.RegisterTouchComponent();
        Down(110, 90);
        Move(140, 130);
        Assert.True(Vector3.Distance(new Vector3(x, y, 0), widget.Transform.Position) < 0.01f);
    }

    [Theory]
    [InlineData(TouchPriority.Interface6, 50, "")]
    [InlineData(TouchPriority.Lowest, 50, "down")]
    public void ABlockerShieldsWhatComesAfterIt(TouchPriority priority, float z, string expected)
    {
        MakeButton();
        Box("blocker", 100, z: z).AddComponent<TouchBlocker>(blocker => blocker.Priority = priority);
        Frame();
        Down(100);
        Assert.Equal(expected, TakeRecorded());
    }

    [Fact]
    public void WhoIsNotTouchableIsRefused()
    {
        var exception = Assert.Throws<ArgumentException>(() => new TouchableComponent(Camera, swallowsTouches: true));
        Assert.Contains("must implement ITouchable", exception.Message);
    }

    private static void Play(string touches)
    {
        foreach (var step in touches.Split(", "))
        {
            var (what, x) = (step.Split(' ')[0], float.Parse(step.Split(' ')[1]));
            (
                what == "down" ? Down
                : what == "move" ? Move
                : (Action<float, float, int>)Up
            )(x, 100, 0);
        }
    }
}
