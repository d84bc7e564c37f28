using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Draws the video into a texture. A resize replaces the texture: code that shows it listens to
/// <see cref="VideoTarget.Modified"/>.
/// </summary>
public sealed class RenderTextureVideoTarget : VideoTarget
{
    internal RenderTexture? _texture;

    public override VideoRenderMode RenderMode => VideoRenderMode.RenderTexture;

    public RenderTexture? TargetTexture
    {
        get => _texture.OrNull();
        set => SetTargetTexture(value);
    }

    public void SetTargetTexture(RenderTexture? texture)
    {
        _texture = texture;
        NotifyModified();
    }

    public override Vector2 GetTargetSize() =>
        TargetTexture is { } texture ? new Vector2(texture.Width, texture.Height) : Vector2.Zero;

    public override void SetScaledSize(Vector2 size)
    {
        // The size is rounded down, so without this tolerance the texture would shrink a little at every frame.
        if (TargetTexture is { } old && Vector2.Abs(size - GetTargetSize()) is { X: >= 2 } or { Y: >= 2 })
        {
            SetTargetTexture(new RenderTexture((int)size.X, (int)size.Y, old.HasDepth));
            old.Release();
        }
    }
}
