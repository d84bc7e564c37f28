using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Draws one sprite of an atlas, by its name, at the resolution that suits the screen's density. The sprite sets the
/// material of its object's renderer. If other code has set a material there, it stays, and gets the atlas's texture.
/// </summary>
[Requires(typeof(MeshFilter))]
[Requires(typeof(MeshRenderer))]
public partial class TavroSprite : Component, IStoredCallbacks
{
    internal TavroSpriteAtlasData? _atlasData;
    internal string _currentSprite = "";
    internal Color _color = Color.White;
    internal float _alpha = 1;

    /// <summary>The sprite's index in an atlas of the older format; -1 if it is stored by its name.</summary>
    internal int _spriteId = -1;

    private bool _useVertexColor = true;
    private Mesh? _mesh;
    private Color32[]? _meshColors;
    private MeshRenderer? _meshRenderer;
    private bool _isDestroyed;

    public TavroSpriteAtlasData? AtlasData
    {
        get => _atlasData;
        set
        {
            if (_atlasData == value)
            {
                return;
            }

            _atlasData = value;
            _resolution = null;
            Build(true, false);
        }
    }

    /// <summary>The name of the sprite. If the atlas does not have it, its first sprite is shown.</summary>
    public string CurrentSprite
    {
        get => _currentSprite;
        set
        {
            if (_currentSprite != value)
            {
                _currentSprite = value;
                Refresh(false, false);
            }
        }
    }

    /// <summary>The sprite's index in the atlas; -1 without an atlas. Setting an invalid index has no effect.</summary>
    public int SpriteId
    {
        get => _atlasData == null ? -1 : Math.Min(IndexOf(_currentSprite), _atlasData.SpriteCount - 1);
        set
        {
            if (_atlasData != null && value >= 0 && value < _atlasData.SpriteCount)
            {
                CurrentSprite = _atlasData.Sprites[value];
            }
        }
    }

    public List<SpriteData>? SpriteDataList => _atlasData.OrNull()?.GetCurrentResolutionSpriteDatas();

    /// <summary>The colour by which the picture is multiplied. Setting it also sets <see cref="Alpha"/>.</summary>
    public Color Color
    {
        get => _color;
        set
        {
            if (_color.IsNear(value))
            {
                return;
            }

            _color = value;
            _alpha = value.A;
            SetAlpha(value.A);
        }
    }

    public float Alpha
    {
        get => _alpha;
        set
        {
            _alpha = value;
            SetAlpha(value);
        }
    }

    /// <summary>While false, the picture is shown without the sprite's colour and alpha.</summary>
    public bool UseVertexColor
    {
        get => _useVertexColor;
        set
        {
            if (_useVertexColor != value)
            {
                _useVertexColor = value;
                Clean();
                Build(true, false);
            }
        }
    }

    /// <summary>The displayed sprite, at its current resolution.</summary>
    public SpriteData? CurrentSpriteData { get; private set; }

    public MeshRenderer? MeshRenderer
    {
        get
        {
            if (_meshRenderer == null && !_isDestroyed)
            {
                _meshRenderer = GetComponent<MeshRenderer>();
            }

            return _meshRenderer;
        }
    }

    public Mesh? SpriteMesh
    {
        get
        {
            if (_mesh == null)
            {
                Build(true, false);
            }

            return _mesh;
        }
    }

    /// <summary>Chooses the resolution again and shows the sprite.</summary>
    public virtual void Refresh(bool checkForOriginalMaterial, bool synchronousLoad)
    {
        _resolution = null;
        Build(checkForOriginalMaterial, synchronousLoad);
    }

    /// <summary>Rebuilds everything, with the sprite's own material.</summary>
    public void Rebuild()
    {
        Clean();
        Build(true, false);
        UsingOriginalMaterial = true;
    }

    public virtual void SwitchSprite(string name) => SpriteId = GetSpriteIdFromName(name);

    /// <summary>Returns the index of the sprite with this name, or 0 if the atlas does not have it.</summary>
    public int GetSpriteIdFromName(string name) => _atlasData == null ? 0 : IndexOf(name);

