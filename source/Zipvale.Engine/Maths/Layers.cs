namespace Zipvale.Engine;

/// <summary>Names of the 32 layers by which cameras and queries choose objects.</summary>
public static class Layers
{
    public const int Default = 0;

    /// <summary>Every layer.</summary>
    public const int All = -1;

    private static readonly string[] s_names = new string[32];

    static Layers() => s_names[Default] = "Default";

    public static void Name(int layer, string name) => s_names[layer] = name;

    public static string NameOf(int layer) => s_names[layer] ?? "";

    /// <summary>The index of a layer, -1 for an unknown name.</summary>
    public static int Find(string name) => Array.IndexOf(s_names, name);

    /// <summary>The bit mask of the named layers.</summary>
    public static int Mask(params string[] names)
    {
        var mask = 0;
        foreach (var name in names)
        {
            mask |= Find(name) is >= 0 and var layer ? 1 << layer : 0;
        }

        return mask;
    }
}
