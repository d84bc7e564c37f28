using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Raises one event of a list at the chosen moments; none is repeated before all have been raised.</summary>
public class RandomScriptableEventInvoker : AnimatorBehaviour
{
    internal List<ScriptableEvent?> _events = [];
    internal StateCallbackFlags _flags;

    private readonly List<ScriptableEvent?> _discarded = [];
    private List<ScriptableEvent?>? _options;
    private Random? _random;

    public static void InvokeRandom(Random random, List<ScriptableEvent?> options, List<ScriptableEvent?> discards)
    {
        ArgumentNullException.ThrowIfNull(random);
        ArgumentNullException.ThrowIfNull(options);
        ArgumentNullException.ThrowIfNull(discards);
        if (options.Count == 0)
        {
            return;
        }

        var drawn = Dice.Pick(options);
        options.Remove(drawn);
        discards.Add(drawn);
        if (options.Count == 0)
        {
            options.AddRange(discards);
            options.Shuffle(random);
            discards.Clear();
        }

        drawn.OrNull()?.Invoke();
    }

    private protected override void OnCallback(StateCallbackFlags moment, Animator animator)
    {
        if ((_flags & moment) != 0)
        {
            // The list may be shared with the other animators of the controller.
            _options ??= [.. _events];
            InvokeRandom(_random ??= new Random(Dice.Range(0, int.MaxValue)), _options, _discarded);
        }
    }
}
