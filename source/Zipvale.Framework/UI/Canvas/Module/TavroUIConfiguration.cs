namespace Zipvale.Framework;

/// <summary>Lets the configuration server change where buttons lead, and turn their age gates on or off.</summary>
public sealed class TavroUIConfiguration : FilterableConfiguration
{
    public static class Keys
    {
        public const string ButtonEffects = "ButtonEffects";
    }

    public override string Key => "TavroUI";

    /// <summary>The settings, keyed by the configuration ids of the effects.</summary>
    public Dictionary<string, ButtonEffectsSettings> ButtonEffectsSettings { get; } = [];

    public override void LoadFromJsonFile(JsonFile? file)
    {
        if (file != null)
        {
            LoadSection(file.Values, Keys.ButtonEffects, LoadButtonEffectsSection);
        }
    }

    /// <summary>Calls the handler if the table has the section, with null if the section is not an object.</summary>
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
