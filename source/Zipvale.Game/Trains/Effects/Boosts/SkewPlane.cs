/*
 * Bends a mesh by letting control points overwrite its vertices after each frame. Initialize hands
 * every row of the grid to one control point and makes the ends transparent; before that,
 * AfterFrameUpdate does nothing. The points write into one common array, which then goes to the
 * mesh as a whole.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>A grid whose rows of vertices follow control points, so that a flat sheet can bend along the track.</summary>
public class SkewPlane : Component
{
    /// <summary>Numbers of transparent vertices at the two ends of the sheet.</summary>
    private const int ClearAtStart = 11;
    private const int ClearAtEnd = 10;

    internal MeshFilter _meshFilter = null!;

    /// <summary>One for each row.</summary>
    internal List<SkewPlaneControlPoint> _controlPoints = [];

    /// <summary>Segments across and along.</summary>
    internal Vector2 _planeDimensions = new(10, 10);
    internal bool _initializeOnCreate;

    private bool _isInitialized;
    private int _vertexCount;
    /// <summary>
    /// Starts as a copy of the mesh's vertices, but each frame overwrites it, so it does not
    /// preserve the flat shape.
    /// </summary>
    private Vector3[] _initialVertices = [];

    public Mesh? SharedMesh => _meshFilter.SharedMesh;
    public IReadOnlyList<SkewPlaneControlPoint> ControlPoints => _controlPoints;

    protected override void OnCreate()
    {
        // Without the flag the owner has to call Initialize, as WaterBoostVFX does.
        if (_initializeOnCreate)
        {
            Initialize();
        }
    }

    protected override void AfterFrameUpdate()
    {
        if (!_isInitialized)
        {
            return;
        }

        foreach (var point in _controlPoints)
        {
            point.UpdateVertices(_initialVertices);
        }

        _meshFilter.Mesh.Vertices = _initialVertices;
    }

    public void Initialize()
    {
        var mesh = _meshFilter.Mesh;
        _initialVertices = mesh.Vertices.ToArray();
        _vertexCount = _initialVertices.Length;
        var (across, along) = ((int)_planeDimensions.X, (int)_planeDimensions.Y);
        for (var row = 0; row <= along; row++)
        {
            // With 10 segments each way a row has 11 vertices: row 0 owns 0 to 10, row 1 owns 11
            // to 21 and row 10 owns 110 to 120. The list needs a control point for each row, here
            // 11, or the lookup throws.
            _controlPoints[row].Initialize(this, row * (along + 1), row * (along + 1) + across);
        }

        var colors = new Color32[_vertexCount];
        for (var i = 0; i < _vertexCount; i++)
        {
            // Of 121 vertices, 0 to 10 and 111 to 120 get alpha 0.
            colors[i] = Color.White.WithAlpha(i < ClearAtStart || i >= _vertexCount - ClearAtEnd ? 0 : 1);
        }

        mesh.Colors = colors;
        _isInitialized = true;
    }

    public void Reset() => _controlPoints.ForEach(static point => point.Reset());
}
