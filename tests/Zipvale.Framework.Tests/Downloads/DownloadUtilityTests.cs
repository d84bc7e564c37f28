using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Downloads;

public sealed class DownloadUtilityTests : WorldTest
{
    [Fact]
    public void AStopwatchCountsWholeUnitsOfTheDevicesClock()
    {
        var start = new DateTime(2026, 1, 1, 0, 0, 0, 900, DateTimeKind.Utc);
        var (seconds, milliseconds) = (new DurationTracker(), new DurationTracker());
        SetClock(start);
        seconds.Begin();
        milliseconds.BeginInMilliseconds();
        SetClock(start.AddMilliseconds(200));

        Assert.Equal([1, 1, 200], [seconds.CurrentTimeElapsed(), seconds.End(), milliseconds.EndInMilliseconds()]);
        Assert.Equal(Timestamp.GetUnixTimestamp(), seconds.End());
    }

    [Fact]
    public void TheStructureFlattensToDottedKeysAndAReloadReplacesThem()
    {
        var structure = DataAsset.Create<StructureConfiguration>();
        structure.LoadFromJsonFile(Json("""{"old": {"bundle": "a"}}"""));
        structure.LoadFromJsonFile(Json("""{"top": "b", "levels": {"one": {"bundle": "c", "size": 3}, "map": "d"}}"""));

        Assert.Equal(["levels.map", "levels.one.bundle"], structure);
        Assert.Equal(("c", ""), (structure["levels.one.bundle"], structure["old.bundle"]));
    }

    [Fact]
    public void OnlyTextsArePaths()
    {
        var paths = DataAsset.Create<PathsConfiguration>();
        paths.LoadFromJsonFile(
            Json("""{":hash": "c0ffee", "maps": "Bundles/maps", "empty": "", "nested": {"a": "b"}}""")
        );

        Assert.Equal(["maps"], paths);
    }

    private static JsonFile Json(string text)
    {
        var path = Path.Combine(DataFolder, "document.json");
        File.WriteAllText(path, text);
        var file = DataAsset.Create<JsonFile>();
        file.Initialize(path);
        return file;
    }
}
