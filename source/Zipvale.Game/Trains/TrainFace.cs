using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The moods that a train's mouth can show.</summary>
public enum Mood
{
    Smile,
    Laugh,
    Surprise,
}

/// <summary>Lets a train look about and change its mood. <see cref="VehicleMotion"/> makes it blink.</summary>
public sealed class TrainFace : Component
{
    /// <summary>How far the eyes turn, in degrees.</summary>
    private const float Reach = 26;

    private readonly List<(Transform Eye, Quaternion AtRest)> _eyes = [];
    private readonly List<(Transform Brow, Vector3 AtRest)> _brows = [];
    private Vector3 _glance;
    private float _untilGlance;
    private Mood _mood;
    private float _moodLeft;

    /// <summary>The object that the eyes follow. If it is null, they wander.</summary>
    public Transform? Target { get; set; }

    /// <summary>Shows a mood for a while, then smiles again.</summary>
    public void Show(Mood mood, float seconds)
    {
        (_mood, _moodLeft) = (mood, seconds);
        Refresh();
    }

    protected override void OnCreate()
    {
        foreach (var side in (string[])["L", "R"])
        {
            if (Transform.Find("Eye." + side) is { } eye)
            {
                _eyes.Add((eye, eye.LocalRotation));
            }

            if (Transform.Find("Brow." + side) is { } brow)
            {
                _brows.Add((brow, brow.LocalPosition));
            }
        }

        Refresh();
    }

    protected override void Update()
    {
        if (_moodLeft > 0 && (_moodLeft -= Time.DeltaTime) <= 0)
        {
            _mood = Mood.Smile;
            Refresh();
        }

        var look = Target == null ? Wander() : LookAt(Target.Position);
        foreach (var (eye, rest) in _eyes)
        {
            // Eyes jump from one thing to the next, but not within a single frame.
            eye.LocalRotation = Quaternion.Slerp(
                eye.LocalRotation,
                rest * Rotations.FromEuler(look),
                MathF.Min(Time.DeltaTime * 14, 1)
            );
        }
    }

    private Vector3 Wander()
    {
        _untilGlance -= Time.DeltaTime;
        if (_untilGlance <= 0)
        {
            _untilGlance = Dice.Range(0.7f, 2.6f);
            _glance = Dice.Value < 0.45f ? Vector3.Zero : new Vector3(Dice.Range(-8f, 8f), Dice.Range(-18f, 18f), 0);
        }

        return _glance;
    }

    private Vector3 LookAt(Vector3 point)
    {
        var direction = Transform.PointToLocal(point) - (_eyes.Count > 0 ? _eyes[0].Eye.LocalPosition : Vector3.Zero);
        var side = float.RadiansToDegrees(MathF.Atan2(direction.X, direction.Z));
        var height = float.RadiansToDegrees(MathF.Atan2(direction.Y, MathF.Abs(direction.Z)));
        return new Vector3(-Math.Clamp(height, -Reach, Reach), Math.Clamp(side, -Reach, Reach), 0);
    }

    private void Refresh()
    {
        foreach (var mood in Enum.GetValues<Mood>())
        {
            Transform.Find("Mouth." + mood).OrNull()?.SceneObject.SetActive(mood == _mood);
        }

        foreach (var (brow, rest) in _brows)
        {
            brow.LocalPosition = rest + new Vector3(0, _mood == Mood.Smile ? 0 : 0.07f, 0);
        }
    }
}
