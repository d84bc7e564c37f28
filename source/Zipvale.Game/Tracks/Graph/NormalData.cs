using System.Numerics;

namespace Zipvale.Game;

/// <summary>
/// A key that defines how a path leans at one distance from its start. Between two keys, the lean changes evenly.
/// </summary>
[Serializable]
public sealed class NormalData : IComparable<NormalData>
{
    /// <summary>World units from the path's start.</summary>
    internal float _distance;

    /// <summary>Euler angles in degrees: z is the lean, provided that y is the path's heading at this point.</summary>
    internal Vector3 _normal = Vector3.UnitY;

    /// <summary>Whether this is the first or the last key, which stay at the ends of the path.</summary>
    internal bool _isLocked;

    /// <summary>The distance as a share of the path's length. Inner keys keep it when the length changes.</summary>
    internal float _ratio;

    public NormalData() { }

    public NormalData(bool isLocked) => _isLocked = isLocked;

    public NormalData(float distance, Vector3 normal) => (_distance, _normal) = (distance, normal);

    public float Distance => _distance;

    public Vector3 Normal
    {
        get => _normal;
        set => _normal = value;
    }

    public void SetAngle(Vector3 angles) => _normal = angles;

    public void SetAngle(float lean) => _normal.Z = lean;

    public int CompareTo(NormalData? other) => other is null ? 1 : _distance.CompareTo(other._distance);
}
