/*
 * Turns one touch area into a left and right control. Touch events are converted to a direction,
 * and only a change of direction reaches the two buttons and the observers. The collider supplies
 * the area, and CurrentDirection holds the last result between events. Touches arrive from the
 * registration in Start until the object is destroyed.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

public enum UIButtonDirection
{
    None = 0,
    Left = 1,
    Right = 2,
}

/// <summary>
/// One touch area for two buttons. The left or right button is pressed while the finger is on its half of the area, but
/// never fires; observers of this component get the direction.
/// </summary>
[Requires(typeof(BoxCollider))]
public sealed class UIDirectionalButton : BaseTouchable, ITouchable
{
    internal TouchPriority TouchPriority = TouchPriority.Critical;
    internal bool SwallowsTouches = true;
    internal bool UseMultiTouches = true;
    internal UIButton? ButtonLeft;
    internal UIButton? ButtonRight;

    private TouchableComponent? _touchable;

    /// <summary>
    /// Assigning this directly neither presses a button nor notifies observers; SetDirection does
    /// the latter.
    /// </summary>
    public UIButtonDirection CurrentDirection { get; set; }

    public bool OnTouchBegan(TouchEvent evt)
    {
        UpdateDirection(evt.Position);
        return true;
    }

    public void OnTouchMoved(TouchEvent evt) => UpdateDirection(evt.Position);

    public void OnTouchEnded(TouchEvent evt)
    {
        // Uses the direction before it is reset, as it tells which button is held. With None there
        // is nothing to cancel, but observers are still notified.
        ButtonOf(CurrentDirection).OrNull()?.OnButtonCancel();
        SetDirection(UIButtonDirection.None);
    }

    protected override void Start()
    {
        base.Start();
        _touchable = new TouchableComponent(this, SwallowsTouches);
        _touchable.GetTouchHandler().HandleMultipleTouch = UseMultiTouches;
        _touchable.RegisterTouchComponent(TouchPriority);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _touchable?.UnregisterTouchComponent();
        _touchable = null;
    }

    private void UpdateDirection(Vector2 position)
    {
        var direction = DirectionAt(CameraManager.Instance.GUICamera!.ScreenToWorld(new Vector3(position, 0)));
        // A finger that moves within the same half causes no repeated presses or notifications.
        if (direction == CurrentDirection)
        {
            return;
        }

        Zazoriv.Log($"Dir: {direction}");
        foreach (var side in (ReadOnlySpan<UIButtonDirection>)[UIButtonDirection.Left, UIButtonDirection.Right])
        {
            var button = ButtonOf(side);
            if (button == null)
            {
                continue;
            }

            // The other side is cancelled even if it was not pressed: going from None to Left
            // presses the left button and cancels the right one.
            if (side == direction)
            {
                button.OnButtonDown();
            }
            else
            {
                button.OnButtonCancel();
            }
        }

        // Comes after the button calls, so code that runs inside them still reads the previous
        // direction.
        SetDirection(direction);
    }

    private UIButtonDirection DirectionAt(Vector3 point)
    {
        var area = GetComponent<Collider>()!.Bounds;
        // The point takes the area's own depth, so only X and Y decide. For an area from X -100 to
        // 100, -30 gives Left, 150 gives None, and the exact centre 0 gives Right.
        return !area.Contains(point with { Z = area.Center.Z }) ? UIButtonDirection.None
            : point.X < area.Center.X ? UIButtonDirection.Left
            : UIButtonDirection.Right;
    }

    private void SetDirection(UIButtonDirection direction)
    {
        CurrentDirection = direction;
        NotifyObservers(Boxed<UIButtonDirection>.Of(direction));
    }

    private UIButton? ButtonOf(UIButtonDirection direction) =>
        direction switch
        {
            UIButtonDirection.Left => ButtonLeft,
            UIButtonDirection.Right => ButtonRight,
            _ => null,
        };
}
