using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework.Tests.Touch;

namespace Zipvale.Framework.Tests.UI;

public class UISliderTests : TouchTest
{
    private UISlider MakeSlider(Action<UISlider>? author = null)
    {
        var holder = new SceneObject("Slider");
        holder.Transform.Position = new Vector3(400, 100, 0);
        holder.AddComponent<BoxCollider>(static box => box.Size = new Vector3(400, 60, 0));
        return holder.AddComponent<UISlider>(slider =>
        {
            (slider.Camera, slider.MaxValue) = (Camera, 10);
            (slider.MinBound, slider.MaxBound, slider.Slider) = (Point(-100), Point(100), Point(0));
            author?.Invoke(slider);
        });

        Transform Point(float x)
        {
            var point = new SceneObject("Point", holder.Transform).Transform;
            point.LocalPosition = new Vector3(x, 0, -1);
            return point;
        }
    }

    [Theory]
    [InlineData(450, 7.5f, 450)]
    [InlineData(220, 0, 300)]
    [InlineData(590, 10, 500)]
    public void TheHandleGoesBeneathTheFingerWithinItsBounds(float finger, float value, float handle)
    {
        var slider = MakeSlider();
        Assert.Equal(5, slider.CurrentValue);
        Down(400);
        Move(finger);
        Assert.Equal((value, handle), (slider.CurrentValue, slider.Slider.Position.X));
    }

    [Fact]
    public void TheNudgeButtonsOutliveTheSlider()
    {
        var (less, more) = (Button(100), Button(700));
        var slider = MakeSlider(slider => (slider.MinButton, slider.MaxButton) = (less, more));
        Frame();
        more.OnButtonDown();
        Assert.True(slider.Ratio > 0.5f);
        more.OnButtonFire();
        EngineObject.DestroyNow(slider.SceneObject);
        less.OnButtonDown();
        more.OnButtonDown();

        static UIButton Button(float x) => Box("Nudge", x).AddComponent<UIButton>();
    }

    [Fact]
    public void AValueMovesTheHandle()
    {
        var slider = MakeSlider();
        slider.CurrentValue = 2;
        Assert.Equal((0.2f, 340), (slider.Ratio, MathF.Round(slider.Slider.Position.X)));
        var copy = SceneObject.Copy(slider);
        Assert.Equal((0.2f, 340), (copy.Ratio, MathF.Round(copy.Slider.Position.X)));
    }

    [Fact]
    public void AValueThatIsSetBeforeTheSliderIsShownStays()
    {
        var slider = MakeSlider(static slider => slider.SceneObject.SetActive(false));
        slider.CurrentValue = 8;
        slider.SceneObject.SetActive(true);
        Assert.Equal((8, 460), (slider.CurrentValue, MathF.Round(slider.Slider.Position.X)));
    }
}
