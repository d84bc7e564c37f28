using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// Keeps the mask of two materials where an anchor is, and as large as the anchor's own scale. Kept for other games.
/// </summary>
public sealed class WorldMaskClipPositionUpdater : Component
{
    public const string MASK_CENTER_NAME = "_MaskCenter";
    public const string MASK_SIZE_NAME = "_MaskSize";

    internal Transform _worldAnchor = null!;
    internal Material _ulRenderer = null!;
    internal Material _olRenderer = null!;

    protected override void Update()
    {
        base.Update();
        SetMask(_ulRenderer);
        SetMask(_olRenderer);
    }

    private void SetMask(Material material)
    {
        material.SetVector(MASK_CENTER_NAME, new Vector4(_worldAnchor.Position.XY(), 0, 0));
        material.SetVector(MASK_SIZE_NAME, new Vector4(_worldAnchor.LocalScale.XY(), 0, 0));
    }
}
