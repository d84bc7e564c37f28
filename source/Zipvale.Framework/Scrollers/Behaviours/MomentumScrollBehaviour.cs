using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The row runs on after a flick, slows down, and settles at the nearest item.</summary>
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

    /// <summary>In units a second, each second.</summary>
    public float Decceleration { get; set; }

    public bool IgnoreTapOnScrollingMomentum { get; set; }

    public bool IsScrollingMomentum { get; set; }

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

    /// <summary>While the row keeps scrolling, a finger that leaves an item is ignored.</summary>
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

    /// <summary>Lets the row run on as fast as the finger moved it last.</summary>
    public virtual void StartScrollMomentum(ScrollTouchController scrollTouchCtrl)
    {
        var velocity = ReleaseVelocity(scrollTouchCtrl);
        if (velocity != 0)
        {
            ScrollAtMomemtumVelocity(velocity);
        }
    }

    /// <param name="momentumVelocity">Its sign is that of the axis.</param>
    public void ScrollAtMomemtumVelocity(float momentumVelocity)
    {
        TakeOffsets();
        CurrentVelocity = Math.Abs(momentumVelocity);
        ScrollDirectionModifier = momentumVelocity > 0 ? 1 : -1;
        IsScrollingMomentum = true;
        IsScrolling = true;
    }

    /// <summary>From which the row comes to rest after a distance.</summary>
    private float SpeedFor(float distance) => MathF.Sqrt(2 * distance * Decceleration);
}
