/*
 * Decides from saved values and the loaded configuration whether a legal notice is due, and
 * records its confirmation. The plain notice is due while its message key differs from the saved
 * one; the modern one goes by its notice date and a flag saved under a key built from that date.
 * Initialize has to run first, because several members dereference Configuration without a check.
 * Link clicks are counted in memory and start again at zero with Initialize.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Tracks which legal notices this device has confirmed, and which one is due.</summary>
public static class LegalRequirementsManager
{
    private static readonly Dictionary<LegalPopupConfiguration.LinkTag, int> s_linksClickedTracker = [];

    public static class SaveKeys
    {
        public const string LastShownAppVersion = "LastShownAppVersion";
        public const string LastShownConfigKey = "LastShownConfigKey";
    }

    public static LegalPopupConfiguration? Configuration { get; private set; }

    private static bool HasMessage =>
        Configuration != null
        && Configuration.Enabled
        && (HasLocalizedString(Configuration.MessageKey) || HasLocalizedString(Configuration.ModernMessageKey));

    public static void Initialize()
    {
        s_linksClickedTracker.Clear();
        Configuration = DynamicConfiguration.Create<LegalPopupConfiguration>();
        Configuration.Load();
    }

    public static bool HasSeenLegalPrompt() =>
        Saved(SaveKeys.LastShownAppVersion).Length > 0 || Saved(SaveKeys.LastShownConfigKey).Length > 0;

    public static bool HasSeenLegalPromptForThisVersion() => Saved(SaveKeys.LastShownAppVersion) == Application.Version;

    /// <summary>
    /// HasMessage has to be tested first: it rules out a null Configuration, which
    /// ShouldShowCurrentPopup dereferences.
    /// </summary>
    public static bool ShouldShowPopup() => HasMessage && ShouldShowCurrentPopup();

    public static bool ShouldShowCurrentPopup() => Saved(SaveKeys.LastShownConfigKey) != Configuration!.MessageKey;

    public static bool ShouldShowUpdate() => HasMessage && !HasSeenUpdate() && IsUpdateAvailable();

    public static bool HasSeenUpdate() => SaveManager.Instance.Load(Configuration!.GetCurrentUpdateSaveKey(), false);

    /// <summary>
    /// Compares today's midnight with the notice date, so a date with a time of 15:00 on the 5th is
    /// reached on the 6th. A missing date gives yesterday and counts as reached.
    /// </summary>
    public static bool IsUpdateAvailable() =>
        Configuration != null && Time.LocalNow.Date >= Configuration.UpdateNoticeDate();

    /// <summary>
    /// A lookup that returns the key itself counts as untranslated.
    /// </summary>
    public static bool HasLocalizedString(string? key) =>
        !string.IsNullOrEmpty(key) && TUIText.GetLocalizedText(key, null) is { Length: > 0 } text && text != key;

    public static void SaveLastShown()
    {
        SaveManager.Instance.Save(SaveKeys.LastShownAppVersion, Application.Version);
        SaveManager.Instance.Save(SaveKeys.LastShownConfigKey, Configuration!.MessageKey);
        // The flag belongs to one notice date; a new date gives a new key, which has no flag yet,
        // and so makes the modern notice due again.
        if (Configuration.UseNewPopup)
        {
            SaveManager.Instance.Save(Configuration.GetCurrentUpdateSaveKey(), true);
        }
    }

    public static void AddClick(LegalPopupConfiguration.LinkTag tag) =>
        s_linksClickedTracker[tag] = TimesLinkWasClicked(tag) + 1;

    public static int TimesLinkWasClicked(LegalPopupConfiguration.LinkTag tag) =>
        s_linksClickedTracker.GetValueOrDefault(tag);

    private static string Saved(string key) => SaveManager.Instance.Load(key, "");
}
