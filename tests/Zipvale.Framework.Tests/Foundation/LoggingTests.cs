/*
 * Checks the tagged logging calls of Zazoriv and the ConsoleLogger that filters by tag. Calls go
 * through whichever engine logger is set, and Logged collects what comes out. One test swaps that
 * logger for its own and puts it back; another watches a ConsoleLogger directly through its tag
 * events. The last covers turning tag lists into text and back.
 */
using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Foundation;

public class LoggingTests : WorldTest
{
    [Fact]
    public void LinesBearTheirTag()
    {
        // A call without a tag is filed under DEFAULT.
        Zazoriv.Log("hello");
        Zazoriv.LogWarning("Flow", "careful");
        Zazoriv.LogErrorFormat("Flow", "{0} left", 1.5);
        Assert.Equal(["Log: DEFAULT: hello", "Warning: Flow: careful", "Error: Flow: 1.5 left"], Logged);
        // A placeholder with no matching argument throws to the caller.
        Assert.Throws<FormatException>(() => Zazoriv.LogFormat("Flow", "{1}", 1));
    }

    [Fact]
    public void ExceptionsNeedATagLoggerThatLetsThemThrough()
    {
        Zazoriv.LogException("Flow", new InvalidOperationException("a"));
        // With the logger in place at the start, exceptions are dropped.
        Assert.Empty(Logged);
        var logger = new ConsoleLogger([], []);
        ConsoleLogger.SetEngineLogger(logger);
        try
        {
            Zazoriv.LogException("Flow", new InvalidOperationException("b"));
            // Tags are matched without regard to case, so this silences "Flow" for exceptions and
            // plain lines alike. "Other" was never listed and still gets through, leaving "b" and
            // "e".
            logger.SetTagEnabled("FLOW", false);
            Zazoriv.LogException("Flow", "c");
            Zazoriv.Log("Flow", "d");
            Zazoriv.LogExceptionFormat("Other", "{0}", "e");
        }
        finally
        {
            // The engine logger is shared, so it must be restored even when an assertion fails, or
            // later tests would log through this one.
            ConsoleLogger.ResetEngineLogger();
        }

        Assert.Equal(2, Logged.Count);
        Assert.Contains("b", Logged[0]);
        Assert.Contains("e", Logged[1]);
    }

    [Fact]
    public void ATagLoggerReportsChangesOfItsTags()
    {
        var recorded = new List<string>();
        var logger = new ConsoleLogger(["old"], ["silent"]);
        logger.TagAdded += (_, tag) => recorded.Add("added " + tag);
        logger.TagEnabled += (_, tag) => recorded.Add("enabled " + tag);
        logger.TagDisabled += (_, tag) => recorded.Add("disabled " + tag);
        logger.TagRemoved += (_, tag) => recorded.Add("removed " + tag);
        // The first use of a tag reports it as added, even when its line is suppressed.
        logger.Log("silent", "nobody hears this");
        // A tag first met here is reported as added, not as enabled.
        logger.SetTagEnabled("new", true);
        logger.SetTagEnabled("Old", false);
        // Already disabled, so no event follows. The second RemoveTag below is silent for the same
        // reason: nothing changes.
        logger.SetTagEnabled("old", false);
        logger.SetTagEnabled("old", true);
        logger.RemoveTag("old");
        logger.RemoveTag("old");
        Assert.Equal(["added silent", "added new", "disabled Old", "enabled old", "removed old"], recorded);
        Assert.Empty(Logged);
        Assert.Equal(["silent", "new"], logger.Tags);
    }

    [Fact]
    public void TagListsTravelAsText()
    {
        // Names are trimmed, blank ones left out, and a comma follows each name, the last
        // included. Reading accepts commas, semicolons and blanks as separators, also several in a
        // row.
        Assert.Equal("a,b,", Zazoriv.Serialize(["a", " ", "b "]));
        Assert.Equal(["a", "b", "c", "d"], Zazoriv.Deserialize("a, b;c  d"));
    }
}
