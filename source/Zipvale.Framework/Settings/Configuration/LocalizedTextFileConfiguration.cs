/*
 * Turns a JSON file with a list of lines for each locale id into one string per locale, and picks
 * a string by the game's current language. LoadFromJsonFile fills the dictionary; Text and Title
 * look up the language on each read, so they follow a change of language without a reload. The
 * sealed classes only supply the file's key and the title's localization key.
 */
namespace Zipvale.Framework;

/// <summary>A long text in several languages, stored as a list of lines for each language.</summary>
public abstract class LocalizedTextFileConfiguration : FilterableConfiguration
{
    private const string Tag = nameof(LocalizedTextFileConfiguration);
    private const string DefaultLocaleId = "en";

    private readonly Dictionary<string, string> _content = [];

    public abstract string TitleLocalizationKey { get; }

    public string Title => TUIText.GetLocalizedText(TitleLocalizationKey, "") ?? "";

    public string Text => GetLocalizedContent();

    public override void LoadFromJsonFile(JsonFile file)
    {
        // Cleared before the null check, so a missing file leaves no text instead of the previous
        // one.
        _content.Clear();
        if (file == null)
        {
            Zazoriv.LogErrorFormat(Tag, "Could not load {0} from config file.", Key);
            return;
        }

        foreach (var (id, value) in file.Values)
        {
            if (value is Hashtable table)
            {
                // The lines "A" and "B" become "A\nB\n". An entry that is not a string becomes an
                // empty line, and a missing "Content" list gives "".
                _content[id] = string.Concat(
                    (table["Content"] as ArrayList ?? []).Select(static line => $"{line as string}\n")
                );
            }
        }
    }

    public string GetLocalizedContent()
    {
        var id = CoreServices.Get<ILocalizationService>()?.Locale?.ID ?? "";
        if (_content.TryGetValue(id, out var text))
        {
            return text;
        }

        Zazoriv.LogWarningFormat(
            Tag,
            "No localized content found for \"{0}\"; defaulting to \"{1}\".",
            id,
            DefaultLocaleId
        );
        // A failed lookup sets text to null, which the return statement turns into "".
        if (!_content.TryGetValue(DefaultLocaleId, out text))
        {
            Zazoriv.LogError(Tag, "No content found for " + id);
        }

        return text ?? "";
    }
}

public sealed class UserAgreementConfiguration : LocalizedTextFileConfiguration
{
    public override string Key => "UserAgreement";

    public override string TitleLocalizationKey => "SETTINGS_USER_AGREEMENT_BUTTON";
}

public sealed class PrivacyPolicyConfiguration : LocalizedTextFileConfiguration
{
    public override string Key => "PrivacyPolicy";

    public override string TitleLocalizationKey => "SETTINGS_PRIVACY_POLICY_BUTTON";
}

public sealed class HelpAndFaqConfiguration : LocalizedTextFileConfiguration
{
    public override string Key => "HelpAndFaq";

    public override string TitleLocalizationKey => "SETTINGS_HELP_BUTTON";
}
