using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Replaces one shader by another on its object and all objects below it, and gives all their materials the same
/// colour. Does so again whenever other code has changed the shader or the colour of the object's own renderer. Does
/// nothing if the object itself has no renderer.
/// </summary>
public sealed class ShaderSwitcher : Component
{
    private static readonly int s_color = Shader.PropertyId("_Color");

    internal string OriginalShaderName = "";
    internal string NewShaderName = "";
    internal Color MainColor = Color.White;

    private Renderer? _renderer;
    private Shader? _oldShader;
    private Shader? _newShader;

    protected override void Start()
    {
        base.Start();
        _oldShader = Shader.Find(OriginalShaderName);
        _newShader = Shader.Find(NewShaderName);
        _renderer = GetComponent<Renderer>();
        if (_renderer != null)
        {
            SwitchAll();
        }
    }

    protected override void AfterFrameUpdate()
    {
        base.AfterFrameUpdate();
        if (_renderer == null || _renderer.SharedMaterial == null)
        {
            return;
        }

        var material = _renderer.SharedMaterial;
        if (!material.Color.IsNear(MainColor) || _newShader != null && material.Shader != _newShader)
        {
            SwitchAll();
        }
    }

    /// <summary>Sets the new shader on every renderer on and below the transform that uses the old one.</summary>
    public static void ReplaceShader(Transform transform, Shader? oldShader, Shader? newShader)
    {
        ArgumentNullException.ThrowIfNull(transform.OrNull(), nameof(transform));
        if (oldShader == null || newShader == null)
        {
            return;
        }

        foreach (var renderer in transform.SceneObject.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            if (renderer.SharedMaterial != null && renderer.SharedMaterial.Shader == oldShader)
            {
                renderer.Material.Shader = newShader;
            }
        }
    }

    /// <summary>Tints every material on and below the transform that has a main colour.</summary>
    public static void ChangeShaderMainColor(Transform transform, Color color)
    {
        ArgumentNullException.ThrowIfNull(transform.OrNull(), nameof(transform));
        foreach (var renderer in transform.SceneObject.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            if (renderer.SharedMaterial != null && renderer.SharedMaterial.HasProperty(s_color))
            {
                renderer.Material.Color = color;
            }
        }
    }

    private void SwitchAll()
    {
        ReplaceShader(Transform, _oldShader, _newShader);
        ChangeShaderMainColor(Transform, MainColor);
    }
}
