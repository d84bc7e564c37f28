using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Keeps the row moving after a flick, until it has slowed down and settles at the nearest item.</summary>
public class MomentumScrollBehaviour : ScrollBehaviour
{
    private float _remainingDistanceToAutoScroll;
    private bool _isScrolling360;

    public MomentumScrollBehaviour(ScrollItemController scrollItemController)
        : base(scrollItemController)
    {
        Decceleration = scrollItemController.Decceleration;
        IgnoreTapOnScrollingMomentum = scrollItemController.IgnoreTapOnScrollingMomentum;
    }

    /// <summary>In units per second squared.</summary>
    public float Decceleration { get; set; }

    public bool IgnoreTapOnScrollingMomentum { get; set; }

    public bool IsScrollingMomentum { get; set; }

    /// <summary>Estimated from the speed of the row, or of the finger that drags it.</summary>
    internal override bool IsPassing
    {
        get
        {
            var velocity =
                IsScrollingMomentum ? ScrollDirectionModifier * CurrentVelocity
                : IsLeftBetweenItems ? VelocityTo(PreviousPosition)
                : 0;
            if (velocity == 0 || ScrollItemController.SelectedIndex < 0)
            {
                return base.IsPassing;
            }

            var selected = ScrollItemController.SelectedIndex;
            var distanceToRest = velocity * Math.Abs(velocity) / (2 * Decceleration);
            return Math.Abs(DistanceToCenter(selected) + distanceToRest) > HalfSpaceOf(selected);
        }
    }

    private protected override bool HasTarget => base.HasTarget && !IsScrollingMomentum;

    public override void OnScrollTouchEnd(ScrollTouchController scrollTouchCtrl)
    {
        if (scrollTouchCtrl.TouchSubState == ScrollTouchSubStates.TouchScroll && IsWinthinDragAngle)
        {
            StartScrollMomentum(scrollTouchCtrl);
        }

        if (!IsScrollingMomentum)
        {
            Settle();
        }

        IsWinthinDragAngle = false;
        ScrollItemController.NotifyObservers(scrollTouchCtrl);
    }

    public override void ResetScrollState()
    {
        base.ResetScrollState();
        IsScrollingMomentum = false;
        _remainingDistanceToAutoScroll = 0;
        _isScrolling360 = false;
    }

    public override void ScrollTo(float velocity, int index, bool scrollToClosest, bool ignoreCurrentIndex)
    {
        if (IsScrollable)
        {
            IsScrollingMomentum = false;
        }

        base.ScrollTo(velocity, index, scrollToClosest, ignoreCurrentIndex);
    }

    /// <summary>Ignores the end of a touch on an item while the row is still moving by momentum.</summary>
    public override void OnItemContainerTouchEnd(ItemContainer itemContainer)
    {
        var isReported = !IsScrollingMomentum;
        if (IsScrollingMomentum && !IsScrollControllerMoved)
        {
            IsScrollingMomentum = false;
            isReported = !IgnoreTapOnScrollingMomentum;
        }

        if (isReported)
        {
            base.OnItemContainerTouchEnd(itemContainer);
        }
        else
        {
            IsItemContainerTouched = false;
            IsItemContainerDragged = false;
        }
    }

    public override void CheckScrollEnd()
    {
        if (IsScrollingMomentum)
        {
            Deccelerate();
        }
        else
        {
            base.CheckScrollEnd();
        }
    }

    /// <summary>Spins the row through one full turn.</summary>
    public virtual void Scroll360()
    {
        if (IsScrollable)
        {
            _remainingDistanceToAutoScroll = ScrollItemController.CalculateScrollerDistance();
            _isScrolling360 = true;
            ScrollAtMomemtumVelocity(SpeedFor(_remainingDistanceToAutoScroll));
        }
    }

    public virtual void Deccelerate()
    {
        ScrollItemController.FindSelectedComponent();
        if (!IsScrollingMomentum)
        {
            // An observer of the selection has stopped the row, or scrolls to an item, which may be there already.
            if (IsLeftBetweenItems)
            {
                OnScrollFinished();
            }

            return;
        }

        _remainingDistanceToAutoScroll = Math.Max(0, _remainingDistanceToAutoScroll - CurrentVelocity * Time.DeltaTime);
        if (_isScrolling360)
        {
            CurrentVelocity = SpeedFor(_remainingDistanceToAutoScroll);
        }

        CurrentVelocity -= Decceleration * Time.DeltaTime;
        if (CurrentVelocity <= 0)
        {
            CurrentVelocity = 0;
            IsScrollingMomentum = false;
            IsScrolling = false;
            _isScrolling360 = false;
            Settle();
        }
    }

    /// <summary>Lets the row continue at the finger's last speed.</summary>
    public virtual void StartScrollMomentum(ScrollTouchController scrollTouchCtrl)
    {
        var velocity = ReleaseVelocity(scrollTouchCtrl);
        if (velocity != 0)
        {
            ScrollAtMomemtumVelocity(velocity);
        }
    }

    /// <param name="momentumVelocity">Positive to the right or upwards.</param>
    public void ScrollAtMomemtumVelocity(float momentumVelocity)
    {
        CurrentVelocity = Math.Abs(momentumVelocity);
        ScrollDirectionModifier = momentumVelocity > 0 ? 1 : -1;
        IsScrollingMomentum = true;
        IsScrolling = true;
    }

    /// <summary>Returns the speed at which the row needs this distance to come to rest.</summary>
    private float SpeedFor(float distance) => MathF.Sqrt(2 * distance * Decceleration);
}
