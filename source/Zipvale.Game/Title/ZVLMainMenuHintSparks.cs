/*
 * Schedules spark emitters through delayed calls whose ids are kept so that they can be cancelled.
 * Init must fill the emitter list before StartSparks, because StopSparks works through that list.
 * InterruptSparks cancels what is pending, and CleanUp also clears the emitters and empties the
 * list.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// Sparks in the four corners of the screen, one after the other, clockwise from the upper left. Kept for other games.
/// </summary>
public sealed class ZVLMainMenuHintSparks : Component
{
    public const float SPARK_DELAY_DURATION = 1;

    internal ParticleEmitter _leftTopSparks = null!;
    internal ParticleEmitter _leftBottomSparks = null!;
    internal ParticleEmitter _rightTopSparks = null!;
    internal ParticleEmitter _rightBottomSparks = null!;

    private readonly List<ParticleEmitter> _sparks = [];
    /// <summary>
    /// One slot per delayed call, four corners and the final stop; -1 means nothing to cancel.
    /// </summary>
    private readonly int[] _cancelIDs = [-1, -1, -1, -1, -1];

    [Stored]
    private float _fittedWidth = SideSparks.AuthoredWidth;

    public void Init()
    {
        _sparks.Clear();
        _sparks.AddRange([_leftTopSparks, _leftBottomSparks, _rightTopSparks, _rightBottomSparks]);
        _sparks.FitToScreen(ref _fittedWidth);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Pending calls would otherwise reach a destroyed component.
        InterruptSparks();
    }

    public void StartSparks()
    {
        // The ids below overwrite the old ones, and calls from an earlier run could then no longer
        // be cancelled.
        InterruptSparks();
        _cancelIDs[0] = DelayCall.BySeconds(SPARK_DELAY_DURATION, StartLeftTopSparks);
        _cancelIDs[1] = DelayCall.BySeconds(SPARK_DELAY_DURATION * 2, StartRightTopSparks);
        _cancelIDs[2] = DelayCall.BySeconds(SPARK_DELAY_DURATION * 3, StartRightBottomSparks);
        _cancelIDs[3] = DelayCall.BySeconds(SPARK_DELAY_DURATION * 4, StartLeftBottomSparks);
        // At 6 seconds the corners stop together: the first has been on for 5 seconds, the last
        // for 2.
        _cancelIDs[4] = DelayCall.BySeconds(SPARK_DELAY_DURATION * 6, StopSparks);
    }

    public void StartLeftTopSparks() => _leftTopSparks.Play();

    public void StartRightTopSparks() => _rightTopSparks.Play();

    public void StartRightBottomSparks() => _rightBottomSparks.Play();

    public void StartLeftBottomSparks() => _leftBottomSparks.Play();

    /// <summary>
    /// Keeps the remaining corners from starting. Those that have started continue until <see cref="StopSparks"/> is
    /// called.
    /// </summary>
    public void InterruptSparks()
    {
        // By reference, so that the -1 lands in the array and not in a copy.
        foreach (ref var id in _cancelIDs.AsSpan())
        {
            if (id >= 0)
            {
                DelayCall.CancelWithID(id);
                id = -1;
            }
        }
    }

    public void StopSparks() => _sparks.ForEach(static sparks => sparks.StopEmitting());

    public void CleanUp()
    {
        InterruptSparks();
        _sparks.ForEach(static sparks => sparks.Clear());
        _sparks.Clear();
    }
}
