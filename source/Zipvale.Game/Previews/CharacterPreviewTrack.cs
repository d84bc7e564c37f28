/*
 * Feeds a track piece's materials the distances at which they fade. Init collects one material
 * from each fading renderer and must run first, because UpdateFadeProperty loops over that
 * collection and does nothing while it is empty. The caller then passes the four fade anchors
 * again whenever the piece has moved. The collected materials are destroyed together with the
 * piece.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>One piece of the track that slides past beneath a previewed train. It fades where the view ends.</summary>
public sealed class CharacterPreviewTrack : Component
{
    private static readonly int s_frontFadeStart = Shader.PropertyId("_FrontFadeStartDistance");
    private static readonly int s_frontFadeEnd = Shader.PropertyId("_FrontFadeEndDistance");
    private static readonly int s_backFadeStart = Shader.PropertyId("_BackFadeStartDistance");
    private static readonly int s_backFadeEnd = Shader.PropertyId("_BackFadeEndDistance");

    /// <summary>The piece's ends along its x axis.</summary>
    internal Transform _startAnchor = null!;
    internal Transform _endAnchor = null!;

    /// <summary>The renderers that fade, each along its own z axis.</summary>
    internal List<Renderer> _fadingRenderers = [];

    private readonly List<Material> _cachedMaterials = [];
    private float? _length;
    private bool _isInit;

    /// <summary>
    /// Measured on the first read and then kept, so moving the anchors later has no effect. Anchors
    /// at x -15 and 15 give 30.
    /// </summary>
    public float Length => _length ??= MathF.Abs(_endAnchor.LocalPosition.X - _startAnchor.LocalPosition.X);

    public void Init()
    {
        if (!_isInit)
        {
            _isInit = true;
            _cachedMaterials.AddRange(_fadingRenderers.Select(static renderer => renderer.Material));
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _cachedMaterials.ForEach(Destroy);
        _cachedMaterials.Clear();
    }

    public void UpdateFadeProperty(Transform frontStart, Transform frontEnd, Transform backStart, Transform backEnd)
    {
        for (var i = 0; i < _cachedMaterials.Count; i++)
        {
            // Both lists are matched by index, so _fadingRenderers must keep its order and size
            // after Init.
            var (material, part) = (_cachedMaterials[i], _fadingRenderers[i].Transform);
            material.SetFloat(s_frontFadeStart, GetDistanceOf(frontStart.Position, part));
            material.SetFloat(s_frontFadeEnd, GetDistanceOf(frontEnd.Position, part));
            material.SetFloat(s_backFadeStart, GetDistanceOf(backStart.Position, part));
            material.SetFloat(s_backFadeEnd, GetDistanceOf(backEnd.Position, part));
        }
    }

    public static float GetDistanceOf(Vector3 point, Transform part) => part.PointToLocal(point).Z;
}
