using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// A button for fast taps with several fingers: every finger that is lifted from it counts, also while another rests on
/// it.
/// </summary>
public class RaceButton : UIButton
{
    protected override void OnCreate()
    {
        base.OnCreate();
        ButtonCtrl!.FiresForEveryFinger = true;
    }
}
