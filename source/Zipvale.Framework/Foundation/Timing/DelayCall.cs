using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Runs callbacks a frame later, or after a delay in scaled time. Only the latter can be cancelled.</summary>
public static class DelayCall
{
    /// <summary>Finished entries are reused, so that regular calls allocate nothing.</summary>
    private static readonly List<TimeDelayedCall> s_timeDelayedCalls = new(5);

    private static List<Action> s_delayedInvoke = [];
    private static List<Action> s_queuedDelayedInvoke = [];
    private static bool s_delayedSubscribed;
    private static bool s_timedCallsUpdateSubscribed;
    private static bool s_subscribed;

    static DelayCall() => Application.WorldEmptied += Clear;

    /// <summary>The callback runs in the next frame or the one after it, never in this one.</summary>
    public static void ByOneFrame(Action callback)
    {
        s_queuedDelayedInvoke.Add(callback);
        s_delayedSubscribed = true;
        JoinFrameLoop();
    }

    /// <summary>Runs the callback after a delay; returns the id with which the call can be cancelled.</summary>
    public static int BySeconds(float length, Action callback, string? tag = null)
    {
        var call = s_timeDelayedCalls.Find(static call => call.IsComplete);
        if (call is null)
        {
            call = new TimeDelayedCall();
            s_timeDelayedCalls.Add(call);
        }

        call.Begin(length, callback, tag);
        s_timedCallsUpdateSubscribed = true;
        JoinFrameLoop();
        return call.ID;
    }

    /// <summary>Cancels a call; returns false when there is no pending call with that id.</summary>
    public static bool CancelWithID(int callID)
    {
        foreach (var call in s_timeDelayedCalls)
        {
            if (!call.IsComplete && call.ID == callID)
            {
                call.End();
                return true;
            }
        }

        return false;
    }

    /// <summary>Cancels every pending call with that tag; returns whether there was one.</summary>
    public static bool CancelWithTag(string? tag)
    {
        if (string.IsNullOrEmpty(tag))
        {
            return false;
        }

        var found = false;
        foreach (var call in s_timeDelayedCalls)
        {
            if (!call.IsComplete && call.Tag == tag)
            {
                call.End();
                found = true;
            }
        }

        return found;
    }

    private static void JoinFrameLoop()
    {
        if (!s_subscribed)
        {
            s_subscribed = true;
            FrameLoopHooks.AddSubsystem<UpdatePhase>(typeof(DelayCall), Update);
        }
    }

    private static void Update()
    {
        if (s_timedCallsUpdateSubscribed)
        {
            s_timedCallsUpdateSubscribed = RunTimed();
        }

        if (s_delayedSubscribed)
        {
            RunBatch();
        }

        if (!s_timedCallsUpdateSubscribed && !s_delayedSubscribed)
        {
            FrameLoopHooks.RemoveSubsystem<UpdatePhase>(typeof(DelayCall));
            s_subscribed = false;
        }
    }

    /// <summary>Advances all pending calls, also those that callbacks add; returns whether there were any.</summary>
    private static bool RunTimed()
    {
        var isPending = false;
        for (var i = 0; i < s_timeDelayedCalls.Count; i++)
        {
            if (!s_timeDelayedCalls[i].IsComplete)
            {
                isPending = true;
                s_timeDelayedCalls[i].Tick(Time.DeltaTime);
            }
        }

        return isPending;
    }

    /// <summary>Runs the callbacks of the current batch, then makes those queued meanwhile the next batch.</summary>
    private static void RunBatch()
    {
        foreach (var callback in s_delayedInvoke)
        {
            try
            {
                callback();
            }
            catch (Exception exception)
            {
                LogFailure(callback, exception);
            }
        }

        s_delayedInvoke.Clear();
        (s_delayedInvoke, s_queuedDelayedInvoke) = (s_queuedDelayedInvoke, s_delayedInvoke);
        s_delayedSubscribed = s_delayedInvoke.Count > 0;
    }

    private static void Clear()
    {
        s_timeDelayedCalls.ForEach(static call => call.End());
        s_delayedInvoke.Clear();
        s_queuedDelayedInvoke.Clear();
    }

    private static void LogFailure(Action callback, Exception exception)
    {
        if (exception is DestroyedObjectException)
        {
            var method = callback.Method;
            Log.Error(
                $"The Engine Object assigned to the callback'{method.DeclaringType?.Name}:{method.Name}' Delayed call has been destroyed. Make sure you cancel any requests that you don't need before cleaning up."
            );
        }
        else
        {
            Log.Exception(exception);
        }
    }

    private sealed class TimeDelayedCall
    {
        private static ushort s_nextID;

        private Action? _callback;
        private float _secondsRemaining;

        /// <summary>Whether the call has ended, so that its entry can be reused.</summary>
        public bool IsComplete { get; private set; }

        /// <summary>From 1 to 65535, then again from 1.</summary>
        public int ID { get; private set; }

        public string? Tag { get; private set; }

        public void Begin(float length, Action callback, string? tag)
        {
            _secondsRemaining = length;
            _callback = callback;
            Tag = tag;
            IsComplete = false;
            if (++s_nextID == 0)
            {
                s_nextID = 1;
            }

            ID = s_nextID;
        }

        public void End()
        {
            IsComplete = true;
            _callback = null;
        }

        /// <summary>
        /// Counts down, and runs the callback at the end. Only then is the entry free for another call.
        /// </summary>
        public void Tick(float deltaTime)
        {
            _secondsRemaining -= deltaTime;
            if (_secondsRemaining > 0)
            {
                return;
            }

            var (callback, id) = (_callback!, ID);
            try
            {
                callback();
            }
            catch (Exception exception)
            {
                Log.Error($"Unable to invoke delayed call '{NameOf(callback)}' as an exception was thrown.");
                Log.Exception(exception);
            }

            // A callback that cancels its own call frees this entry, and may have begun another call in it.
            if (ID == id)
            {
                End();
            }
        }

        private static string NameOf(Action callback) =>
#if DEBUG
            $"{callback.Target ?? "Static"}:{callback.Method.DeclaringType?.Name}:{callback.Method.Name}()";
#else
            "[Non-Debug Build]";
#endif
    }
}
