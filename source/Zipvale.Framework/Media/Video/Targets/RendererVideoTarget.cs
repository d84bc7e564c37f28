using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Shows the video as a texture of a renderer's material.</summary>
public abstract class RendererVideoTarget : VideoTarget
{
    internal Renderer? Renderer;
    internal string _propertyName = "_MainTexture";

    public override VideoRenderMode RenderMode => VideoRenderMode.MaterialOverride;

    public Renderer? TargetMaterialRenderer => GetRenderer();

    public string TargetMaterialProperty
    {
        get => _propertyName;
        set => _propertyName = value;
    }

    public Renderer? GetRenderer() => Renderer.OrNull();
}

/// <summary>Shows the video on a mesh of one unit by one, so that the mesh's scale is its size.</summary>
public sealed class MeshRendererVideoTarget : RendererVideoTarget
{
    private Transform? _transform;

    public override Vector2 GetTargetSize() => _transform.OrNull()?.LocalScale.AsVector2() ?? Vector2.Zero;

    public override void SetScaledSize(Vector2 size) =>
        _transform.OrNull()?.LocalScale = new Vector3(size, _transform!.LocalScale.Z);

    protected override void OnCreate()
    {
        base.OnCreate();
        _transform = GetRenderer()?.Transform;
    }
}

/// <summary>Stretches a sprite of one unit to fit its rectangle. Nothing shows before the first frame.</summary>
public sealed class SpriteRendererVideoTarget : RendererVideoTarget
{
    private RectTransform? _rectTransform;
    private SpriteRenderer? _spriteRenderer;

    public override Vector2 GetTargetSize() => _rectTransform.OrNull()?.Rect.Size ?? Vector2.Zero;

    public override void SetScaledSize(Vector2 size) => _rectTransform.OrNull()?.LocalScale = new Vector3(size, 0);

    protected override void OnCreate()
    {
        base.OnCreate();
        Initialize();
    }

    private void Initialize()
    {
        _rectTransform = GetRenderer()?.Transform as RectTransform;
        _spriteRenderer = GetRenderer() as SpriteRenderer;
        _rectTransform.OrNull()?.LocalScale = Vector3.Zero;
        _spriteRenderer.OrNull()?.Sprite = CreateSprite();
    }

    private static Sprite CreateSprite() => new(new Texture2D(1, 1), Rect.Unit, new Vector2(0.5f), pixelsPerUnit: 1);
}
