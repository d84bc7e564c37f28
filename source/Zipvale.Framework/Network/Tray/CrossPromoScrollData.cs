namespace Zipvale.Framework;

/// <summary>The tray's row: the active, enabled items of the apps that are still listed.</summary>
public sealed class CrossPromoScrollData : ScrollData
{
    public override void RefreshComponentList()
    {
        var config = CrossPromoDrawer.CurrentConfiguration;
        ComponentList.Clear();
        SceneObject.GetComponentsInChildren(ComponentList);
        ComponentList.RemoveAll(item => !item.IsEnabled || config == null || config[item.ItemID] is null);
    }

    public override void UnhighlightData(ScrollDataItem dataItem) { }
}