    /// <summary>Changes the atlas. The caller must then choose a sprite.</summary>
    public virtual void SwitchCollection(TavroSpriteAtlasData newAtlas)
    {
        if (_atlasData != newAtlas)
        {
            _atlasData = newAtlas;
            _currentSprite = "";
            _resolution = null;
            _spriteId = -1;
        }

        SourceBundle = newAtlas.SourceBundle;
    }

    public void SwitchCollectionAndSprite(TavroSpriteAtlasData newAtlas, int newSpriteId)
    {
        SwitchCollection(newAtlas);
        SpriteId = newSpriteId;
    }

    public void SwitchCollectionAndSprite(TavroSpriteAtlasData newAtlas, string newSpriteName)
    {
        SwitchCollection(newAtlas);
        SpriteId = GetSpriteIdFromName(newSpriteName);
    }

    /// <summary>Removes mesh and material, until the next build.</summary>
    public virtual void Clean()
    {
        Destroy(_mesh);
        _mesh = null;
        _meshColors = null;
        _resolution = null;
        if (GetComponent<MeshFilter>() is { IsDestroyed: false } filter)
        {
            filter.SharedMesh = null;
        }

        if (MeshRenderer != null)
        {
            MeshRenderer.SharedMaterial = null;
        }
    }

    public virtual void Build(bool checkForOriginalMaterial, bool synchronousLoad)
    {
        if (_spriteId != -1)
        {
            return;
        }

        PreBuild();
        if (_atlasData == null || CurrentSpriteData is not { Vertices.Length: > 0 } data)
        {
            return;
        }

        if (_mesh == null)
        {
            _mesh = new Mesh { Name = "Sprite" };
            GetComponent<MeshFilter>()!.SharedMesh = _mesh;
        }

        _mesh.Vertices = data.Vertices;
        _mesh.Uv = data.Uvs;
        _mesh.Triangles = data.Indices;
        if (_useVertexColor && _meshColors?.Length != data.Vertices.Length)
        {
            _meshColors = new Color32[data.Vertices.Length];
        }

        UpdateColors();
        if (checkForOriginalMaterial)
        {
            CheckForOriginalMaterial(synchronousLoad);
        }

        UpdateMaterial(synchronousLoad);
    }

    /// <summary>Finds the data of the current sprite.</summary>
    public virtual void PreBuild()
    {
        if (_atlasData == null)
        {
            return;
        }

        if (_atlasData.SpriteCount > 0 && !_atlasData.Sprites.Contains(_currentSprite))
        {
            _currentSprite = _atlasData.Sprites[0];
        }

        CurrentSpriteData = Resolution?.SpriteDataList.TavroSpriteDictionaryData.GetValueOrDefault(_currentSprite);
    }

    public virtual void UpdateColors()
    {
        if (_mesh != null && _meshColors is not null)
        {
            Array.Fill(_meshColors, _color);
            _mesh.Colors = _meshColors;
        }
    }

    public virtual void SetAlpha(float alpha)
    {
        _color = _color.WithAlpha(alpha);
        UpdateColors();
    }

    /// <summary>Converts an index of the older format into the sprite's name.</summary>
    public virtual void OnBeforeSerialize()
    {
        if (
            _spriteId >= 0
            && _atlasData != null
            && _atlasData.CreatedVersion.Length > 0
            && _spriteId < _atlasData.SpriteCount
        )
        {
            _currentSprite = _atlasData.GetSpriteDataByIndex(_spriteId).Name;
            _spriteId = -1;
        }
    }

    public virtual void OnAfterDeserialize() { }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (_mesh == null)
        {
            Build(true, false);
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _isDestroyed = true;
        if (_materialReference is not null)
        {
            Unload(true);
        }

        _atlasData = null;
        _resolution = null;
        _meshColors = null;
        CurrentMaterialPath = "";
        DestroyNow(_mesh);
        _mesh = null;
    }

    private int IndexOf(string name) => Math.Max(0, _atlasData!.Sprites.IndexOf(name));
}
