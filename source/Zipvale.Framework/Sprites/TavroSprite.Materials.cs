using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Chooses the resolution for the screen's density, and loads its material.</summary>
public partial class TavroSprite
{
    /// <summary>The density of a screen that shows one pixel for each unit.</summary>
    private const float DefaultDpi = 132;

    /// <summary>
    /// False when other code has set the renderer's material. That material stays, and gets the atlas's texture.
    /// </summary>
    internal bool UsingOriginalMaterial = true;

    internal AssetBundle? _sourceBundle;

    // Copied with the sprite, so that the copy recognises the material as its own.
    internal string CurrentMaterialPath = "";
    internal Material? CurrentLoadedMaterial;

    /// <summary>The material that the sprite itself has set on the renderer last.</summary>
    internal Material? _givenMaterial;

    private static readonly Dictionary<string, Shader> s_shaderMap = [];
    private static float s_customScreenScale = -1;

    /// <summary>The material that is loading, or was loaded, by reference.</summary>
    [Stored]
    private AssetReference<Material>? _materialReference;

    private AtlasDataResolution? _resolution;
    private Action<Material?>? _onMaterialLoaded;
    private Action<Material?>? _updateMaterialReceived;

    static TavroSprite()
    {
        Application.WorldEmptied += static () => s_customScreenScale = -1;
        Screen.Resized += OnScreenResized;
    }

    /// <summary>Pixels per unit of the layout. Setting it overrides the screen's value for all sprites.</summary>
    public static float ScreenScale
    {
        get =>
            s_customScreenScale > 0 ? s_customScreenScale
            : Device.Model.Contains("iPhone4", StringComparison.OrdinalIgnoreCase) ? 1
            : Screen.Dpi / DefaultDpi;
        set
        {
            if (value <= 0 || value == s_customScreenScale)
            {
                return;
            }

            s_customScreenScale = value;
            foreach (var sprite in Scenes.FindComponents<TavroSprite>())
            {
                sprite.Refresh(true, false);
            }
        }
    }

    public AssetBundle? SourceBundle
    {
        get => _sourceBundle;
        set => _sourceBundle = value;
    }

    public AtlasDataResolution? Resolution => _resolution ??= GetResolution(false);

    public bool IsUsingOriginalMaterial
    {
        get
        {
            CheckForOriginalMaterial(false);
            return UsingOriginalMaterial;
        }
    }

    /// <summary>Returns the shader with this name, or null. A shader that was found is not looked up again.</summary>
    public static Shader? FindShader(string name)
    {
        if (!s_shaderMap.TryGetValue(name, out var shader) && Shader.Find(name) is { } found)
        {
            s_shaderMap.Add(name, shader = found);
        }

        return shader;
    }

    /// <summary>
    /// The largest resolution that the screen can show and that has both the sprite and its material; else the last.
    /// </summary>
    public AtlasDataResolution? GetResolution(bool getDefaultResolution)
    {
        if (_atlasData == null || _atlasData.Resolutions.Count == 0)
        {
            return null;
        }

        if (!getDefaultResolution)
        {
            // Starting with the largest resolution, this loads only the material that will be shown.
            var screenScale = ScreenScale;
            foreach (var resolution in _atlasData.Resolutions)
            {
                if (resolution.Scale <= screenScale && AtlasDataExists(resolution))
                {
                    return resolution;
                }
            }
        }

        return _atlasData.Resolutions[^1];
    }

    public bool AtlasDataExists(AtlasDataResolution? resolutionData) =>
        resolutionData is not null
        && resolutionData.SpriteDataList.TavroSpriteDictionaryData.TryGetValue(_currentSprite, out var data)
        && data.Material.Length > 0
        && DoesMaterialExsitForResolution(data.Material);

    public bool DoesMaterialExsitForResolution(string resourcesPath) =>
        BundleInUse is var bundle && bundle != null
            ? bundle.Load<Material>(FileName(resourcesPath)) != null
            : Resources.Load<Material>(resourcesPath) != null;

    public virtual void UpdateMaterial(bool synchronousLoad) =>
        GetMaterialAsync(
            CurrentSpriteData?.Material ?? "",
            _updateMaterialReceived ??= UpdateMaterialReceived,
            synchronousLoad
        );

    /// <summary>
    /// Passes a material to the callback: at once if it is in the resources or the bundle, otherwise when it is loaded.
    /// </summary>
    public void GetMaterialAsync(string resourcesPath, Action<Material?>? materialLoaded, bool synchronousLoad)
    {
        if (resourcesPath != CurrentMaterialPath)
        {
            CurrentMaterialPath = resourcesPath;
            var bundle = BundleInUse;
            if (bundle != null)
            {
                _sourceBundle = bundle;
                TakeFrom(bundle, FileName(resourcesPath));
            }
            else
            {
                CurrentLoadedMaterial = Resources.Load<Material>(resourcesPath);
            }
        }

        // Materials that are loaded by reference have no paths to tell them apart.
        if (CurrentLoadedMaterial == null || resourcesPath.Length == 0 && _materialReference != FindMaterialReference())
        {
            LoadAddressableMaterialAsync(materialLoaded, synchronousLoad);
        }
        else
        {
            materialLoaded?.Invoke(CurrentLoadedMaterial);
        }
    }

    /// <summary>Puts the material on the renderer, or its texture on a material that other code has set.</summary>
    public void UpdateMaterialReceived(Material? loadedMaterial)
    {
        if (MeshRenderer == null || loadedMaterial == null)
        {
            return;
        }

        var shown = MeshRenderer.SharedMaterial;
        if (_givenMaterial != null)
        {
            UsingOriginalMaterial = shown == _givenMaterial;
        }

        if (shown == null || UsingOriginalMaterial)
        {
            MeshRenderer.SharedMaterial = _givenMaterial = loadedMaterial;
        }
        else if (shown != loadedMaterial && loadedMaterial.MainTexture != null)
        {
            shown.MainTexture = loadedMaterial.MainTexture;
        }
    }

