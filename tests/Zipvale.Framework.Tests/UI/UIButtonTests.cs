using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework.Tests.Touch;

namespace Zipvale.Framework.Tests.UI;

public class UIButtonTests : TouchTest, IObserver
{
    private UIButton MakeButton(string name = "button", float x = 100, Action<UIButton>? author = null)
    {
        var button = Box(name, x).AddComponent(author);
        button.ButtonDownResponse += () => Recorded.Add("down");
        button.ButtonUpResponse += () => Recorded.Add("up");
        button.ButtonFiredResponse += () => Recorded.Add("fired");
        button.ButtonCancelResponse += () => Recorded.Add("cancel");
        button.RegisterObserver(this);
        Frame();
        return button;
    }

    void IObserver.OnNotify(ISubject subject, object? args) => Recorded.Add($"{args}");

    [Fact]
    public void ResponsesComeBeforeObserversAndTheButtonIsIdleAgain()
    {
        var button = MakeButton();
        var state = ButtonComponentState.ButtonIdle;
        button.ButtonFiredResponse += () => state = button.ButtonComponentState;
        Down(100);
        Up(100);
        Assert.Equal("down, ButtonDown, fired, ButtonFire", TakeRecorded());
        Assert.Equal(
            (ButtonComponentState.ButtonFire, ButtonComponentState.ButtonIdle),
            (state, button.ButtonComponentState)
        );
    }

    [Fact]
    public void ADisabledButtonLeavesTheTouchToWhatLiesBehind()
    {
        MakeButton(author: static button => button.IsEnabled = false);
        Handler(Box("behind", 100, z: 10), TouchPriority.Lowest, swallows: true);
        Down(100);
        Assert.Equal("behind began 0", TakeRecorded());
    }

    [Fact]
    public void AButtonThatIsDisabledUnderTheFingerDoesNotFire()
    {
        var button = MakeButton();
        Down(100);
        button.SetEnabled(false);
        Up(100);
        Assert.Equal("down, ButtonDown, cancel, ButtonCancel", TakeRecorded());
    }

    [Fact]
    public void ObserversAreNotifiedOfTheFireAfterAResponseThatCancelsAllTouches()
    {
        MakeButton().ButtonFiredResponse += TouchManager.Instance.CancelAllTouches;
        Down(100);
        Up(100);
        Assert.EndsWith("ButtonFire", TakeRecorded());
    }

    [Fact]
    public void AButtonHiddenUnderTheFingerIsReleasedAndWorksAfterwards()
    {
        var button = MakeButton();
        Down(100);
        button.SceneObject.SetActive(false);
        Assert.Equal("down, ButtonDown, cancel, ButtonCancel", TakeRecorded());
        button.SceneObject.SetActive(true);
        Up(100);
        Assert.Empty(Recorded);
        Down(100);
        Up(100);
        Assert.Equal("down, ButtonDown, fired, ButtonFire", TakeRecorded());
    }

