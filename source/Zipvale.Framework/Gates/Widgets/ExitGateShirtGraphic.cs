/*
 * Swaps the picture of a shirt and sets how opaque it is, leaving the rest of its colour alone.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The picture on the T-shirt of its button.</summary>
public sealed class ExitGateShirtGraphic : Component
{
    internal TUIImage? _targetImage;

    public void SetSprite(Texture? texture)
    {
        _targetImage.OrNull()?.SetTexture(texture);
        // Undoes an earlier fade, which would otherwise carry over to the new picture.
        SetAlpha(1);
    }

    public void SetAlpha(float alpha) => _targetImage.OrNull()?.Color = _targetImage!.Color.WithAlpha(alpha);
}