    public void CheckForOriginalMaterial(bool synchronousLoad)
    {
        if (MeshRenderer == null || MeshRenderer.SharedMaterial == null)
        {
            // No other code has set a material: the sprite's own can be used.
            UsingOriginalMaterial = true;
        }
        else if (_givenMaterial != null || CurrentLoadedMaterial != null)
        {
            UsingOriginalMaterial = MeshRenderer.SharedMaterial == (_givenMaterial.OrNull() ?? CurrentLoadedMaterial);
        }
        else
        {
            IsCurrentMaterialOriginal(isOriginal => UsingOriginalMaterial = isOriginal, synchronousLoad);
        }
    }

    /// <summary>Passes to the callback whether the renderer has the material of the atlas's last resolution.</summary>
    public virtual void IsCurrentMaterialOriginal(Action<bool>? isCurrentMaterialOriginal, bool synchronousLoad)
    {
        if (_atlasData == null || GetResolution(true) is not { } resolution)
        {
            isCurrentMaterialOriginal?.Invoke(true);
            return;
        }

        var renderer = MeshRenderer;
        var data = resolution.SpriteDataList.TavroSpriteDictionaryData.GetValueOrDefault(_currentSprite);
        GetMaterialAsync(
            data?.Material ?? "",
            material => isCurrentMaterialOriginal?.Invoke(renderer == null || renderer.SharedMaterial == material),
            synchronousLoad
        );
    }

    /// <summary>Loads a material that is neither in the resources nor in the bundle, on a worker thread.</summary>
    public void LoadAddressableMaterialAsync(Action<Material?>? materialLoaded, bool synchronousLoad)
    {
        _onMaterialLoaded += materialLoaded;
        var reference = FindMaterialReference();
        _materialReference = reference;
        try
        {
            if (reference is null)
            {
                MaterialLoadCompleted((Material?)null);
                return;
            }

            var load = reference.LoadAsync();
            load.Completed += _ =>
            {
                if (reference == _materialReference)
                {
                    // The sprite may have been switched to one whose material was there at once.
                    var isWanted = _atlasData == null || reference == FindMaterialReference();
                    MaterialLoadCompleted(isWanted ? load.Asset : CurrentLoadedMaterial);
                }
            };
        }
        catch (Exception exception)
        {
            Log.Warning($"The material failed to load on {Name} error: {exception.Message}", this);
            MaterialLoadCompleted((Material?)null);
        }
    }

    public void MaterialLoadCompleted(AsyncOperation load) =>
        MaterialLoadCompleted((load as ResourceRequest<Material>)?.Asset);

    public void MaterialLoadCompleted(Material? material)
    {
        CurrentLoadedMaterial = material;
        var waiting = _onMaterialLoaded;
        _onMaterialLoaded = null;
        waiting?.Invoke(material);
    }

    /// <summary>Releases atlas and material. Other sprites that show the material keep it.</summary>
    public virtual void Unload(bool resourceUnload)
    {
        if (resourceUnload)
        {
            if (_materialReference is { } reference)
            {
                _materialReference = null;
                DelayCall.ByOneFrame(() => Release(reference));
            }
            else if (CurrentLoadedMaterial != null)
            {
                Resources.Unload(CurrentLoadedMaterial);
            }

            // Nobody waits any longer for a material that was still loading.
            MaterialLoadCompleted((Material?)null);
        }

        _resolution = null;
        _atlasData = null;
        CurrentMaterialPath = "";
        CurrentSpriteData = null;
    }

    public void ReleaseAsset()
    {
        if (_materialReference is { } reference)
        {
            _materialReference = null;
            Release(reference);
        }
    }

    /// <summary>Updates only the sprites for which another resolution is better now.</summary>
    private static void OnScreenResized()
    {
        foreach (var sprite in Scenes.FindComponents<TavroSprite>(includeInactive: true))
        {
            if (sprite._resolution is not null && sprite._resolution != sprite.GetResolution(false))
            {
                sprite.Refresh(true, false);
            }
        }
    }

    private AssetBundle? BundleInUse => _sourceBundle.OrNull() ?? _atlasData.OrNull()?.SourceBundle.OrNull();

    private AssetReference<Material>? FindMaterialReference() =>
        Resolution is { } resolution
        && resolution.SpriteDataList.TavroSpriteDictionaryData.TryGetValue(_currentSprite, out var data)
            ? resolution.GetMaterialAssetReference(data.MaterialAssetReferenceGuid)
            : null;

    private static string FileName(string path) => Path.GetFileNameWithoutExtension(path);

    private void TakeFrom(AssetBundle bundle, string name)
    {
        // If the bundle has none, it is loaded by reference. That of another atlas must not stay.
        CurrentLoadedMaterial = bundle.Load<Material>(name);
        if (CurrentLoadedMaterial != null)
        {
            var shader = CurrentLoadedMaterial.Shader;
            CurrentLoadedMaterial.Shader = FindShader(shader.Name).OrNull() ?? shader;
        }
    }

    private void Release(AssetReference<Material> reference)
    {
        if (reference == _materialReference)
        {
            // The sprite shows the same material again.
            return;
        }

        if (reference.Load is { IsDone: false } load)
        {
            load.Completed += _ => Release(reference);
        }
        else
        {
            reference.Release();
        }
    }
}
