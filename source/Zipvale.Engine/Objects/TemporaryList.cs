namespace Zipvale.Engine;

/// <summary>A pooled list, returned at the end of a `using`, so that hot paths allocate none.</summary>
public readonly struct TemporaryList<T> : IDisposable
{
    private static readonly Stack<List<T>> s_free = new();

    private TemporaryList(List<T> items) => Items = items;

    public List<T> Items { get; }

    public static TemporaryList<T> Rent() => new(s_free.TryPop(out var items) ? items : []);

    public static TemporaryList<T> Of(List<T> source)
    {
        var copy = Rent();
        copy.Items.AddRange(source);
        return copy;
    }

    public void Dispose()
    {
        Items.Clear();
        s_free.Push(Items);
    }
}
