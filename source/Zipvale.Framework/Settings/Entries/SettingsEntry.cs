using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Opens the screens for grown-ups. The age gate comes first, unless the configuration turns it off.</summary>
internal static class SettingsEntry
{
    public static bool UsesAgeGate => SettingsInitializer.Configuration.OrNull()?.ShouldUseAgeGate ?? true;

    public static void Open(string? action, AgeGateChallengeType type, bool showsLeavingNote)
    {
        if (!UsesAgeGate)
        {
            DialogBuilder.TriggerFlowAction(action, null);
            return;
        }

        var gate = new AgeGateBuilder { ChallengeType = type, ShowLeavingAgeGate = showsLeavingNote };
        gate.Succeeded += () => DialogBuilder.TriggerFlowAction(action, null);
        gate.ShowAgeGate();
    }
}
