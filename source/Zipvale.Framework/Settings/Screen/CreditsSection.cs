namespace Zipvale.Framework;

/// <summary>Unfolds to the credits.</summary>
public sealed class CreditsSection : TextSection
{
    protected override void Initialize(SettingsConfiguration configuration) =>
        PendingContent = configuration.Credits.TrimEnd('\n');
}
