using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content.Landscape;

/// <summary>
/// A part of a track that winds round a middle more than once, such as up a hill. A turn is the angle about that middle
/// since the spiral's start, in degrees, in the direction of the race.
/// </summary>
internal sealed class Spiral
{
    private const float Step = 4;

    private readonly List<(float Turn, float Radius, float Height)> _points = [];
    private readonly float _startAngle;
    private readonly float _direction;

    /// <summary>The middle of the last round becomes the middle of the whole spiral.</summary>
    public Spiral(TrackPlan plan, float from, float to)
    {
        _direction = MathF.Sign(plan.Stretches[plan.RowAt(to - 1)].Turn);
        Middle = MiddleOf(plan, to);
        var (turn, before) = (0f, 0f);
        for (var place = from; place <= to; place += Step)
        {
            var position = plan.At(place).Position;
            var offset = new Vector2(position.X, position.Z) - Middle;
            var angle = float.RadiansToDegrees(MathF.Atan2(offset.X, offset.Y));
            if (_points.Count == 0)
            {
                _startAngle = angle;
            }
            else
            {
                turn += MathF.IEEERemainder((angle - before) * _direction, 360);
            }

            before = angle;
            _points.Add((turn, offset.Length(), position.Y));
        }

        Turns = turn;
    }

    public Vector2 Middle { get; }

    /// <summary>The angle of the whole spiral, in degrees.</summary>
    public float Turns { get; }

    /// <summary>Returns the track's distance from the middle, and its height.</summary>
    public (float Radius, float Height) At(float turn)
    {
        var after = _points.FindIndex(point => point.Turn >= turn);
        if (after <= 0)
        {
            return after == 0 ? (_points[0].Radius, _points[0].Height) : (_points[^1].Radius, _points[^1].Height);
        }

        var (a, b) = (_points[after - 1], _points[after]);
        var ratio = Interpolation.InverseLerp(a.Turn, b.Turn, turn);
        return (Interpolation.Lerp(a.Radius, b.Radius, ratio), Interpolation.Lerp(a.Height, b.Height, ratio));
    }

    /// <summary>The horizontal direction from the middle outwards.</summary>
    public Vector3 Outwards(float turn)
    {
        var (x, z) = MathF.SinCos(float.DegreesToRadians(_startAngle + _direction * turn));
        return new Vector3(x, 0, z);
    }

    public Vector3 Point(float turn, float radius, float height) =>
        new Vector3(Middle.X, height, Middle.Y) + Outwards(turn) * radius;

    /// <summary>Returns the mean position of the last round, sampled every few degrees of turn.</summary>
    private static Vector2 MiddleOf(TrackPlan plan, float to)
    {
        const int Samples = 72;
        var (sum, count, turned) = (Vector2.Zero, 0, 0f);
        var forward = plan.At(to - 1).Forward;
        for (var place = to - 1; count < Samples; place -= 1)
        {
            var at = plan.At(place);
            turned += (at.Forward with { Y = 0 }).AngleTo(forward with { Y = 0 });
            forward = at.Forward;
            if (turned >= count * 360f / Samples)
            {
                sum += new Vector2(at.Position.X, at.Position.Z);
                count++;
            }
        }

        return sum / count;
    }
}
