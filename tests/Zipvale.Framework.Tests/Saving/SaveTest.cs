using System.Text;
using System.Text.Json.Nodes;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Saving;

/// <summary>A test with an empty save store that can be ended and started again.</summary>
public abstract class SaveTest : WorldTest
{
    protected static SaveManager Store => SaveManager.Instance;

    protected static string SaveFile => Path.Combine(DataFolder, "files/SaveManager/appSaveFile.ssf");

    protected static string BackupFile => SaveFile + "backup";

    /// <summary>The types of the events in the queue for analytics.</summary>
    protected static IEnumerable<string> Reported =>
        SaveManagerTelemetry.QueuedEvents.Select(static queued => queued.Parameters["eventType"]);

    /// <summary>Ends the program as a user does, and starts it again.</summary>
    protected static void QuitAndStart()
    {
        Application.End();
        Start();
    }

    /// <summary>Starts with what is on disk, as after a crash.</summary>
    protected static void CrashAndStart()
    {
        Application.Restart();
        Start();
    }

    protected static void Edit(string path, Action<JsonNode> change)
    {
        var content = JsonNode.Parse(File.ReadAllText(path))!;
        change(content);
        File.WriteAllText(path, content.ToJsonString(), Encoding.UTF8);
    }

    private static void Start()
    {
        Preferences.Open(DataFolder);
        SaveManager.PrewarmInstance();
    }
}
