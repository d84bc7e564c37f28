namespace Zipvale.Framework;

/// <summary>A challenge whose answer is typed, and judged as soon as it has enough digits.</summary>
public abstract class TypedChallenge(AgeGateViewUi? ui) : AgeGateChallenge(ui), IAnswerableChallenge
{
    public string Answer { get; protected set; } = "";

    public override bool IsValidResponse(string input) => input == Answer;

    protected override bool IsComplete(string input) => input.Length > 0 && input.Length == Answer.Length;
}
