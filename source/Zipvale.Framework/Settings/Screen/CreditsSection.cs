namespace Zipvale.Framework;

/// <summary>
/// Unfolds to the credits. Lines that are keys of the string tables, such as the headings, are translated.
/// </summary>
public sealed class CreditsSection : TextSection
{
    protected override void Initialize(SettingsConfiguration configuration) =>
        PendingContent = string.Join(
            '\n',
            configuration.Credits.TrimEnd('\n').Split('\n').Select(static line => TUIText.GetLocalizedText(line, line))
        );
}
