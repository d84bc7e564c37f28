using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// A button for fast taps with several fingers: every finger that is lifted from it counts, also while another rests on
/// it. One that was disabled under the finger does not fire.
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
