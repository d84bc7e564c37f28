namespace Zipvale.Framework;

/// <summary>Unfolds to the credits. A line that is the key of a text, as the headings are, shows that text.</summary>
public sealed class CreditsSection : TextSection
{
    protected override void Initialize(SettingsConfiguration configuration) =>
        PendingContent = string.Join(
            '\n',
            configuration.Credits.TrimEnd('\n').Split('\n').Select(static line => TUIText.GetLocalizedText(line, line))
        );
}
