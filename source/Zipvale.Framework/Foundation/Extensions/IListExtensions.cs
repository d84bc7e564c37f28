/*
 * Adds random picking, shuffling, sorting and copying to lists known only by their interface.
 * Shuffle and Sort change the list in place, while GetRandom and ToArray leave it as it is. Sort
 * works through a rented temporary list, because the interface has no sort of its own.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

public static class IListExtensions
{
    /// <summary>A random element, from the game's random generator; the type's default for an empty list.</summary>
    public static T? GetRandom<T>(this IList<T> self)
    {
        ThrowIfMissing(self);
        return self.Count == 0 ? default : self[Dice.Range(0, self.Count)];
    }

    /// <summary>Shuffles with a new random generator, independent of the game's seeded one.</summary>
    public static void Shuffle<T>(this IList<T> self) => Shuffle(self, new Random());

    public static void Shuffle<T>(this IList<T> self, Random random)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(random);
        // Walks down from the end and swaps each element with one at or before it; the bound i + 1
        // lets an element stay put, which an even shuffle needs.
        for (var i = self.Count - 1; i > 0; i--)
        {
            var j = random.Next(i + 1);
            (self[i], self[j]) = (self[j], self[i]);
        }
    }

    public static void Sort<T>(this IList<T> self, IComparer<T>? comparer = null)
    {
        ArgumentNullException.ThrowIfNull(self);
        using var sorted = TemporaryList<T>.Rent();
        sorted.Items.AddRange(self);
        sorted.Items.Sort(comparer);
        // Cleared only after the sort has succeeded, so a comparer that throws leaves the list
        // unchanged.
        self.Clear();
        foreach (var element in sorted.Items)
        {
            self.Add(element);
        }
    }

    public static T[] ToArray<T>(this IList<T> self)
    {
        ThrowIfMissing(self);
        var array = new T[self.Count];
        self.CopyTo(array, 0);
        return array;
    }

    private static void ThrowIfMissing<T>(IList<T> self)
    {
        if (self is null)
        {
            throw new ArgumentOutOfRangeException(nameof(self));
        }
    }
}
