using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The knob beside the card grid. It moves the grid, and the grid moves it.</summary>
public sealed class CardCollectionUISlider : UISlider
{
    /// <summary>Whether the grid moves the knob; the knob's value is then not fed back to the grid.</summary>
    public bool IsDriven { get; set; } = true;

    public override bool OnTouchBegan(TouchEvent evt)
    {
        IsDriven = false;
        return base.OnTouchBegan(evt);
    }

    public override void OnTouchMoved(TouchEvent evt)
    {
        IsDriven = false;
        base.OnTouchMoved(evt);
    }
}
