using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Draws from a list in random order; nothing repeats before everything was drawn once.</summary>
public sealed class ProbabilityShuffleBag<T>
{
    private readonly List<T> _originalList;
    private readonly List<T> _currentList;

    public ProbabilityShuffleBag(IEnumerable<T> possibilities)
    {
        _originalList = [.. possibilities];
        _currentList = [.. _originalList];
        if (_originalList.Count == 0)
        {
            Log.Error("There are no elements added to the Probability Shuffle Bag!!!");
        }
    }

    /// <summary>Returns the type's default if the bag has no possibilities.</summary>
    public T? GetNext()
    {
        if (_currentList.Count == 0)
        {
            _currentList.AddRange(_originalList);
        }

        // Uses the game's random source, so that a seed reproduces a run.
        var next = _currentList.GetRandom();
        _currentList.Remove(next!);
        return next;
    }
}
