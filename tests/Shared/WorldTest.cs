using Zipvale.Engine;

namespace Zipvale.Tests;

/// <summary>A test that gets an empty world and drives its frames by hand.</summary>
public abstract class WorldTest : IDisposable
{
    protected WorldTest()
    {
        Application.Restart();
        if (Resources.Folders.Count == 0)
        {
            Resources.UseFolders(ProgramFolders.Assets);
        }

        Log.Written += Keep;
    }

    /// <summary>What was logged during the test, as "Type: text".</summary>
    protected List<string> Logged { get; } = [];

    protected static void Frame(float seconds = 0.1f) => Application.RunFrame(seconds);

    public void Dispose()
    {
        Log.Written -= Keep;
        Application.Restart();
        GC.SuppressFinalize(this);
    }

    private void Keep(LogType type, string text) => Logged.Add($"{type}: {text}");
}
