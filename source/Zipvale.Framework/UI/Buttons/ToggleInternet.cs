using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Shows its object only while the internet can be reached.</summary>
public sealed class ToggleInternet : Component
{
    protected override void OnCreate()
    {
        base.OnCreate();
        if (!TavroInternetReachability.IsInstanceNull)
        {
            TavroInternetReachability.Instance.ReachabilityChanged += SceneObject.SetActive;
            SceneObject.SetActive(TavroInternetReachability.Instance.IsInternetReachable);
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!TavroInternetReachability.IsInstanceNull)
        {
            TavroInternetReachability.Instance.ReachabilityChanged -= SceneObject.SetActive;
        }
    }
}
