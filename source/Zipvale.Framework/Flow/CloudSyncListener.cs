namespace Zipvale.Framework;

/// <summary>Calls <see cref="SaveManager.PushCloudValues"/>, which does nothing, after each change of screen.</summary>
public sealed class CloudSyncListener : Observer
{
    public bool AllowPushCloudValues { get; set; }

    public override void OnNotify(ISubject subject, object? args)
    {
        base.OnNotify(subject, args);
        if (
            AllowPushCloudValues
            && subject is FlowManager
            && args is Dictionary<string, object?> parameters
            && parameters.ContainsKey(ActionNode.FromParam)
        )
        {
            SaveManager.Instance.PushCloudValues();
        }
    }

    protected override void Start()
    {
        base.Start();
        if (!FlowManager.IsInstanceNull)
        {
            FlowManager.Instance.RegisterObserver(this);
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!FlowManager.IsInstanceNull)
        {
            FlowManager.Instance.UnregisterObserver(this);
        }
    }
}
