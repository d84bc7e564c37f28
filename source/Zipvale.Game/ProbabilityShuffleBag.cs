using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Draws from a list in random order, and takes none again before all have come.</summary>
public sealed class ProbabilityShuffleBag<T>(IReadOnlyList<T> possibilities)
{
    private readonly List<T> _rest = new(possibilities.Count);

    public T GetNext()
    {
        if (_rest.Count == 0)
        {
            _rest.AddRange(possibilities);
        }

        var index = Dice.Range(0, _rest.Count);
        var next = _rest[index];
        _rest.RemoveAt(index);
        return next;
    }
}
