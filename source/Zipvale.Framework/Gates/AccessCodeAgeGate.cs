namespace Zipvale.Framework;

/// <summary>
/// Contains the code of the access-code gate. The code only keeps out children and need not be secret.
/// </summary>
[ResourcePath(Path)]
public sealed class AccessCodeAgeGate : ScriptableSingleton<AccessCodeAgeGate>
{
    public const string Path = "Security/AccessCodeAgeGate";

    internal string _accessCode = "86159";

    public string AccessCode => _accessCode;

    public static void Show(Action? onSuccess)
    {
        var gate = new AgeGateBuilder
        {
            ShowLeavingAgeGate = false,
            ChallengeType = AgeGateChallengeType.AccessCode,
            ForceBuilderChallengeType = true,
        };
        gate.Succeeded += onSuccess;
        gate.ShowAgeGate();
    }
}
