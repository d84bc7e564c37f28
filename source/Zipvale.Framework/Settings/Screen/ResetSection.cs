using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The row that resets the game; it is shown only if the game has set a handler.</summary>
public sealed class ResetSection : SettingsSection
{
    internal TUIButton? _resetButton;

    protected override bool IsSectionEnabled => base.IsSectionEnabled && SettingsConfiguration.ResetHandler is not null;

    protected override void RegisterDelegates() => _resetButton.OrNull()?.Released += OnResetButtonReleased;

    protected override void UnregisterDelegates() => _resetButton.OrNull()?.Released -= OnResetButtonReleased;

    private static void OnResetButtonReleased(ITUIButton button) =>
        SettingsConfiguration.ResetHandler?.ShowConfirmationPrompt();
}
