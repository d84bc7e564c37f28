/*
 * Plays the tween made by `_act` in an endless round: Perform restores the starting pose, builds a
 * sequence, and is called again when it completes. OnCreate begins this after `_wait`, while
 * Answer plays the sound and restarts the round at once.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Showcases;

/// <summary>Does its act over and over, and at once when touched.</summary>
internal sealed class Acrobat : Component
{
    internal Func<Transform, Tween> _act = null!;
    internal AudioClip? _sound;
    internal float _wait;
    internal float _pause = 2.2f;

    private Tween? _running;
    private (Vector3 Position, Quaternion Rotation) _home;

    public void Answer()
    {
        GetComponent<AudioSource>()!.PlayOneShot(_sound);
        Perform();
    }

    protected override void OnCreate()
    {
        AddComponent<AudioSource>();
        _home = (Transform.Position, Transform.Rotation);
        Tweens.Delay(_wait, Perform, this);
    }

    private void Perform()
    {
        _running?.Kill();
        // The acts aim relative to the pose they find, so one cut short would otherwise shift the
        // next.
        Transform.SetPositionAndRotation(_home.Position, _home.Rotation);
        Transform.LocalScale = Vector3.One;
        var act = new Sequence(this).Append(_act(Transform)).AppendInterval(_pause);
        _running = act.OnComplete(Perform);
    }
}