    [Fact]
    public void APressThatHidesTheButtonDoesNotFireIt()
    {
        var button = MakeButton();
        button.ButtonDownResponse += () => button.SceneObject.SetActive(false);
        Down(100);
        Up(100);
        Assert.DoesNotContain("fired", Recorded);
        button.SceneObject.SetActive(true);
        TakeRecorded();
        Down(100);
        Assert.StartsWith("down", TakeRecorded());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APressThatIsCancelledAtOnceDoesNotFire(bool byObserver)
    {
        var icon = new SceneObject("icon").Transform;
        var button = MakeButton(author: button =>
            (button.IconObject, button.IconObjectDownOffset) = (icon, Vector3.One)
        );
        var behind = Handler(Box("behind", 100, z: 10), TouchPriority.Lowest, swallows: true);
        if (byObserver)
        {
            button.RegisterObserver(new Canceller());
        }
        else
        {
            button.ButtonDownResponse += button.CancelButton;
        }

        Down(100);
        Assert.Equal(Vector3.Zero, icon.LocalPosition);
        Move(110);
        Up(110);
        Assert.Contains("cancel", Recorded);
        Assert.DoesNotContain("fired", Recorded);
        Assert.DoesNotContain(Recorded, static line => line.StartsWith("behind"));
    }

    [Fact]
    public void ARestingPalmDoesNotBlockTheFingerThatTaps()
    {
        MakeButton();
        Down(700, finger: 1);
        Down(100, finger: 2);
        Up(100, finger: 2);
        Assert.Contains("fired", Recorded);
    }

    [Fact]
    public void ACopyIsAButtonOfItsOwn()
    {
        var button = MakeButton();
        button.AddComponent<UIButtonScaleEffect>(static effect => effect._downScale = new Vector3(2));
        var copy = SceneObject.Copy(button);
        copy.Transform.Position = new Vector3(400, 100, 0);
        copy.ButtonFiredResponse += () => Recorded.Add("copy fired");
        Frame();
        Down(400);
        Assert.Equal((new Vector3(2), Vector3.One), (copy.Transform.LocalScale, button.Transform.LocalScale));
        Up(400);
        Assert.Equal("copy fired", TakeRecorded());
    }

    [Fact]
    public void CancellingAButtonThatWasNeverShownMovesNothing()
    {
        var icon = new SceneObject("icon").Transform;
        icon.LocalPosition = new Vector3(5, 0, 0);
        var button = Box("button", 100).AddComponent<UIButton>(button => button.IconObject = icon);
        button.AddComponent<UIButtonScaleAndOffsetEffect>(static effect =>
            effect._setupTiming = SetupTiming.OnFirstFrame
        );
        button.CancelButton();
        Assert.Equal((5, 100), (icon.LocalPosition.X, button.Transform.LocalPosition.X));
    }

    [Fact]
    public void AFingerThatMovesOnTheButtonDoesNotCutItsSoundOff()
    {
        var click = new AudioClip("Click", new float[8000], 1, 8000);
        MakeButton(author: button => button.ButtonDownSFX = click);
        Down(100);
        Mixer.Render(new float[Mixer.Frequency]);
        Move(110);
        Assert.Equal(4000, AudioManager.Instance.UISFXSource.TimeSamples, 10f);
        Up(110);
        Down(100);
        Assert.Equal(0, AudioManager.Instance.UISFXSource.TimeSamples);
    }

    [Fact]
    public void AnEffectHoldsAsLongAsThePress()
    {
        var button = MakeButton();
        button.Transform.LocalScale = new Vector3(2, 2, 1);
        var effect = button.AddComponent<UIButtonScaleAndOffsetEffect>(static effect =>
            (effect._useScaleByFactor, effect._scaleByFactor, effect._offset) = (true, 0.9f, new Vector3(0, -6, 0))
        );
        var place = effect.Transform.LocalPosition;
        Down(100);
        Assert.Equal((new Vector3(1.8f, 1.8f, 0.9f), place - new Vector3(0, 6, 0)), Look());
        Move(500);
        Assert.Equal((new Vector3(2, 2, 1), place), Look());
        Move(100);
        Up(100);
        Assert.Equal((new Vector3(2, 2, 1), place), Look());

        (Vector3, Vector3) Look() => (effect.Transform.LocalScale, effect.Transform.LocalPosition);
    }

    [Fact]
    public void ACopyOfAPressedButtonIsNotPressed()
    {
        var button = MakeButton(author: static button =>
            (button.IconObject, button.IconObjectDownOffset) = (
                new SceneObject("icon", button.Transform).Transform,
                new Vector3(0, -4, 0)
            )
        );
        button.AddComponent<UIButtonScaleAndOffsetEffect>(static effect =>
            (effect._useScaleByFactor, effect._scaleByFactor, effect._offset) = (true, 0.5f, new Vector3(0, -6, 0))
        );
        Frame();
        var (scale, place) = (button.Transform.LocalScale, button.Transform.LocalPosition);
        Down(100);
        var copy = SceneObject.Copy(button);
        Frame();
        Up(100);
        Assert.Equal((scale, place), (copy.Transform.LocalScale, copy.Transform.LocalPosition));
        Assert.Equal(Vector3.Zero, copy.IconObject!.LocalPosition);
        copy.OnButtonDown();
        Assert.Equal((scale / 2, -4), (copy.Transform.LocalScale, copy.IconObject!.LocalPosition.Y));
    }

    private sealed class Canceller : IObserver
    {
        public void OnNotify(ISubject subject, object? args)
        {
            if (args is ButtonComponentState.ButtonDown)
            {
                ((UIButton)subject).CancelButton();
            }
        }
    }
}
