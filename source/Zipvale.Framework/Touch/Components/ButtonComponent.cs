using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The notifications of a button.</summary>
public enum ButtonComponentState
{
    ButtonIdle = 0,
    ButtonDown = 1,
    ButtonUp = 2,
    ButtonCancel = 3,
    ButtonFire = 4,
}

/// <summary>Turns fingers into presses: a press counts when the last finger is lifted on the button.</summary>
public sealed class ButtonComponent(IButton owner) : BaseTouchComponent(owner, swallowsTouches: true)
{
    /// <summary>The button's state, which the owner sets itself.</summary>
    public ButtonComponentState CurrentButtonState;

    /// <summary>In pixels: a finger that moves that far cancels the press. 0 = never.</summary>
    public float CancelThreshold;

    /// <summary>Whether the button fires for each finger that is lifted from it, not only for the last one.</summary>
    public bool FiresForEveryFinger;

    private Vector2 _fingerBeginPosition;

    public override bool FingerBegin(TouchEvent evt)
    {
        _fingerBeginPosition = evt.Position;
        return owner.OnButtonDown();
    }

    public override void FingerMove(TouchEvent evt)
    {
        if (CancelThreshold > 0 && Vector2.Distance(_fingerBeginPosition, evt.Position) >= CancelThreshold)
        {
            TouchHandler.CancelAllTouches();
        }

        for (var i = 0; i < TouchHandler.ClaimedTouches.Count; i++)
        {
            if (IsOverOwner(TouchHandler.ClaimedTouches.GetAt(i).Key))
            {
                owner.OnButtonDown();
                return;
            }
        }

        owner.OnButtonUp();
    }

    public override void FingerEnd(TouchEvent evt)
    {
        var isFired = false;
        for (var i = 0; i < TouchHandler.ClaimedTouches.Count; i++)
        {
            var finger = TouchHandler.ClaimedTouches.GetAt(i).Key;
            if (!IsOverOwner(finger) || FiresForEveryFinger && finger != evt.FingerId)
            {
                continue;
            }

            if (finger != evt.FingerId)
            {
                // Another finger still holds the button.
                return;
            }

            isFired = true;
        }

        if (isFired)
        {
            owner.OnButtonFire();
        }
        else
        {
            owner.OnButtonCancel();
        }
    }

    public override void FingerCancel(TouchEvent evt) => owner.OnButtonCancel();

    private bool IsOverOwner(int finger) => TouchManager.Instance.IsFingerOver(finger, Owner);
}
