using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The groups of props of a track.</summary>
public sealed class PropGroupController : Component
{
    /// <summary>Importance of props for a track, the least important first.</summary>
    public enum ePropTier
    {
        Unassigned = 0,
        Tier3 = 1,
        Tier2 = 2,
        Tier1 = 3,
        Required = 4,
    }

    private static readonly ePropTier[] s_assignedTiers =
    [
        ePropTier.Tier3,
        ePropTier.Tier2,
        ePropTier.Tier1,
        ePropTier.Required,
    ];
    private static PropGroupController? s_instance;

    internal List<PropGroupLoader> _propGroups = [];

    /// <summary>The most recently created instance.</summary>
    public static PropGroupController? Instance => s_instance.OrNull();

    protected override void OnCreate() => s_instance = this;

    public void FillList() =>
        _propGroups = SceneObject.GetComponentsInChildren<PropGroupLoader>(includeInactive: !SceneObject.IsActive);

    /// <summary>The first loader that has loaded a group of that tier, or null.</summary>
    public PropGroupLoader? GetPropGroupLoader(ePropTier tier) =>
        _propGroups.Find(loader => loader.PropGroup != null && loader.PropGroup.PropTier == tier);

    public PropGroup? GetPropGroup(ePropTier tier) => GetPropGroupLoader(tier).OrNull()?.PropGroup;

    /// <summary>Returns the prop if the group of that tier lists it, otherwise null.</summary>
    public SceneObject? GetObjectFromTier(ePropTier tier, SceneObject prop) =>
        GetPropGroup(tier).OrNull() is { } group && group.Props.Contains(prop) ? prop : null;

    public ePropTier GetTier(SceneObject prop) =>
        Array.Find(s_assignedTiers, tier => GetObjectFromTier(tier, prop) != null);

    public void AddToTier(SceneObject objectToAdd, ePropTier tier)
    {
        if (GetPropGroup(tier).OrNull() is { } group)
        {
            group._props.Add(objectToAdd);
            objectToAdd.Transform.SetParent(group.Transform);
        }
    }

    public void RemoveFromTier(SceneObject prop)
    {
        if (GetPropGroup(GetTier(prop)).OrNull() is { } group)
        {
            group._props.Remove(prop);
            prop.Transform.SetParent(GetPropGroup(ePropTier.Unassigned).OrNull()?.Transform.OrNull() ?? Transform);
        }
    }

    public void ChangeTier(SceneObject objectToAdd, ePropTier tier)
    {
        RemoveFromTier(objectToAdd);
        AddToTier(objectToAdd, tier);
    }
}
