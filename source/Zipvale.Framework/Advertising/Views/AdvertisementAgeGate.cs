using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>An age gate for ads that always passes. No path through the game should use it.</summary>
public class AdvertisementAgeGate : BirthYearAgeGateView
{
    public const string PassedAdvertisementAgeGateKey = AdvertisementWarningView.PASSED_AGEGATE_KEY;
    public const string ExitOnFailKey = AdvertisementHelperConfiguration.Keys.EXIT_ON_ADVERTISEMENT_AGE_GATE_FAIL;

    internal SceneObject? _ageGateObject;
    internal SceneObject? _messageBox;

    private bool _hasPassed;

    /// <summary>Whether no warning was due when the screen was created.</summary>
    public bool SkipAdCheck { get; private set; }

    protected virtual string NextViewKey => "GO_TO_MAIN_MENU";

    protected override void OnCreate()
    {
        base.OnCreate();
        SkipAdCheck = !AdvertisementHelper.ShouldShowAdvertisementWarning();
        _messageBox.OrNull()?.SetActive(false);
        _ageGateObject.OrNull()?.SetActive(false);
    }

    protected override void AfterFrameUpdate()
    {
        base.AfterFrameUpdate();
        if (!_hasPassed && !FlowManager.Instance.IsBusy)
        {
            _hasPassed = true;
            SaveManager.Instance.Save(PassedAdvertisementAgeGateKey, true);
            FlowManager.Instance.TriggerAction(NextViewKey);
        }
    }
}
