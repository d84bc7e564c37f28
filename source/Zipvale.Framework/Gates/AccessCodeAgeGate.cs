namespace Zipvale.Framework;

/// <summary>Holds the code of the access-code gate. It keeps children out, and is no secret from anybody else.</summary>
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
