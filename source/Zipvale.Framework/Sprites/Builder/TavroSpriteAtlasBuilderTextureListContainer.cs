/*
 * Wraps a list of source pictures with lookup, removal and a sort by name that respects numbers.
 * `SortByName` hands each pair to `CompareTextureName`, which settles missing names itself and
 * leaves the rest to `NaturalSort`. That splits both names into runs, pads the numbers with zeros
 * and compares the results as plain text.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Zipvale.Framework;

/// <summary>The source pictures of an atlas, or of a group within it.</summary>
[Serializable]
public partial class TavroSpriteAtlasBuilderTextureListContainer
{
    public List<TavroSpriteAtlasBuilderTextureInfo> TextureInfos = [];

    public int Count => TextureInfos.Count;

    public TavroSpriteAtlasBuilderTextureInfo this[int index]
    {
        get => TextureInfos[index];
        set => TextureInfos[index] = value;
    }

    /// <summary>Sorts pictures without a name first, and the others by name.</summary>
    public static int CompareTextureName(
        TavroSpriteAtlasBuilderTextureInfo? a,
        TavroSpriteAtlasBuilderTextureInfo? b
    ) =>
        (string.IsNullOrEmpty(a?.Name), string.IsNullOrEmpty(b?.Name)) switch
        {
            (true, true) => 0,
            (true, false) => -1,
            (false, true) => 1,
            _ => NaturalSort(a!.Name, b!.Name),
        };

    /// <summary>Compares numbers in the texts as numbers: icon2 comes before icon10.</summary>
    public static int NaturalSort(string string1, string string2)
    {
        var (runs1, runs2) = (Runs().Matches(string1), Runs().Matches(string2));
        // Both names need the same width, or the padded numbers would not line up. For icon2 and
        // icon10 the longest run is icon, so the width is 4 and icon0002 is compared with
        // icon0010. `DefaultIfEmpty` gives 0 when both texts are empty, where `Max` would throw.
        var width = runs1.Concat(runs2).Select(static run => run.Length).DefaultIfEmpty().Max();
        return string.Compare(Padded(runs1, width), Padded(runs2, width), StringComparison.CurrentCulture);
    }

    public void Clear() => TextureInfos.Clear();

    public void RemoveAt(int index) => TextureInfos.RemoveAt(index);

    public void RemoveRange(int index, int count) => TextureInfos.RemoveRange(index, count);

    public int FindIndex(Predicate<TavroSpriteAtlasBuilderTextureInfo> predicate) => TextureInfos.FindIndex(predicate);

    /// <summary>
    /// Compares the whole path, including case. `Add` does not check for duplicates, so ask here
    /// first.
    /// </summary>
    public bool Contains(string path) => TextureInfos.Exists(info => info.TexturePath == path);

    public void Add(string path) => AddTextureInfo(new TavroSpriteAtlasBuilderTextureInfo(path));

    public void AddTextureInfo(TavroSpriteAtlasBuilderTextureInfo info) => TextureInfos.Add(info);

    /// <summary>Removes the first that matches.</summary>
    public void Remove(Predicate<TavroSpriteAtlasBuilderTextureInfo> predicate)
    {
        if (FindIndex(predicate) is >= 0 and var index)
        {
            RemoveAt(index);
        }
    }

    /// <summary>
    /// The sort is not stable: pictures that compare as equal may change places.
    /// </summary>
    public void SortByName() => TextureInfos.Sort(CompareTextureName);

    public void SetOverlapForAll(bool overlap) => TextureInfos.ForEach(info => info.OverlapVertices = overlap);

    /// <summary>
    /// Leading zeros are dropped before padding, so icon02 and icon2 compare as equal. Text, and
    /// numbers above 2147483647, fail to parse and stay unchanged.
    /// </summary>
    private static string Padded(MatchCollection runs, int width) =>
        string.Concat(
            runs.Select(run =>
                int.TryParse(run.Value, NumberStyles.None, CultureInfo.InvariantCulture, out var number)
                    ? number.ToString(CultureInfo.InvariantCulture).PadLeft(width, '0')
                    : run.Value
            )
        );

    /// <summary>Matches runs of digits, and the text between them.</summary>
    [GeneratedRegex(@"\d+|\D+")]
    private static partial Regex Runs();
}
