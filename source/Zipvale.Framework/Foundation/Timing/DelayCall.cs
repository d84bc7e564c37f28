using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Runs callbacks a frame later, or after a delay in scaled time. Only the latter can be cancelled.</summary>
public static class DelayCall
{
    /// <summary>Slots are used again and again, so that a call in steady use allocates nothing.</summary>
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

    /// <summary>Returns the id by which the call can be cancelled.</summary>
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

    /// <summary>Whether there was such a call that had not run yet.</summary>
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

    /// <summary>Cancels every pending call of that tag; whether there was one.</summary>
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

    /// <summary>Steps every pending call, also those that a callback adds; whether there was one.</summary>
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

    /// <summary>Runs what the last pass prepared, then prepares what has been queued since.</summary>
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
                // The rest of the batch does not run.
                LogFailure(callback, exception);
                break;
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

        /// <summary>The slot is free.</summary>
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

        /// <summary>The slot stays taken until the callback has returned: what it schedules gets another.</summary>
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

            // A callback that cancels its own call frees the slot, and may have begun another call in it.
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
