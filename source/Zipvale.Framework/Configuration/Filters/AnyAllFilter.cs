namespace Zipvale.Framework;

/// <summary>A filter with two lists of conditions: any of the first list and all of the second must hold.</summary>
public abstract class AnyAllFilter : ConfigurationFilter
{
    protected abstract AnyAllKeys AnyAllFilterKeys { get; }

    /// <summary>An entry without conditions never matches.</summary>
    protected override bool AreRequirementsMet(Hashtable content)
    {
        var any = content.GetValue<ArrayList?>(AnyAllFilterKeys.AnyKey, null) ?? [];
        var all = content.GetValue<ArrayList?>(AnyAllFilterKeys.AllKey, null) ?? [];
        return any.Count + all.Count > 0 && (any.Count == 0 || IsAnyValid(any)) && (all.Count == 0 || IsAllValid(all));
    }

    protected abstract bool IsAnyValid(ArrayList conditions);

    protected abstract bool IsAllValid(ArrayList conditions);

    /// <summary>The keys of the two lists.</summary>
    protected sealed record AnyAllKeys(string AnyKey, string AllKey);
}
