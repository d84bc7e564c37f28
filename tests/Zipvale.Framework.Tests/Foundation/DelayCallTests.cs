/*
 * Exercises delayed calls by letting them write words into a shared list and checking which words
 * have arrived after a given number of frames. Say builds the callbacks, Frame moves the world on,
 * and Recorded joins and empties the list, so an assertion sees what ran since the previous one.
 * The tests cover one-frame calls, calls timed in seconds, cancelling by number or tag, failing
 * callbacks and the range of call numbers.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Foundation;

public class DelayCallTests : WorldTest
{
    private readonly List<string> _recorded = [];

    private Action Say(string word) => () => _recorded.Add(word);

    private string Recorded()
    {
        // Reading also clears, so calling this twice in a row gives the words once. Keep the order
        // of calls in the tests when changing them.
        var recorded = string.Join(" ", _recorded);
        _recorded.Clear();
        return recorded;
    }

    private class Caller : Component
    {
        public Action? Early;
        public Action? Late;

        protected override void Update() => Early?.Invoke();

        protected override void AfterFrameUpdate() => Late?.Invoke();
    }

    [Fact]
    public void OneFrameCallsComeAFrameAfterTheyWereSeen()
    {
        // A pending call keeps DelayCall subscribed to the frame loop, ahead of the component that is added next.
        DelayCall.BySeconds(10, Say("never"));
        Frame();
        // The component acts after DelayCall within the frame. A request made in Update during
        // frame 1 runs in frame 2, while one made in AfterFrameUpdate of frame 1 runs in frame 3.
        var caller = new SceneObject("caller").AddComponent<Caller>();
        caller.Early = () => DelayCall.ByOneFrame(Say("early"));
        caller.Late = () => DelayCall.ByOneFrame(Say("late"));
        Frame();
        // Without this, the component would request both calls again in the frames that follow and
        // spoil the later checks.
        EngineObject.DestroyNow(caller);
        Assert.Equal("", Recorded());
        Frame();
        Assert.Equal("early", Recorded());
        Frame();
        Assert.Equal("late", Recorded());
    }

    [Fact]
    public void AFailureEndsNoOtherCall()
    {
        var gone = new SceneObject("gone");
        DelayCall.ByOneFrame(Say("a"));
        // The inner call is requested while the others are being run, so "d" comes in a later
        // frame, after "c".
        DelayCall.ByOneFrame(() => DelayCall.ByOneFrame(Say("d")));
        DelayCall.ByOneFrame(() => gone.SetActive(false));
        DelayCall.ByOneFrame(Say("c"));
        // The object dies before its call is due, so SetActive fails inside the third callback.
        // "c" must still run, and the failure must leave a single log entry.
        EngineObject.DestroyNow(gone);
        Frame();
        Frame();
        Frame();
        Assert.Equal("a c d", Recorded());
        Assert.Contains("has been destroyed. Make sure you cancel", Assert.Single(Logged));
    }

    [Fact]
    public void TimedCallsFollowScaledTime()
    {
        var first = DelayCall.BySeconds(0.2f, Say("a"));
        // Numbers are handed out consecutively. A delay of 0 is due even while time stands still,
        // and the call it adds, also with delay 0, runs within the same frame.
        Assert.Equal(first + 1, DelayCall.BySeconds(0, () => DelayCall.BySeconds(0, Say("inner"))));
        DelayCall.BySeconds(0.1f, () => throw new InvalidOperationException("oops"));
        Time.Scale = 0;
        Frame();
        Assert.Equal("inner", Recorded());
        // A frame at scale 1 is long enough for the 0.1 second call but not for the 0.2 second
        // one, which needs the second such frame.
        Time.Scale = 1;
        Frame();
        Assert.Equal("", Recorded());
        Assert.Equal(2, Logged.Count);
        Frame();
        Assert.Equal("a", Recorded());
        // A call that has run can no longer be cancelled by its number.
        Assert.False(DelayCall.CancelWithID(first));
    }

    [Fact]
    public void TimedCallsCanBeCancelled()
    {
        var call = DelayCall.BySeconds(0.1f, Say("a"));
        DelayCall.BySeconds(0.1f, Say("b"), "tag");
        DelayCall.BySeconds(0.1f, Say("c"), "tag");
        DelayCall.BySeconds(0.1f, Say("d"), "");
        Assert.True(DelayCall.CancelWithID(call));
        Assert.True(DelayCall.CancelWithTag("tag"));
        Assert.False(DelayCall.CancelWithTag("tag"));
        Assert.False(DelayCall.CancelWithTag(""));
        Frame();
        Assert.Equal("d", Recorded());
    }

    [Fact]
    public void ACallMayCancelItselfAndBeginAnother()
    {
        void BeginAnew()
        {
            // Cancelling has to come before the new call, which carries the same tag and would
            // otherwise be cancelled with it. The running call removes its own entry here.
            DelayCall.CancelWithTag("tag");
            DelayCall.BySeconds(0, Say("again"), "tag");
        }

        DelayCall.BySeconds(0, BeginAnew, "tag");
        Frame();
        Frame();
        Assert.Equal("again", Recorded());
    }

    [Fact]
    public void NumbersBeginAnewAtOne()
    {
        var last = 0;
        // The loop makes 65536 requests, one more than there are numbers from 1 to 65535, so the
        // counter must wrap whatever number it starts from. Cancelling at once keeps the pending
        // calls from piling up.
        for (var i = 0; i <= ushort.MaxValue; i++)
        {
            last = DelayCall.BySeconds(1, Say(""));
            Assert.InRange(last, 1, ushort.MaxValue);
            DelayCall.CancelWithID(last);
        }
    }
}
