using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Moves along a line of points in a loop: back and forth, or from the first to the last and again.</summary>
public sealed class Wanderer : Component
{
    internal List<Vector3> _way = [];

    /// <summary>Duration from one end of the path to the other.</summary>
    internal float _seconds = 10;

    /// <summary>The radius of a ball, which rolls back and forth; 0 for an object that moves one way only.</summary>
    internal float _ballRadius;

    /// <summary>Whether the object keeps its rotation, instead of facing the way it moves.</summary>
    internal bool _isUpright;

    /// <summary>
    /// Progress along the path: 0 to 1 in the first run, 1 to 2 in the second. The initial value is the start position.
    /// </summary>
    internal float _share;

    private Vector3 _size;

    protected override void OnCreate()
    {
        base.OnCreate();
        _size = Transform.LocalScale;
    }

    protected override void Update()
    {
        base.Update();
        _share = (_share + Time.DeltaTime / _seconds) % 2;
        if (_ballRadius > 0)
        {
            Roll();
        }
        else
        {
            Slide(_share % 1);
        }
    }

    private void Roll()
    {
        var before = Transform.Position;
        Transform.Position = At((1 - MathF.Cos(MathF.PI * _share)) / 2);
        var move = (Transform.Position - before) with { Y = 0 };
        if (move != Vector3.Zero)
        {
            var angle = float.RadiansToDegrees(move.Length() / _ballRadius);
            Transform.Rotation = Quaternion.Normalize(
                Rotations.About(Vector3.Cross(Vector3.UnitY, move), angle) * Transform.Rotation
            );
        }
    }

    private void Slide(float share)
    {
        Transform.Position = At(share);
        if (!_isUpright)
        {
            Transform.LookAt(At(share + 0.01f));
        }

        Transform.LocalScale = _size * Math.Clamp(MathF.Min(share, 0.99f - share) * 20, 0.001f, 1);
    }

    private Vector3 At(float share)
    {
        var place = Math.Clamp(share, 0, 1) * (_way.Count - 1);
        var index = Math.Min((int)place, _way.Count - 2);
        return Vector3.Lerp(_way[index], _way[index + 1], place - index);
    }
}
