namespace Zipvale.Framework;

/// <summary>The untyped list that a JSON array decodes to.</summary>
public sealed class ArrayList : List<object?>
{
    public ArrayList() { }

    public ArrayList(int capacity)
        : base(capacity) { }

    public ArrayList(IEnumerable<object?> items)
        : base(items) { }
}
