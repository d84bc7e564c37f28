using Zipvale.Engine;
using Zipvale.Framework.Tests.Touch;

namespace Zipvale.Framework.Tests.UI;

public class UIToggleButtonTests : TouchTest, IObserver
{
    void IObserver.OnNotify(ISubject subject, object? args)
    {
        if (args is ButtonComponentState.ButtonDown)
        {
            ((UIToggleButton)subject).CancelButton();
        }
    }

    [Fact]
    public void APressThatAnObserverCancelsDoesNotTurnTheButtonRound()
    {
        var button = Box("toggle", 100).AddComponent<UIToggleButton>();
        button.RegisterObserver(this);
        Frame();
        Down(100);
        Up(100);
        Assert.Equal((true, false), (button.ButtonOn, button.IsTouchLocked));
    }

    [Fact]
    public void EachTapTurnsTheButtonRoundAndAReleaseElsewhereDoesNot()
    {
        var button = Box("toggle", 100).AddComponent<UIToggleButton>();
        Frame();
        Down(100);
        Assert.True(button.IsTouchLocked);
        Up(100);
        Assert.Equal((false, false), (button.ButtonOn, button.IsTouchLocked));
        Down(100);
        Move(500);
        Up(500);
        Assert.Equal((false, false), (button.ButtonOn, button.IsTouchLocked));
        Down(100);
        Up(100);
        Assert.True(button.ButtonOn);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void CodeCanPressAButtonThatHasNotBeenShownYet(bool isActive)
    {
        var holder = Box("toggle", 100);
        holder.SetActive(isActive);
        var button = holder.AddComponent<UIToggleButton>();
        button.OnButtonDown();
        button.OnButtonFire();
        Assert.False(button.ButtonOn);
        holder.SetActive(true);
        Frame();
        Down(100);
        Up(100);
        Assert.True(button.ButtonOn);
    }

    [Fact]
    public void ADirectionalButtonShowsTheHalfUnderTheFinger()
    {
        CameraManager.Init();
        CameraManager.Instance.RegisterCamera("GUICamera", Camera, applyAspect: false);
        var (left, right) = (MakeHalf("left"), MakeHalf("right"));
        var both = Box("both", 300)
            .AddComponent<UIDirectionalButton>(both => (both.ButtonLeft, both.ButtonRight) = (left, right));
        Frame();
        Down(320);
        Assert.Equal(("left cancel, right down", UIButtonDirection.Right), (TakeRecorded(), both.CurrentDirection));
        Move(280);
        Assert.Equal(("left down, right cancel", UIButtonDirection.Left), (TakeRecorded(), both.CurrentDirection));
        Up(280);
        Assert.Equal(("left cancel", UIButtonDirection.None), (TakeRecorded(), both.CurrentDirection));

        UIButton MakeHalf(string name)
        {
            var button = new SceneObject(name).AddComponent<UIButton>();
            button.ButtonDownResponse += () => Recorded.Add(name + " down");
            button.ButtonCancelResponse += () => Recorded.Add(name + " cancel");
            return button;
        }
    }
}
