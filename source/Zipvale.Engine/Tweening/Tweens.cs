using System.Numerics;
using System.Runtime.InteropServices;

namespace Zipvale.Engine;

/// <summary>Runs all tweens once a frame, in the order in which they were made.</summary>
public static class Tweens
{
    private static readonly List<Tween> s_all = [];
    private static readonly List<Tween> s_pausedTogether = [];

    public static int Count => s_all.Count;

    /// <summary>Tweens a number to another one, through a getter and a setter.</summary>
    public static ValueTween Float(
        Func<float> get,
        Action<float> set,
        float to,
        float seconds,
        EngineObject? target = null
    ) => new ValueTween<float, FloatMath>(target, get, set, to, seconds);

    /// <summary>Runs a number from one value to another and passes each to `step`.</summary>
    public static ValueTween Float(
        float from,
        float to,
        float seconds,
        Action<float> step,
        EngineObject? target = null
    ) => new ValueTween<float, FloatMath>(target, () => from, step, to, seconds);

    public static ValueTween Vector(
        Func<Vector3> get,
        Action<Vector3> set,
        Vector3 to,
        float seconds,
        EngineObject? target = null
    ) => new ValueTween<Vector3, Vector3Math>(target, get, set, to, seconds);

    public static ValueTween Color(
        Func<Color> get,
        Action<Color> set,
        Color to,
        float seconds,
        EngineObject? target = null
    ) => new ValueTween<Color, ColorMath>(target, get, set, to, seconds);

    /// <summary>Calls back after a delay.</summary>
    public static Tween Delay(float seconds, Action callback, EngineObject? target = null) =>
        new Sequence(target).AppendInterval(seconds).OnComplete(callback);

    /// <summary>
    /// Ends every tween of an id at its current value, or after a jump to its end; returns how many. The parts of a
    /// sequence are not found: give the sequence the id.
    /// </summary>
    public static int Kill(object id, bool complete = false)
    {
        var killed = 0;
        for (var i = 0; i < s_all.Count; i++)
        {
            if (s_all[i] is { IsAlive: true, IsNested: false } tween && id.Equals(tween.Id))
            {
                tween.Kill(complete);
                killed++;
            }
        }

        return killed;
    }

    public static bool IsTweening(object id)
    {
        foreach (var tween in CollectionsMarshal.AsSpan(s_all))
        {
            if (tween is { IsPlaying: true, IsNested: false } && id.Equals(tween.Id))
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Pauses every running tween. Those created or started afterwards run.</summary>
    public static void PauseAll()
    {
        foreach (var tween in CollectionsMarshal.AsSpan(s_all))
        {
            if (tween is { IsPlaying: true, IsNested: false })
            {
                tween.Pause();
                s_pausedTogether.Add(tween);
            }
        }
    }

    /// <summary>Resumes only those that <see cref="PauseAll"/> paused.</summary>
    public static void ResumeAll()
    {
        foreach (var tween in s_pausedTogether)
        {
            tween.Play();
        }

        s_pausedTogether.Clear();
    }

    /// <summary>
    /// Keeps <see cref="ResumeAll"/> from resuming a tween that its owner has paused or rewound meanwhile: only the
    /// owner may play it.
    /// </summary>
    internal static void ForgetPause(Tween tween) => s_pausedTogether.Remove(tween);

    internal static void Add(Tween tween) => s_all.Add(tween);

    internal static void RunFrame()
    {
        // Tweens created by a callback start in the next frame.
        var count = s_all.Count;
        for (var i = 0; i < count; i++)
        {
            var tween = s_all[i];
            if (tween.Target is { IsDestroyed: true })
            {
                tween.Kill();
            }

            if (!tween.IsPlaying || tween.IsNested || tween.IsNew)
            {
                continue;
            }

            try
            {
                tween.Advance(tween.IsUnscaled ? Time.UnscaledDeltaTime : Time.DeltaTime);
            }
            catch (Exception exception)
            {
                tween.Kill();
                Log.Exception(exception, tween.Target);
            }
        }

        s_all.RemoveAll(static tween => !tween.IsAlive || tween.IsNested);
    }

    internal static void Clear()
    {
        s_all.Clear();
        s_pausedTogether.Clear();
    }
}
