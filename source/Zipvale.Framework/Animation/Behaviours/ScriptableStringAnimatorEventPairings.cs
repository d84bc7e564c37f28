using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Animator event assets by text keys. Kept for other games.</summary>
public sealed class ScriptableStringAnimatorEventPairings : DataAsset
{
    internal List<StringEventPair> _stringEventPairs = [];

    /// <summary>An empty pair when none has exactly that key.</summary>
    public StringEventPair Find(string key) => _stringEventPairs.Find(pair => pair.Key == key);

    public readonly record struct StringEventPair(
        string? Key,
        ScriptableAnimatorStateEvent? AnimatorStateEvent,
        ScriptableAnimatorStateMachineEvent? AnimatorStateMachineEvent
    );
}
