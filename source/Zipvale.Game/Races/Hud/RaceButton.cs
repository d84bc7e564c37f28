using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// A button for fast taps with several fingers: every finger that is lifted from it counts, also while another rests on
/// it. If the button is disabled while it is pressed, it does not fire.
/// </summary>
public class RaceButton : UIButton
{
    public override void OnButtonFire()
    {
        if (IsEnabled)
        {
            base.OnButtonFire();
        }
        else
        {
            OnButtonCancel();
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ButtonCtrl!.FiresForEveryFinger = true;
    }
}
