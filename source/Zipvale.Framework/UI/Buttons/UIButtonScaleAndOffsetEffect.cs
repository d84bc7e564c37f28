/*
 * Adds a shift in position to the scaling of the base class. The rest position is read once, at
 * the moment that _setupTiming selects, and presses then move the object relative to it. Until
 * then a press only scales. The base class routes fire and cancel through OnButtonUp, so the
 * override here also ends the shift in those cases.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>When an effect reads its target's position.</summary>
public enum SetupTiming
{
    OnCreate = 0,
    OnFirstFrame = 1,
    AfterFirstFrame = 2,
}

/// <summary>Scales and shifts an object while the button is down.</summary>
public sealed class UIButtonScaleAndOffsetEffect : UIButtonScaleEffect
{
    internal Vector3 _offset;
    internal SetupTiming _setupTiming;

    [Stored]
    private readonly LayoutValue _position = new();

    /// <summary>False until the time of <see cref="_setupTiming"/>.</summary>
    private bool _isPositionKnown;

    protected override void OnCreate()
    {
        base.OnCreate();
        TakePosition(SetupTiming.OnCreate);
    }

    protected override void Start()
    {
        base.Start();
        TakePosition(SetupTiming.OnFirstFrame);
        if (_setupTiming == SetupTiming.AfterFirstFrame)
        {
            DelayCall.ByOneFrame(() => TakePosition(SetupTiming.AfterFirstFrame));
        }
    }

    protected override void OnButtonDown()
    {
        Place(_offset);
        base.OnButtonDown();
    }

    protected override void OnButtonUp()
    {
        Place(Vector3.Zero);
        base.OnButtonUp();
    }

    private void TakePosition(SetupTiming now)
    {
        // Each stage calls this, but only the chosen one reads the position. The delayed call may
        // come after the target is destroyed, hence the null check.
        if (_setupTiming == now && Target != null)
        {
            Target.LocalPosition = _position.Take(Target.LocalPosition);
            _isPositionKnown = true;
        }
    }

    private void Place(Vector3 offset)
    {
        if (Target != null && _isPositionKnown)
        {
            // Counts from the rest position, not the current one, so repeated presses do not add
            // up: with rest X 10 and offset 5, two downs both give 15, and zero gives 10 again.
            Target.LocalPosition = _position.Original + offset;
            _position.Replacement = Target.LocalPosition;
        }
    }
}
