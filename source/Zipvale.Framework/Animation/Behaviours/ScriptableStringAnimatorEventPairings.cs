using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Animator event assets by text keys. Kept for other games.</summary>
public sealed class ScriptableStringAnimatorEventPairings : DataAsset
{
    internal List<StringEventPair> _stringEventPairs = [];

    /// <summary>Returns the pair with exactly this key, or an empty pair.</summary>
    public StringEventPair Find(string key) => _stringEventPairs.Find(pair => pair.Key == key);

    public readonly record struct StringEventPair(
        string? Key,
        ScriptableAnimatorStateEvent? AnimatorStateEvent,
        ScriptableAnimatorStateMachineEvent? AnimatorStateMachineEvent
    );
}
