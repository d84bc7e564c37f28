using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Legal;

public sealed class LegalLayoutTests : CanvasTest
{
    [Fact]
    public void HeightsFollowTheContainerWhenTheRectangleChanges()
    {
        var container = Box(height: 200);
        var share = Box(height: 50).AddComponent<RelativeHeightScaler>(scaler => scaler._containerRect = container);
        var whole = Box(parent: container).AddComponent<UIScaleToParent>();
        share.CacheCurrentValues();
        container.SizeDelta = new Vector2(100, 400);
        share.RectTransform.SizeDelta = whole.RectTransform.SizeDelta = new Vector2(70, 1);

        Assert.Equal(new Vector2(70, 100), share.RectTransform.Size);
        Assert.Equal(new Vector2(70, 400), whole.RectTransform.Size);
    }

    [Fact]
    public void AnUnderlineIsALittleLongerThanItsWordsButStaysWithinTheLabel()
    {
        var label = Box().AddComponent<TUIText>(static text => text.Text = "Terms of use");
        var line = Box(height: 2, parent: label).AddComponent<TUIImage>();
        var resizer = label.AddComponent<UnderlineResizer>(resizer =>
            (resizer._text, resizer._underlineRenderer) = (label, line)
        );

        label.RectTransform.SizeDelta = new Vector2(900, 40);
        Assert.Equal(1.15f * resizer.CalculateWidth(), line.RectTransform.Size.X, 0.01f);
        label.RectTransform.SizeDelta = new Vector2(20, 40);
        Assert.Equal(new Vector2(20, 2), line.RectTransform.Size);
    }
}
