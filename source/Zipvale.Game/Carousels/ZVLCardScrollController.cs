/*
 * Builds the grid's rows from the train collection and turns the knob's notifications into list
 * movement through the scroll behaviour, which itself handles the opposite direction, from list to
 * knob.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The collection's grid of all trains' cards, moved by a finger or by the slider beside it.</summary>
public sealed class ZVLCardScrollController : ZVLBaseScrollController
{
    private readonly List<ZVLTrainDataItem> _trainDataList = [];

    public IReadOnlyList<ZVLTrainDataItem> TrainDataList => _trainDataList;

    public void Initialize()
    {
        // This appends, so a second call would show each train twice.
        _trainDataList.AddRange(ApplicationServices.Instance.GameStatusService.TrainCollection.Trains);
        Initialize(this, _trainDataList, showFaceUp: false);
        _uiSlider.OrNull()?.RegisterObserver(this);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _uiSlider.OrNull()?.UnregisterObserver(this);
        _trainDataList.Clear();
    }

    public override void OnNotify(ISubject subject, object? args)
    {
        base.OnNotify(subject, args);
        // While the list sets the knob, `IsDriven` is true, which keeps that change from moving
        // the list again.
        if (
            subject is CardCollectionUISlider { IsDriven: false }
            && args is float value
            && _scrollItemController.CurrentScrollBehaviour is ZVLScrollSliderBehaviour behaviour
        )
        {
            // The knob's value runs against the list: 1 gives ratio 0, the beginning, and 0.25
            // gives 0.75.
            behaviour.MoveBySlider(1 - value);
        }
    }
}
