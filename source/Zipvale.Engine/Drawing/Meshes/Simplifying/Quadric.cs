using System.Numerics;

namespace Zipvale.Engine;

/// <summary>A set of weighted planes, from which the distance of any point is computed in constant time.</summary>
internal struct Quadric
{
    // Doubles: the terms are large and nearly cancel each other.
    private double _xx,
        _xy,
        _xz,
        _yy,
        _yz,
        _zz,
        _x,
        _y,
        _z,
        _constant,
        _weight;

    public void AddPlane(Vector3 point, Vector3 normal, double weight)
    {
        double x = normal.X,
            y = normal.Y,
            z = normal.Z;
        var offset = -(x * point.X + y * point.Y + z * point.Z);
        _xx += weight * x * x;
        _xy += weight * x * y;
        _xz += weight * x * z;
        _yy += weight * y * y;
        _yz += weight * y * z;
        _zz += weight * z * z;
        _x += weight * x * offset;
        _y += weight * y * offset;
        _z += weight * z * offset;
        _constant += weight * offset * offset;
        _weight += weight;
    }

    public void Add(in Quadric other)
    {
        _xx += other._xx;
        _xy += other._xy;
        _xz += other._xz;
        _yy += other._yy;
        _yz += other._yz;
        _zz += other._zz;
        _x += other._x;
        _y += other._y;
        _z += other._z;
        _constant += other._constant;
        _weight += other._weight;
    }

    /// <summary>The root mean square distance from the planes; 0 without any.</summary>
    public readonly float DistanceTo(Vector3 point)
    {
        double x = point.X,
            y = point.Y,
            z = point.Z;
        var sum =
            x * (_xx * x + 2 * (_xy * y + _xz * z + _x))
            + y * (_yy * y + 2 * (_yz * z + _y))
            + z * (_zz * z + 2 * _z)
            + _constant;
        return sum > 0 && _weight > 0 ? (float)Math.Sqrt(sum / _weight) : 0;
    }
}
