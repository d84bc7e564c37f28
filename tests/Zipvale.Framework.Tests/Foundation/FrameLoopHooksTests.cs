/*
 * Checks how callbacks are hooked into the phases of the frame loop, and how UpdateRunner passes
 * its steps on as events. Small marker types act as keys for adding and removing, and the
 * callbacks append letters to a string that shows what ran and in which order. The hooks belong to
 * the static loop, so the tests take out what they put in.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Foundation;

public class FrameLoopHooksTests : WorldTest
{
    private class First;

    private class Last;

    /// <summary>
    /// Stands for a type that is no phase of the loop. Adding to it is accepted without an
    /// exception, and its callback never runs.
    /// </summary>
    private class NoPhase;

    [Fact]
    public void SystemsJoinAndLeaveAPhase()
    {
        var ran = "";
        FrameLoopHooks.AddSubsystem<UpdatePhase>(typeof(Last), () => ran += "c");
        FrameLoopHooks.AddSubsystem<UpdatePhase>(typeof(Last), () => ran += "d");
        // Index 0 puts "b" ahead of "c" and "d", which were added earlier. "a" still comes first,
        // because its phase runs before Update.
        FrameLoopHooks.InsertSubsystem<UpdatePhase>(typeof(First), 0, () => ran += "b");
        FrameLoopHooks.AddSubsystem<PreUpdatePhase>(typeof(First), () => ran += "a");
        FrameLoopHooks.AddSubsystem<NoPhase>(typeof(First), () => ran += "!");
        Frame();
        Assert.Equal("abcd", ran);

        FrameLoopHooks.RemoveSubsystem<UpdatePhase>(typeof(First));
        // One call removes one entry, the earliest with that key. Last was added twice, so "c"
        // goes, "d" runs once more, and a further removal is needed at the end.
        FrameLoopHooks.RemoveSubsystem<UpdatePhase>(typeof(Last));
        FrameLoopHooks.RemoveSubsystem<PreUpdatePhase>(typeof(First));
        Frame();
        Assert.Equal("abcdd", ran);
        FrameLoopHooks.RemoveSubsystem<UpdatePhase>(typeof(Last));
    }

    [Fact]
    public void APlaceOutsideTheListIsRefused()
    {
        foreach (var index in (int[])[-1, 1000])
        {
            Assert.Throws<ArgumentOutOfRangeException>(
                "index",
                () => FrameLoopHooks.InsertSubsystem<UpdatePhase>(typeof(First), index, static () => { })
            );
        }
    }

    [Fact]
    public void TheRunnerOutlivesTheWorldAndHandsItsStepsOn()
    {
        UpdateRunner.CreateInstance();
        var runner = UpdateRunner.Instance;
        // The runner must survive the restart as the same instance.
        Application.Restart();
        Assert.Same(runner, UpdateRunner.Instance);

        var steps = "";
        // Kept in variables because -= needs the same delegate that was added; a second, identical
        // lambda would not match.
        Action update = () => steps += "u";
        Action late = () => steps += "l";
        UpdateRunner.UpdateCallback += update;
        UpdateRunner.AfterFrameUpdateCallback += late;
        Frame();
        UpdateRunner.UpdateCallback -= update;
        UpdateRunner.AfterFrameUpdateCallback -= late;
        Frame();
        Assert.Equal("ul", steps);
    }
}
