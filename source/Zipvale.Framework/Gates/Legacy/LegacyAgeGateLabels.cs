/*
 * Maps the label properties that a gate expects onto text meshes. Each property reads and writes
 * through `GetValue` and `SetValue`, which also decide whether the mesh is visible.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The texts of a <see cref="LegacyAgeGateView"/>, which has no top, middle or bottom title.</summary>
public sealed class LegacyAgeGateLabels : Component, IAgeGateLabels
{
    /// <summary>
    /// The meshes are handed in by the view that adds this component; one that is left null reads
    /// as empty text.
    /// </summary>
    internal TextMesh? _challengePromptText;
    internal TextMesh? _titleText;
    internal TextMesh? _userInputText;
    internal TextMesh? _detailedMessage;

    public string? ChallengePrompt
    {
        get => GetValue(_challengePromptText);
        set => SetValue(_challengePromptText, value);
    }

    public string? Title
    {
        get => GetValue(_titleText);
        set => SetValue(_titleText, value);
    }

    public string? UserInput
    {
        get => GetValue(_userInputText);
        set => SetValue(_userInputText, value);
    }

    public string? DetailedMessage
    {
        get => GetValue(_detailedMessage);
        set => SetValue(_detailedMessage, value);
    }

    public string? TopTitle
    {
        // Reads as empty and ignores writes, so that callers can set every title without asking
        // which kind of labels they have.
        get => "";
        set { }
    }

    public string? MiddleTitle
    {
        get => "";
        set { }
    }

    public string? BottomTitle
    {
        get => "";
        set { }
    }

    private static string GetValue(TextMesh? label) => label.OrNull()?.Text ?? "";

    private static void SetValue(TextMesh? label, string? text)
    {
        // Null or empty text hides the label, and other text shows it again.
        AgeGateViewUi.Show(!string.IsNullOrEmpty(text), label);
        label.OrNull()?.Text = text ?? "";
    }
}
