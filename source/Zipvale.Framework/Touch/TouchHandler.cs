using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>One object's touch handling: which touches it accepts, and which it holds.</summary>
[Serializable]
public sealed class TouchHandler
{
    public const TouchPriority DefaultPriority = TouchPriority.Lowest;
    public const TouchPriority HighestPriority = TouchPriority.Critical;

    /// <summary>Whether a touch that this handler claims is withheld from the handlers behind it.</summary>
    public bool SwallowsTouches;

    public bool IsEnabled = true;
    public ITouchHandler? Delegate;

    /// <summary>If false, a touch is accepted only while no other finger is down.</summary>
    public bool HandleMultipleTouch;

    /// <summary>
    /// Whether a new finger cancels the touches of the others. Applies only with <see cref="HandleMultipleTouch"/>.
    /// </summary>
    public bool ShouldCancelPreviousTouches;

    [NotStored]
    private readonly OrderedDictionary<int, TouchEvent> _claimedTouches = [];

    public TouchPriority Priority { get; set; } = DefaultPriority;

    /// <summary>The fingers that are held, in the order in which they came, with the event that began each.</summary>
    public OrderedDictionary<int, TouchEvent> ClaimedTouches => _claimedTouches;

    /// <summary>
    /// Whether the last offered touch was released while the delegate was being notified of it. Such a touch counts as
    /// claimed, but is not held.
    /// </summary>
    [field: NotStored]
    internal bool IsOfferReleased { get; private set; }

    /// <summary>
    /// The delegate, or null if it was destroyed. In that case nobody is notified of the handler's fingers.
    /// </summary>
    private ITouchHandler? Listener =>
        Delegate is EngineObject { IsDestroyed: true } or BaseTouchComponent { IsWidgetDestroyed: true }
            ? null
            : Delegate;

    /// <summary>Offers a new touch to the delegate, and returns whether the delegate claims it.</summary>
    public bool TouchBegan(TouchEvent evt)
    {
        IsOfferReleased = false;
        if (!IsEnabled || !HandleMultipleTouch && !IsOnlyFinger() && !IsMouse(evt))
        {
            return false;
        }

        if (HandleMultipleTouch && ShouldCancelPreviousTouches)
        {
            CancelPreviousTouches(evt);
        }

        return Delegate!.FingerBegin(evt);
    }

    public void TouchMoved(TouchEvent evt) => Listener?.FingerMove(evt);

    public void TouchEnded(TouchEvent evt) => Listener?.FingerEnd(evt);

    public void TouchCanceled(TouchEvent evt) => Listener?.FingerCancel(evt);

    /// <summary>
    /// Releases all fingers without notifying the delegate, including a finger that is just being offered.
    /// </summary>
    public void ReleaseAllTouches()
    {
        IsOfferReleased = true;
        _claimedTouches.Clear();
    }

    /// <summary>Releases all fingers, and notifies the delegate of all but the current one.</summary>
    public void CancelPreviousTouches(TouchEvent currentTouch) => Cancel(currentTouch.FingerId);

    /// <summary>Releases all fingers, and notifies the delegate of each.</summary>
    public void CancelAllTouches() => Cancel(exceptFinger: null);

    public override string ToString()
    {
        var owner = Delegate?.Owner;
        var (name, depth) = owner == null ? ("NULL", float.NaN) : (owner.Name, owner.Transform.Position.Z);
        return string.Create(
            CultureInfo.InvariantCulture,
            $"[TouchHandler: priority={Priority}, owner={name}, depth={depth}]"
        );
    }

    private void Cancel(int? exceptFinger)
    {
        // A listener may release fingers too, and must not be notified twice.
        using var fingers = TemporaryList<int>.Rent();
        for (var i = 0; i < _claimedTouches.Count; i++)
        {
            fingers.Items.Add(_claimedTouches.GetAt(i).Key);
        }

        foreach (var finger in fingers.Items)
        {
            if (finger != exceptFinger && _claimedTouches.Remove(finger, out var claim))
            {
                Listeners.Notify(TouchCanceled, claim with { Phase = TouchPhase.Canceled });
            }
        }

        _claimedTouches.Clear();
    }

    private static bool IsMouse(in TouchEvent evt) => Input.Mouse.IsHeld && evt.FingerId == Input.Mouse.FingerId;

    /// <summary>Whether no other finger is down, apart from one that leaves in this very frame.</summary>
    private static bool IsOnlyFinger() =>
        Input.TouchCount < 2
        || Input.TouchCount == 2
            && (IsTakingOver(Input.Touches[0], Input.Touches[1]) || IsTakingOver(Input.Touches[1], Input.Touches[0]));

    private static bool IsTakingOver(in Touch comes, in Touch leaves) =>
        comes.Phase == TouchPhase.Began && leaves.Phase is TouchPhase.Ended or TouchPhase.Canceled;
}
