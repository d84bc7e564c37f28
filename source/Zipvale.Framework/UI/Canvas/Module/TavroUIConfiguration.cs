namespace Zipvale.Framework;

/// <summary>Lets the configuration server change where buttons lead, and switch their parental gates.</summary>
public sealed class TavroUIConfiguration : FilterableConfiguration
{
    public static class Keys
    {
        public const string ButtonEffects = "ButtonEffects";
    }

    public override string Key => "TavroUI";

    /// <summary>By the configuration ids of the effects.</summary>
    public Dictionary<string, ButtonEffectsSettings> ButtonEffectsSettings { get; } = [];

    public override void LoadFromJsonFile(JsonFile? file)
    {
        if (file != null)
        {
            LoadSection(file.Values, Keys.ButtonEffects, LoadButtonEffectsSection);
        }
    }

    /// <summary>Passes on a section if the table has it; null when it is no object.</summary>
    public static void LoadSection(Hashtable table, string rootKey, Action<Hashtable?> handler)
    {
        if (table.TryGetValue(rootKey, out var section))
        {
            handler(section as Hashtable);
        }
    }

    private void LoadButtonEffectsSection(Hashtable? table)
    {
        ButtonEffectsSettings.Clear();
        foreach (var (id, settings) in table ?? [])
        {
            if (id.Length > 0)
            {
                ButtonEffectsSettings[id] = new ButtonEffectsSettings(settings as Hashtable);
            }
        }
    }
}
