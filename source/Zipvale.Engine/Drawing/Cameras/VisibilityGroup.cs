using System.Numerics;

namespace Zipvale.Engine;

public readonly record struct BoundingSphere(Vector3 Center, float Radius);

/// <summary>One sphere of a <see cref="VisibilityGroup"/> has entered or left the camera's view.</summary>
public readonly record struct VisibilityEvent(int Index, bool IsVisible);

/// <summary>
/// Watches whether a camera sees some spheres, once a frame after the cameras have moved. Its owner disposes of it.
/// </summary>
public sealed class VisibilityGroup : IDisposable
{
    private static readonly List<VisibilityGroup> s_all = [];

    private readonly Camera _camera;
    private readonly BoundingSphere[] _spheres;
    private readonly bool[] _isVisible;
    private Action<VisibilityEvent>? _changed;

    /// <summary>Checks at once, so that the first query is right; only later changes are reported.</summary>
    public VisibilityGroup(Camera camera, IEnumerable<BoundingSphere> spheres, Action<VisibilityEvent> changed)
    {
        (_camera, _spheres) = (camera, [.. spheres]);
        _isVisible = new bool[_spheres.Length];
        Look();
        _changed = changed;
        s_all.Add(this);
    }

    public bool IsAnyVisible => _isVisible.AsSpan().Contains(true);

    public void Dispose()
    {
        _changed = null;
        s_all.Remove(this);
    }

    internal static void RunFrame()
    {
        using var groups = TemporaryList<VisibilityGroup>.Of(s_all);
        foreach (var group in groups.Items)
        {
            try
            {
                group.Look();
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }
    }

    private void Look()
    {
        if (_camera == null)
        {
            return;
        }

        var frustum = new Frustum(_camera.ViewProjection);
        for (var i = 0; i < _spheres.Length; i++)
        {
            if (frustum.Sees(_spheres[i]) != _isVisible[i])
            {
                _isVisible[i] = !_isVisible[i];
                _changed?.Invoke(new VisibilityEvent(i, _isVisible[i]));
            }
        }
    }
}
