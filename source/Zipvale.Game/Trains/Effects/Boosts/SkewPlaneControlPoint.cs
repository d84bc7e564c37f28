/*
 * Ties a row of transforms to a range of vertex indexes and copies their positions into the
 * plane's vertices. SkewPlane calls Initialize with the range first and UpdateVertices after each
 * frame, while other code moves the row through MainControlPoint.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Controls one row of a <see cref="SkewPlane"/>: each sub-point sets the position of one vertex.</summary>
public class SkewPlaneControlPoint : Component
{
    internal Transform? _mainControlPoint;
    internal List<Transform> _subControlPoints = [];

    /// <summary>
    /// Keyed by transform, so a transform listed twice would keep just its last index.
    /// </summary>
    private readonly Dictionary<Transform, int> _transformToIndex = [];
    private SkewPlane? _skewPlane;
    private Vector3 _initialLocalPosition;
    private Vector3 _initialLocalEulerAngle;

    /// <summary>The transform that moves the whole row.</summary>
    public Transform MainControlPoint => _mainControlPoint != null ? _mainControlPoint : Transform;

    public void Initialize(SkewPlane skewPlane, int startIndex, int endIndex)
    {
        _skewPlane = skewPlane;
        // The end index is included: 11 to 21 takes sub-points 0 to 10. A shorter list throws
        // here.
        for (var i = 0; i <= endIndex - startIndex; i++)
        {
            _transformToIndex[_subControlPoints[i]] = startIndex + i;
        }

        (_initialLocalPosition, _initialLocalEulerAngle) = (Transform.LocalPosition, Transform.LocalEulerAngles);
    }

    /// <summary>Writes the positions of this row into `vertices`, and returns that array.</summary>
    public Vector3[] UpdateVertices(Vector3[] vertices)
    {
        // Mesh vertices are local to the plane, while the sub-points are read in world space.
        // Without a plane the world positions go in unchanged.
        var toPlane = _skewPlane != null ? _skewPlane.Transform.WorldToLocal : Matrix4x4.Identity;
        for (var i = 0; i < _subControlPoints.Count; i++)
        {
            if (_transformToIndex.TryGetValue(_subControlPoints[i], out var index))
            {
                vertices[index] = Vector3.Transform(_subControlPoints[i].Position, toPlane);
            }
            else
            {
                // Reached by sub-points beyond the range given to Initialize; they are logged and
                // change no vertex.
                Zazoriv.Log($"{Name} key not found for index {i}");
            }
        }

        return vertices;
    }

    public void Reset() =>
        (Transform.LocalEulerAngles, Transform.LocalPosition) = (_initialLocalEulerAngle, _initialLocalPosition);
}
