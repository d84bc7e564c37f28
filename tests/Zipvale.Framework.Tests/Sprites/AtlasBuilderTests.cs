/*
 * Checks the data behind the sprite atlas builder: the order of resolutions and pictures, the move
 * from old settings to new ones, and the refusal of a damaged table. Each test builds its own
 * objects and shares nothing with the others.
 */
using Zipvale.Engine;
using Container = Zipvale.Framework.TavroSpriteAtlasBuilderTextureListContainer;

namespace Zipvale.Framework.Tests.Sprites;

public sealed class AtlasBuilderTests : WorldTest
{
    [Fact]
    public void ResolutionsSortFromTheLargestAndTakeOnlySensibleValues()
    {
        var resolutions = new[] { 1f, 4, 2 }.Select(static scale => new AssetResolution { Scale = scale }).ToList();
        resolutions.Sort();
        Assert.Equal("@4x @2x @1x", string.Join(' ', resolutions));
        (resolutions[0].Scale, resolutions[0].DicingSize) = (0, 1);
        // The scale of 0 assigned above is ignored and leaves 4, and the dicing size of 1 ends as
        // 64.
        Assert.Equal((4, 64), (resolutions[0].Scale, resolutions[0].DicingSize));

        var twin = new AssetResolution { Scale = 4 };
        // The operator compares by value, but Equals tells the two objects apart, so a list search
        // that uses Equals does not take one for the other.
        Assert.True(resolutions[0] == twin);
        Assert.False(resolutions[0].Equals(twin));
    }

    [Fact]
    public void PicturesSortByTheNumbersInTheirNames()
    {
        var pictures = new Container();
        // Digits compare as numbers, so 007 falls between 1 and 9. Plain text order would give
        // frame007, frame1, frame10, frame9.
        foreach (var name in new[] { "frame10", "frame9", "frame1", "", "frame007" })
        {
            pictures.Add($"Icons/{name}.png");
        }

        // An empty name has no number to compare; it must sort first and not fail.
        pictures[3].Name = "";
        pictures.SortByName();
        Assert.Equal(["", "frame1", "frame007", "frame9", "frame10"], pictures.TextureInfos.Select(info => info.Name));
        pictures.Remove(static info => info.Name == "");
        Assert.Equal(4, pictures.Count);
    }

    [Fact]
    public void OldSettingsAreTakenOverOnceAndOutliveACopy()
    {
        var builder = new SceneObject("Atlas").AddComponent<TavroSpriteAtlasBuilder>();
        // Set on the builder itself, the old place. The first check moves the 3 into Settings; the
        // second must neither take the 5 nor reset the colour set in between.
        builder.ScaleFactor = 3;
        builder.CheckSettingsFormat();
        builder.ScaleFactor = 5;
        builder.Settings.DiscardColor = new Color32(1, 2, 3);
        builder.CheckSettingsFormat();

        var copy = builder.Settings.Copy();
        Assert.Equal((3, new Color32(1, 2, 3)), (copy.ScaleFactor, copy.DiscardColor));
        // Reading JSON into existing settings changes only the fields it names, so the scale
        // factor stays 3.
        TavroSpriteAtlasBuildSettings.DeserializeJson("""{"UseDicing": true}""", copy);
        Assert.Equal((3, true), (copy.ScaleFactor, copy.UseDicing));
    }

    [Fact]
    public void AStoredTableOfUnequalListsIsRefused()
    {
        // Keys and values are stored as two lists that belong together by index, so a third key
        // without a value makes the table unusable.
        var table = new DictionaryStringSpriteData { _keys = { "A", "B", "C" }, _values = { new(), new() } };
        var error = Assert.Throws<InvalidDataException>(table.OnAfterDeserialize);
        Assert.StartsWith("There are 3 keys and 2 values after deserialization.", error.Message);
    }
}
