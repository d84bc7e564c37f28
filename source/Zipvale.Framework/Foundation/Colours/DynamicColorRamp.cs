using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Gives a colour ramp to its renderer's shader while it is enabled, without touching the shared material.
/// </summary>
public class DynamicColorRamp : Component
{
    internal ColorRampResource? _resource;
    internal string _texturePropertyName = "_RampTex";

    /// <summary>The renderer to colour; defaults to the one on the same object.</summary>
    internal Renderer? _renderer;

    private Material? _newMaterial;

    /// <summary>The renderer's material before it got the ramp; null while it has none.</summary>
    [Stored]
    private Material? _sourceMaterial;

    public ColorRampResource? Resource => _resource;

    public Texture2D? Texture => GetTexture(_resource);

    protected override void OnCreate()
    {
        base.OnCreate();
        Initialize();
        // A copy begins without the ramp of the original.
        RestoreMaterial();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        UpdateMaterial();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        RestoreMaterial();
    }

    public void Initialize()
    {
        if (_renderer == null)
        {
            _renderer = GetComponent<Renderer>();
        }
    }

    /// <summary>Redraws the ramp's texture and gives it to the renderer.</summary>
    public void UpdateMaterial()
    {
        if (IsEnabled && _renderer != null && !string.IsNullOrEmpty(_texturePropertyName))
        {
            SetMaterialTexture(_renderer, _texturePropertyName, Texture);
        }
    }

    public void SetMaterialTexture(Renderer? targetRenderer, string propertyName, Texture2D? texture)
    {
        if (targetRenderer == null || targetRenderer.SharedMaterial == null)
        {
            return;
        }

        if (_newMaterial == null)
        {
            _sourceMaterial = targetRenderer.SharedMaterial;
            targetRenderer.SharedMaterial = new Material(_sourceMaterial);
            // Reading `Material` makes a copy for this renderer alone. Other code that reads `Material` gets the same
            // copy.
            _newMaterial = targetRenderer.Material;
        }

        _newMaterial.SetTexture(propertyName, texture);
    }

    public static Texture2D? GetTexture(ColorRampResource? resource) => resource == null ? null : resource.GetTexture();

    private void RestoreMaterial()
    {
        if (_renderer != null && _sourceMaterial != null && _renderer.SharedMaterial != _sourceMaterial)
        {
            _renderer.SharedMaterial = _sourceMaterial;
            _sourceMaterial = null;
            _newMaterial = null;
            // A sprite may have been switched since it set that material.
            _renderer.GetComponent<TavroSprite>().OrNull()?.UpdateMaterial(synchronousLoad: false);
        }
    }
}
