/*
 * Stores the chosen locale in the save data as its tag, with null as an empty text; without a save
 * manager, reading gives null and writing does nothing.
 */
namespace Zipvale.Framework;

/// <summary>The language that a person chose.</summary>
internal static class LocalizationUserPreferences
{
    /// <summary>
    /// Saved choices are found under this exact key, so changing it loses them.
    /// </summary>
    internal const string PreferredLocaleKey = "Tavro.Localization.Configurations.UserPreferences.PreferredLocale";

    /// <summary>Null when nothing was chosen.</summary>
    public static Locale? PreferredLocale
    {
        get => SaveManager.IsInstanceNull ? null : Locale.Parse(SaveManager.Instance.Load(PreferredLocaleKey, ""));
        set
        {
            if (!SaveManager.IsInstanceNull)
            {
                SaveManager.Instance.Save(PreferredLocaleKey, value?.ID ?? "");
            }
        }
    }
}
