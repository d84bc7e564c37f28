using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Showcases;

/// <summary>Lets a ball run along the curve of an ease, rest, and hop back to the beginning.</summary>
internal sealed class EaseRunner : Component
{
    internal Ease _ease;
    internal Transform _ball = null!;
    internal AudioClip? _note;

    /// <summary>Extra seconds before each run, so that neighbours follow each other like a wave.</summary>
    internal float _wait;

    private Sequence? _run;

    /// <summary>A point of the curve on its tile.</summary>
    internal static Vector3 PlaceAt(Ease ease, float x, float z) =>
        new(x * 0.76f - 0.38f, Easing.Evaluate(ease, x) * 0.5f - 0.19f, z);

    /// <summary>Runs at once, with a note.</summary>
    public void Answer()
    {
        GetComponent<AudioSource>()!.PlayOneShot(_note);
        _run?.Kill();
        Run(0);
        Transform.PunchScale(new Vector3(0.16f), 0.5f, 6);
    }

    protected override void OnCreate()
    {
        AddComponent<AudioSource>();
        Run(_wait);
    }

    private void Run(float wait)
    {
        _ball.LocalPosition = PlaceAt(_ease, 0, -0.2f);
        _run = new Sequence(this);
        _run.AppendInterval(0.3f + wait)
            .Append(Tweens.Float(0, 1, 1.5f, x => _ball.LocalPosition = PlaceAt(_ease, x, -0.2f)).SetEase(Ease.Linear))
            .AppendInterval(0.5f)
            .Append(_ball.MoveLocalTo(PlaceAt(_ease, 0, -0.2f), 0.45f).SetEase(Ease.InOutCubic))
            .Insert(wait + 2.3f, _ball.MoveLocalZTo(-0.5f, 0.22f).SetLoops(2, LoopKind.BackAndForth))
            .AppendInterval(0.6f - wait / 2)
            .OnComplete(() => Run(wait));
    }
}
