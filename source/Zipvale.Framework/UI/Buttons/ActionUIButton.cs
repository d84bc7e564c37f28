using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A button that leads to another screen.</summary>
public class ActionUIButton : UIButton
{
    internal LoadMode _loadSceneMode = LoadMode.Additive;

    public override void OnButtonFire()
    {
        base.OnButtonFire();
        if (!string.IsNullOrEmpty(ActionKey))
        {
            FlowManager.Instance.TriggerAction(ActionKey, loadingMode: _loadSceneMode);
        }
    }
}
