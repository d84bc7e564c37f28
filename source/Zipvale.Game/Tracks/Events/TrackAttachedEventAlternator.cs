using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Each time a vehicle passes, the next event of a list becomes the active one.</summary>
public sealed class TrackAttachedEventAlternator : TrackAttachedEvent
{
    internal List<TrackAttachedEvent> _trackAttachedEvents = [];
    internal eTrackAlternatorMode _alternatorMode = eTrackAlternatorMode.LOOP;

    /// <summary>
    /// Index of the event that was activated last. A restart resets the events but not this index, so two events can
    /// then be active.
    /// </summary>
    [Stored]
    private int _currentIndex;

    public enum eTrackAlternatorMode
    {
        /// <summary>After the last event none is active any more.</summary>
        NONE = 0,
        LOOP = 1,
        REPEAT_LAST = 2,
    }

    /// <summary>Activates the next event of the list, even while the alternator itself is not active.</summary>
    public override void Trigger(VehicleBase vehicleBase, bool triggerComponents)
    {
        base.Trigger(vehicleBase, triggerComponents);
        var count = _trackAttachedEvents.Count;
        if (count == 0 || _alternatorMode == eTrackAlternatorMode.REPEAT_LAST && _currentIndex >= count - 1)
        {
            return;
        }

        SetActive(_currentIndex, false);
        _currentIndex = Math.Min(_currentIndex + 1, count);
        if (_currentIndex == count && _alternatorMode == eTrackAlternatorMode.LOOP)
        {
            _currentIndex = 0;
        }

        SetActive(_currentIndex, true);
    }

    private void SetActive(int index, bool isActive)
    {
        if (index < _trackAttachedEvents.Count && _trackAttachedEvents[index] != null)
        {
            _trackAttachedEvents[index].IsEventActive = isActive;
        }
    }
}
