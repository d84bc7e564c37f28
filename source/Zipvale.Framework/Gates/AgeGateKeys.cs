namespace Zipvale.Framework;

/// <summary>The flow parameters of a gate's request and of its result.</summary>
public static class AgeGateKeys
{
    public const string ClosedAction = "CLOSED_ACTION";
    public const string OpenedAction = "OPENED_ACTION";
    public const string MaxAttempts = "MAX_ATTEMPTS";
    public const string SaveBirthYear = "SAVE_BIRTHYEAR";
    public const string ShowChallengeMessage = "SHOW_CHALLENGE_MESSAGE";
    public const string ShowTitle = "SHOW_TITLE";
    public const string ShowCloseButton = "SHOW_CLOSE_MESSAGE";
    public const string ShowResultMessage = "SHOW_RESULT_MESSAGE";
    public const string ShowNoteMessage = "SHOW_NOTE_MESSAGE";
    public const string FullScreenCloseButton = "FULL_SCREEN_CLOSE_BUTTON";
    public const string ChallengeParameters = "CHALLENGE_PARAMETERS";
    public const string NoteMessage = "NOTE_MESSAGE";
    public const string ForceBuilderChallengeType = "FORCE_BUILDER_CHALLENGE_TYPE";
    public const string TitleMessage = "TITLE_MESSAGE";
    public const string ChallengeObserver = "CHALLENGE_OBSERVER";
    public const string ChallengeType = "CHALLENGE_TYPE";

    /// <summary>Names the place that requests the gate, for the configuration's overrides and for analytics.</summary>
    public const string FiringLocation = "AGE_GATE_FIRING_LOCATION";

    /// <summary>Any object; it is returned with the result, unless the player closes the gate.</summary>
    public const string Parameter = "PARAMETER";
    public const string Result = "RESULT";
}
