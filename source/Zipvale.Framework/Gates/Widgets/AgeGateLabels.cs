/*
 * Gives a gate access to its labels as plain strings, so that callers need not know which labels
 * exist on a canvas. Every string property goes through GetValue and SetValue, which accept a
 * missing label. Setting a text also decides whether its label is visible.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The texts of a gate on a canvas.</summary>
public sealed class AgeGateLabels : Component, IAgeGateLabels
{
    internal TUIText? _bottomTitleText;
    internal TUIText? _challengePromptText;
    internal TUIText? _detailedMessage;
    internal TUIText? _middleTitleText;
    internal TUIText? _titleText;
    internal TUIText? _topTitleText;
    internal TUIText? _userInputText;

    public TUIText? TitleText => _titleText;

    public TUIText? TopTitleText => _topTitleText;

    public string? BottomTitle
    {
        get => GetValue(_bottomTitleText);
        set => SetValue(_bottomTitleText, value);
    }

    public string? ChallengePrompt
    {
        get => GetValue(_challengePromptText);
        set => SetValue(_challengePromptText, value);
    }

    public string? DetailedMessage
    {
        get => GetValue(_detailedMessage);
        set => SetValue(_detailedMessage, value);
    }

    public string? MiddleTitle
    {
        get => GetValue(_middleTitleText);
        set => SetValue(_middleTitleText, value);
    }

    public string? Title
    {
        get => GetValue(_titleText);
        set => SetValue(_titleText, value);
    }

    public string? TopTitle
    {
        get => GetValue(_topTitleText);
        set => SetValue(_topTitleText, value);
    }

    public string? UserInput
    {
        get => GetValue(_userInputText);
        set => SetValue(_userInputText, value);
    }

    /// <summary>
    /// A missing label reads as an empty text, the same as a label without a value.
    /// </summary>
    private static string GetValue(TUIText? label) => label.OrNull()?.Value ?? "";

    private static void SetValue(TUIText? label, string? text)
    {
        // Null and "" both hide the label, and any other text shows it again, so callers clear a
        // line by setting it to null. A text of spaces counts as a text and stays visible.
        AgeGateViewUi.Show(!string.IsNullOrEmpty(text), label);
        label.OrNull()?.SetValue(text);
    }
}
