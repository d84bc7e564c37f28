using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>A node of a model, which moves as its <see cref="ModelMove"/> defines.</summary>
internal sealed class MovingPart(ModelMove move, Transform node)
{
    private readonly Vector3 _position = node.LocalPosition;
    private readonly Quaternion _rotation = node.LocalRotation;
    private readonly Vector3 _scale = node.LocalScale;
    private float _time = Dice.Value * move.Every;

    /// <summary>Current progress of a part that opens or extends, or the angle in degrees of one that looks.</summary>
    private float _reached;

    public ModelMove Move { get; } = move;

    /// <summary>
    /// Moves the part by one frame, at a pace from 0 (at rest) to 1 and more. Parts that open or extend do so while the
    /// pace is above 0, and go back at 0. For eyelids, the pace is how far they are shut.
    /// </summary>
    public void Step(float pace, float wheelTurn = 0)
    {
        _time += Time.DeltaTime * pace / Move.Every;
        var swing = MathF.Sin(_time * MathF.Tau);
        switch (Move.Kind)
        {
            case "spin":
                node.LocalRotation = _rotation * Rotations.About(Move.Direction, _time * Move.Amount * 360);
                break;
            case "sway":
                node.LocalRotation = _rotation * Rotations.About(Move.Direction, swing * Move.Amount * pace);
                break;
            case "hop":
                node.LocalPosition = _position + Move.Direction * (MathF.Abs(swing) * Move.Amount * pace);
                break;
            case "grow":
                node.LocalScale = _scale * (1 + MathF.Abs(swing) * Move.Amount * pace);
                break;
            case "crank":
                var (sine, cosine) = MathF.SinCos(wheelTurn);
                node.LocalPosition = _position + new Vector3(0, Move.Amount * (1 - cosine), -Move.Amount * sine);
                break;
            case "blink":
                node.LocalRotation = _rotation * Rotations.FromEuler(pace * Move.Amount, 0, 0);
                break;
            case "open":
                node.LocalRotation = _rotation * Rotations.About(Move.Direction, Move.Amount * Reach(pace));
                break;
            case "slide":
                node.LocalPosition = _position + Move.Direction * (Move.Amount * Reach(pace));
                break;
            case "rise":
                node.LocalPosition = _position - Move.Direction * (Move.Amount * (1 - Reach(pace)));
                break;
        }
    }

    /// <summary>Turns towards a point, as far as the part can.</summary>
    public void LookAt(Vector3 target)
    {
        // The angle about the axis, measured from the direction in which the part looks at rest.
        var axis = Move.Direction;
        var parent = node.Parent!;
        var way = Vector3.Transform(parent.PointToLocal(target) - _position, Quaternion.Inverse(_rotation));
        var angle = axis.Y != 0 ? MathF.Atan2(way.X, way.Z) * axis.Y : -MathF.Atan2(way.Y, way.Z) * axis.X;
        var wanted = Math.Clamp(float.RadiansToDegrees(angle), -Move.Amount, Move.Amount);
        _reached += (wanted - _reached) * MathF.Min(Time.DeltaTime * 5 / Move.Every, 1);
        node.LocalRotation = _rotation * Rotations.About(axis, _reached);
    }

    private float Reach(float pace)
    {
        _reached = Interpolation.MoveTowards(_reached, pace > 0 ? 1 : 0, Time.DeltaTime / Move.Every);
        return _reached * _reached * (3 - 2 * _reached);
    }
}
