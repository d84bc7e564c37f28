namespace Zipvale.Framework;

public static class ArrayListExtensions
{
    /// <summary>A typed copy of a decoded list; an element of another type is an error.</summary>
    public static List<T> ToList<T>(this ArrayList self)
    {
        ArgumentNullException.ThrowIfNull(self);
        var list = new List<T>(self.Count);
        foreach (var element in self)
        {
            if (element is null && default(T) is not null)
            {
                throw new InvalidCastException($"The list holds null, which is no {typeof(T).Name}.");
            }

            list.Add((T)element!);
        }

        return list;
    }
}
