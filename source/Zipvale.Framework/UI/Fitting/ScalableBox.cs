using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A box of two caps and a middle piece that grows with its content.</summary>
public class ScalableBox : Component
{
    /// <summary>Space around the content, as a fraction of the content's size.</summary>
    public float ExtraPct = 0.2f;

    /// <summary>Size of the content at the start; 0 leaves the pieces as they are.</summary>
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

    /// <summary>The scale in the world at the start, to which sizes of the content refer: the box may be growing.</summary>
    private float _scale;

    // In the box's own units. Stored, because the middle piece of a copy is stretched already.
    [Stored]
    private float _initialSize;

    [Stored]
    private float _middleSize;

    private float CurrentScale => MathF.Abs(Transform.WorldScale.X);

    public void UpdateBoxSize(float contentSize)
    {
        using var size = Transform.AtFullSize();
        TakeScale();
        if (_middleSize == 0)
        {
            _initialSize = SizeOf(LeftPiece) + SizeOf(RightPiece);
            _middleSize = SizeOf(MiddlePiece);
        }

        if (MiddlePiece == null || _middleSize == 0)
        {
            return;
        }

        var scale = Math.Max(0, ((1 + ExtraPct) * contentSize / _scale - _initialSize) / _middleSize);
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

    protected override void OnCreate()
    {
        base.OnCreate();
        using var size = Transform.AtFullSize();
        TakeScale();
    }

    protected override void Start()
    {
        base.Start();
        if (_middleSize == 0 && DefaultSize > 0)
        {
            UpdateBoxSize(DefaultSize);
        }
    }

    private void TakeScale()
    {
        if (_scale == 0)
        {
            _scale = CurrentScale;
        }
    }

    private float SizeOf(SceneObject? piece)
    {
        var size = piece.OrNull()?.GetComponentInChildren<Renderer>(true).OrNull()?.Bounds.Size ?? default;
        return (ExpandVertically ? size.Y : size.X) / CurrentScale;
    }
}
