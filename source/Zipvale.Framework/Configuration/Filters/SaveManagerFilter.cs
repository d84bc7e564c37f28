namespace Zipvale.Framework;

/// <summary>Matches players with certain saved values.</summary>
public sealed class SaveManagerFilter : AnyAllFilter
{
    /// <summary>The type of a saved value.</summary>
    public enum EValueTypes
    {
        Int = 0,
        Float = 1,
        Bool = 2,
        String = 3,
    }

    protected override AnyAllKeys AnyAllFilterKeys { get; } = new("AnyKeyValuePairs", "AllKeyValuePairs");

    protected override bool IsAnyValid(ArrayList conditions) => conditions.OfType<Hashtable>().Any(IsExpectedValue);

    protected override bool IsAllValid(ArrayList conditions) => conditions.OfType<Hashtable>().All(IsExpectedValue);

    private static bool IsExpectedValue(Hashtable condition)
    {
        const string Expected = "ExpectedValue";
        var key = condition.GetValue("Key", "");
        if (string.IsNullOrEmpty(key) || SaveManager.IsInstanceNull)
        {
            return false;
        }

        var store = SaveManager.Instance;
        return (store.ContainsKey(key) || store.ContainsEncryptedKey(key))
            && condition.GetValue("ValueType", EValueTypes.Int) switch
            {
                EValueTypes.Int => store.Load(key, 0) == condition.GetValue(Expected, 0),
                EValueTypes.Float => store.Load(key, 0f).Equals(condition.GetValue(Expected, 0f)),
                EValueTypes.Bool => store.Load(key, false) == condition.GetValue(Expected, false),
                _ => store.Load(key, "") == condition.GetValue(Expected, ""),
            };
    }
}
