using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Comparing, copying and writing the documents of configurations.</summary>
public static class JsonFileExtensions
{
    /// <summary>
    /// Whether two documents are equal, whatever the order of their keys. Values under <see cref="JsonFile.HashKey"/>
    /// are ignored at every depth.
    /// </summary>
    public static bool IsEqualByValue(this JsonFile? self, JsonFile? other) =>
        self == other || self != null && other != null && self.Values.IsEqualByValue(other.Values);

    /// <inheritdoc cref="IsEqualByValue(JsonFile?, JsonFile?)"/>
    public static bool IsEqualByValue(this Hashtable? self, Hashtable? other)
    {
        if (ReferenceEquals(self, other))
        {
            return true;
        }

        if (self is null || other is null || CountWithoutHash(self) != CountWithoutHash(other))
        {
            return false;
        }

        foreach (var (key, value) in self)
        {
            if (key != JsonFile.HashKey && !(other.TryGetValue(key, out var match) && AreEqual(value, match)))
            {
                return false;
            }
        }

        return true;
    }

    /// <inheritdoc cref="IsEqualByValue(JsonFile?, JsonFile?)"/>
    public static bool IsEqualByValue(this ArrayList? self, ArrayList? other)
    {
        if (ReferenceEquals(self, other))
        {
            return true;
        }

        if (self is null || other is null || self.Count != other.Count)
        {
            return false;
        }

        for (var i = 0; i < self.Count; i++)
        {
            if (!AreEqual(self[i], other[i]))
            {
                return false;
            }
        }

        return true;
    }

    /// <summary>Writes the document in readable form; does nothing when the disk is full.</summary>
    public static void WriteFile(this JsonFile self, string path)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(path);
        if (
            path.Length > 0
            && CoreServices.TryGet<IHardwareService>(out var hardware)
            && hardware.TryGetDevice<IStorage>(out var storage)
            && storage.HasDiskSpace
        )
        {
            try
            {
                SafeFile.WriteText(path, TavroJson.JSONEncode(self.Values, humanReadable: true) ?? "");
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                // The file is only a copy for testers, so the program can continue without it.
                Log.Exception(exception);
            }
        }
    }

    public static JsonFile Clone(this JsonFile self)
    {
        ArgumentNullException.ThrowIfNull(self);
        return DataAsset.Create<JsonFile>(copy => (copy.FileKey, copy.Values) = (self.FileKey, self.Values.Clone()!));
    }

    public static Hashtable? Clone(this Hashtable? self) =>
        self is null ? null : new Hashtable(self.Select(entry => KeyValuePair.Create(entry.Key, Copy(entry.Value))));

    public static ArrayList? Clone(this ArrayList? self) => self is null ? null : new ArrayList(self.Select(Copy));

    private static int CountWithoutHash(Hashtable table) => table.Count - (table.ContainsKey(JsonFile.HashKey) ? 1 : 0);

    private static bool AreEqual(object? one, object? other) =>
        one switch
        {
            Hashtable table => other is Hashtable otherTable && table.IsEqualByValue(otherTable),
            ArrayList list => other is ArrayList otherList && list.IsEqualByValue(otherList),
            _ => Equals(one, other),
        };

    private static object? Copy(object? value) =>
        value switch
        {
            Hashtable table => table.Clone(),
            ArrayList list => list.Clone(),
            _ => value,
        };
}
