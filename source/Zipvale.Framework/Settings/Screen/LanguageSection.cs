/*
 * Builds a toggle for each supported locale, and keeps the toggles and the localization service in
 * step in both directions. A choice goes from the toggle group through OnActiveToggleChanged to
 * SetLocale; a change of locale comes back through OnLocaleUpdated to SetActiveButton. Initialize
 * can run again, and then replaces the buttons listed in _buttons.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Has a toggle for each language, labelled in that language. Choosing one changes the whole game's language at once.
/// </summary>
public sealed class LanguageSection : SettingsSection
{
    internal TUIToggleGroup _toggleGroup = null!;
    internal LanguageToggleButton _togglePrefab = null!;

    /// <summary>Stored, so that a copy of a section that was already shown replaces its buttons, too.</summary>
    [Stored]
    private List<LanguageToggleButton> _buttons = [];

    private static ILocalizationService? Localization => CoreServices.Get<ILocalizationService>();

    /// <summary>
    /// The locales en-US, en-GB and fr-FR give English 2 and French 1, so only the English ones
    /// need a region in their names.
    /// </summary>
    public static Dictionary<Language, int> GetLanguageOccurrences(IEnumerable<Locale> locales) =>
        locales.CountBy(static locale => locale.Language).ToDictionary();

    public static void SetActiveButton(IReadOnlyList<LanguageToggleButton> buttons, Locale locale)
    {
        ArgumentNullException.ThrowIfNull(buttons);
        ArgumentNullException.ThrowIfNull(locale);
        // Compares ids, not objects. If no button matches, the toggles stay as they are.
        buttons.FirstOrDefault(button => button.Locale?.ID == locale.ID).OrNull()?.IsOn = true;
    }

    public static void SetLocale(Locale locale)
    {
        ArgumentNullException.ThrowIfNull(locale);
        // Ends the round trip in which a new locale switches on a toggle, whose change event calls
        // this method with the same locale.
        if (Localization is { } service && service.Locale?.ID != locale.ID)
        {
            service.Locale = locale;
            service.PreferredLocale = locale;
        }

        // Cleared even if the locale was already set. Instance is read only when a manager exists.
        if (!VoiceoverManager.IsInstanceNull)
        {
            VoiceoverManager.Instance.ClearCached();
        }
    }

    protected override void Initialize(SettingsConfiguration configuration)
    {
        // Detached during the rebuild, so that removing old toggles and marking the current one do
        // not count as a choice. Attaching again at the end also avoids a double subscription on a
        // repeated call.
        _toggleGroup.ActiveToggleChanged -= OnActiveToggleChanged;
        foreach (var button in _buttons)
        {
            _toggleGroup.RemoveToggle(button);
            DestroyNow(button.SceneObject);
        }

        _buttons.Clear();
        var locales = Localization?.SupportedLocales ?? [];
        var occurrences = GetLanguageOccurrences(locales);
        // The index always finds the language, because the counts come from the same locales.
        _buttons.AddRange(
            locales.Select(locale =>
                CreateButton(locale, LanguageData.GetEndonym(locale, occurrences[locale.Language] > 1))
            )
        );
        if (Localization?.Locale is { } current)
        {
            OnLocaleUpdated(current);
        }

        _toggleGroup.ActiveToggleChanged += OnActiveToggleChanged;
    }

    protected override void RegisterDelegates() => Localization?.LocaleUpdated += OnLocaleUpdated;

    protected override void UnregisterDelegates() => Localization?.LocaleUpdated -= OnLocaleUpdated;

    private LanguageToggleButton CreateButton(Locale locale, string? text)
    {
        var button = SceneObject.Copy(_togglePrefab, _toggleGroup.Transform);
        (button.Name, button.Text, button.Group) = (locale.ID, text ?? "", _toggleGroup);
        button.SetLocale(locale);
        button.SceneObject.SetActive(true);
        // Reads the label, so it must come after Text is assigned.
        button.GetComponent<TelemetryButtonEffect>().OrNull()?.Parameters["Localization"] = button.Text;
        _toggleGroup.AddToggle(button);
        return button;
    }

    private void OnLocaleUpdated(Locale locale) => SetActiveButton(_buttons, locale);

    private static void OnActiveToggleChanged(CanvasToggle? toggle)
    {
        if (toggle is LanguageToggleButton button && button.Locale is { } locale)
        {
            SetLocale(locale);
        }
    }
}
