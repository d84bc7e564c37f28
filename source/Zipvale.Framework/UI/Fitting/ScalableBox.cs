using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A box of two caps and a middle piece that grows with its content.</summary>
public class ScalableBox : Component
{
    /// <summary>Space around the content, as a fraction of the content's size.</summary>
    public float ExtraPct = 0.2f;

    /// <summary>Size of the content at the start, in the box's own units; 0 leaves the pieces as they are.</summary>
    public float DefaultSize;

    public SceneObject? LeftPiece;
    public SceneObject? MiddlePiece;
    public SceneObject? RightPiece;

    /// <summary>A child of the middle piece that marks where the moving cap belongs.</summary>
    public Transform? ExpendAnchor;

    public bool IsExpendingRight = true;

    /// <summary>Whether the middle piece stretches its texture instead of repeating it.</summary>
    public bool StretchTexture;

    public bool ExpandVertically;

    // In the box's own units. Stored, because the middle piece of a copy is stretched already.
    [Stored]
    private float _initialSize;

    [Stored]
    private float _middleSize;

    /// <param name="contentSize">The content's size in the world at present.</param>
    public void UpdateBoxSize(float contentSize) => Fit(InOwnUnits(new Vector3(contentSize)));

    protected override void Start()
    {
        base.Start();
        if (_middleSize == 0 && DefaultSize > 0)
        {
            Fit(DefaultSize);
        }
    }

    private void Fit(float contentSize)
    {
        using var size = Transform.AtFullSize();
        if (_middleSize == 0)
        {
            _initialSize = SizeOf(LeftPiece) + SizeOf(RightPiece);
            _middleSize = SizeOf(MiddlePiece);
        }

        if (MiddlePiece == null || _middleSize == 0)
        {
            return;
        }

        var scale = Math.Max(0, ((1 + ExtraPct) * contentSize - _initialSize) / _middleSize);
        if (!StretchTexture && scale > 0)
        {
            scale = MathF.Ceiling(scale);
            var material = MiddlePiece.GetComponentInChildren<Renderer>(true)!.Material;
            material.MainTextureScale = new Vector2(scale, material.MainTextureScale.Y);
        }

        MiddlePiece.Transform.LocalScale = MiddlePiece.Transform.LocalScale with { X = scale };
        var moved = IsExpendingRight ? RightPiece : LeftPiece;
        if (moved != null && ExpendAnchor != null)
        {
            moved.Transform.Position = ExpendAnchor.Position;
        }
    }

    private float SizeOf(SceneObject? piece) =>
        InOwnUnits(piece.OrNull()?.GetComponentInChildren<Renderer>(true).OrNull()?.Bounds.Size ?? default);

    private float InOwnUnits(Vector3 size) => Transform.SizeToLocal(size)[ExpandVertically ? 1 : 0];
}
