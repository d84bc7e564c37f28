namespace Zipvale.Framework;

/// <summary>A challenge with exactly one right input.</summary>
public interface IAnswerableChallenge
{
    string Answer { get; }
}
