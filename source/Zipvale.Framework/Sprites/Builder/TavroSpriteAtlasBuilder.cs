/*
 * Holds what an atlas build reads and what it leaves behind, and carries settings stored in an
 * older format over to one settings object. The older values sit in loose fields, and
 * `CheckSettingsFormat` copies them into `_settings` just before the component is serialized. The
 * `IsInitialized` flag of `_settings` decides which side counts: while it is false the loose
 * fields win, and once it is true the copy is skipped. `Initialize` sets the same flag for a
 * builder that has nothing to carry over.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The sources, settings and result of an atlas build. The game itself does not use them.</summary>
public class TavroSpriteAtlasBuilder : Component, IStoredCallbacks
{
    internal TavroSpriteAtlasBuilderTextureListContainer _textureInfoContainer = new();
    /// <summary>
    /// Starts with one empty group, whereas `_resolutions` starts empty and gets its first entry
    /// from `Initialize`.
    /// </summary>
    internal List<TavroSpriteAtlasBuilderTextureListContainer> _textureGroupInfoContainers = [new()];
    internal List<AtlasBuilderResolution> _resolutions = [];
    internal TavroSpriteAtlasBuildSettings _settings = new();
    internal int _finalAtlasWidth;
    internal int _finalAtlasHeight;
    internal float _finalAtlasWastage;
    internal TavroSpriteAtlasData? _atlasData;
    internal Material[]? AtlasMaterials;
    internal Texture2D[]? AtlasTextures;

    // Settings of the older format, until `CheckSettingsFormat` copies them to `_settings`.
    internal TavroSpriteShaderType ShaderType = TavroSpriteShaderType.BlendAlpha;
    internal Shader? CustomShader;
    internal bool FixBilinearFiltering = true;
    internal int BilinearFilteringPassCount = 1;
    /// <summary>
    /// The defaults here matter too: unless other values were set or stored, `CheckSettingsFormat`
    /// copies them, such as this 1 and the colour tolerance of 0.02.
    /// </summary>
    internal float ScaleFactor = 1;
    internal TavroSpritePackingAlgorithm PackAlgorithms = TavroSpritePackingAlgorithm.BottomLeftRule;
    internal bool UsePvrtcExtraPadding;
    internal int PvrtcExtraPadding = 9;
    internal bool UseDicing;
    internal bool NormalizeVertices;
    internal int MaxVerticesCount = TavroSpriteAtlasBuildSettings.DefaultMaxVerticesCount;
    internal bool DetectIdentical;
    internal float ColorTolerance = 0.02f;
    internal float AlphaTolerance = 0.05f;
    internal bool CanCreateMultipleAtlases = true;
    internal TavroSpriteTextureCompression AtlasCompression;
    internal bool AutoSyncFiles = true;
    internal bool UseResolutionInName = true;

    public TavroSpriteAtlasBuilderTextureListContainer TextureInfoContainer
    {
        get => _textureInfoContainer;
        set => _textureInfoContainer = value;
    }

    public List<TavroSpriteAtlasBuilderTextureListContainer> TextureGroupInfoContainers
    {
        get => _textureGroupInfoContainers;
        set => _textureGroupInfoContainers = value;
    }

    public List<AtlasBuilderResolution> Resolutions
    {
        get => _resolutions;
        set => _resolutions = value;
    }

    public TavroSpriteAtlasBuildSettings Settings
    {
        get => _settings;
        // An object whose `IsInitialized` is false has its values overwritten from the older
        // fields at the next `CheckSettingsFormat`.
        set => _settings = value;
    }

    public int FinalAtlasWidth
    {
        get => _finalAtlasWidth;
        set => _finalAtlasWidth = value;
    }

    public int FinalAtlasHeight
    {
        get => _finalAtlasHeight;
        set => _finalAtlasHeight = value;
    }

    public float FinalAtlasWastage
    {
        get => _finalAtlasWastage;
        set => _finalAtlasWastage = value;
    }

    public TavroSpriteAtlasData? AtlasData
    {
        get => _atlasData;
        set => _atlasData = value;
    }

    /// <summary>
    /// Counts the textures, not the materials; 0 while no textures are set.
    /// </summary>
    public int NumberOfAtlases => AtlasTextures?.Length ?? 0;

    /// <summary>
    /// Calling this before `CheckSettingsFormat` keeps the older fields from being copied, because
    /// the flag is then already set. A repeated call adds no second resolution.
    /// </summary>
    public void Initialize()
    {
        if (_resolutions.Count == 0)
        {
            _resolutions.Add(new AtlasBuilderResolution());
        }

        _settings.IsInitialized = true;
    }

    /// <summary>
    /// The conversion runs on the way out. `OnAfterDeserialize` does nothing, so after loading an
    /// older builder, call `CheckSettingsFormat` before relying on `Settings`.
    /// </summary>
    public void OnBeforeSerialize() => CheckSettingsFormat();

    public void OnAfterDeserialize() { }

    /// <summary>Takes over the settings of the older format, once.</summary>
    public void CheckSettingsFormat()
    {
        // Without this check, each serialization would replace later changes in `_settings` with
        // the older values.
        if (_settings.IsInitialized)
        {
            return;
        }

        _settings.ShaderType = ShaderType;
        _settings.CustomShader = CustomShader;
        _settings.FixBilinearFiltering = FixBilinearFiltering;
        _settings.BilinearFilteringPassCount = BilinearFilteringPassCount;
        _settings.ScaleFactor = ScaleFactor;
        _settings.PackAlgorithms = PackAlgorithms;
        _settings.UsePvrtcExtraPadding = UsePvrtcExtraPadding;
        _settings.PvrtcExtraPadding = PvrtcExtraPadding;
        _settings.UseDicing = UseDicing;
        _settings.NormalizeVertices = NormalizeVertices;
        _settings.MaxVerticesCount = MaxVerticesCount;
        _settings.DetectIdentical = DetectIdentical;
        _settings.ColorTolerance = ColorTolerance;
        _settings.AlphaTolerance = AlphaTolerance;
        _settings.CanCreateMultipleAtlases = CanCreateMultipleAtlases;
        _settings.AtlasCompression = AtlasCompression;
        _settings.AutoSyncFiles = AutoSyncFiles;
        _settings.UseResolutionInName = UseResolutionInName;
        _settings.IsInitialized = true;
    }
}
