/*
 * Wraps a list of animators so that one call sets the same trigger on them in list order. Entries
 * may be null and still count towards Count and the indexes. The other members pass straight to
 * the inner list, with its rules for bad indexes and duplicates.
 */
using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Animators that are triggered together.</summary>
[Serializable]
public sealed class AnimatorList : IList<Animator?>
{
    private readonly List<Animator?> _items;

    public AnimatorList() => _items = [];

    public AnimatorList(IEnumerable<Animator?> collection)
    {
        ArgumentNullException.ThrowIfNull(collection);
        // Copies the entries, so later changes to the given collection do not reach this list.
        _items = [.. collection];
    }

    public int Count => _items.Count;

    public bool IsReadOnly => false;

    public Animator? this[int index]
    {
        get => _items[index];
        set => _items[index] = value;
    }

    public void SetTrigger(int id)
    {
        // An animator listed twice is triggered twice. Adding or removing entries during the loop
        // makes the enumerator throw.
        foreach (var animator in _items)
        {
            // Skips empty entries so that the rest are still triggered.
            animator.OrNull()?.SetTrigger(id);
        }
    }

    public void Add(Animator? item) => _items.Add(item);

    public void Clear() => _items.Clear();

    public bool Contains(Animator? item) => _items.Contains(item);

    public void CopyTo(Animator?[] array, int arrayIndex) => _items.CopyTo(array, arrayIndex);

    public bool Remove(Animator? item) => _items.Remove(item);

    public int IndexOf(Animator? item) => _items.IndexOf(item);

    public void Insert(int index, Animator? item) => _items.Insert(index, item);

    public void RemoveAt(int index) => _items.RemoveAt(index);

    public IEnumerator<Animator?> GetEnumerator() => _items.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
