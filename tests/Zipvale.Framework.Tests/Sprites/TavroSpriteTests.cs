using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Sprites;

public sealed class TavroSpriteTests : WorldTest
{
    private readonly TavroSpriteAtlasData _fruit;
    private readonly TavroSpriteAtlasData _birds;

    public TavroSpriteTests()
    {
        _fruit = Atlas("Fruit", "Apple", "Pear", "Plum");
        _birds = Atlas("Birds", "Robin", "Wren");
    }

    [Theory]
    [InlineData(0.5f, "1")]
    [InlineData(1, "1")]
    [InlineData(2, "2")]
    [InlineData(2.5f, "2")]
    [InlineData(9, "4")]
    public void TheLargestResolutionThatTheScreenCanShowIsTaken(float screenScale, string expected)
    {
        TavroSprite.ScreenScale = screenScale;
        Assert.Equal($"Fruit@{expected}", Sprite("Pear").MeshRenderer!.SharedMaterial!.Name);
    }

    [Fact]
    public void AResolutionWithoutTheSpritesMaterialIsPassedOver()
    {
        TavroSprite.ScreenScale = 2;
        _fruit.Resolutions[1].SpriteDataList["Pear"].Material = "Nowhere";
        Assert.Equal("Fruit@1", Sprite("Pear").MeshRenderer!.SharedMaterial!.Name);
        Assert.Equal("Fruit@2", Sprite("Plum").MeshRenderer!.SharedMaterial!.Name);
    }

    [Fact]
    public void SpritesFollowANewScreenScale()
    {
        TavroSprite.ScreenScale = 1;
        var sprite = Sprite("Pear");
        TavroSprite.ScreenScale = 4;
        Assert.Equal("Fruit@4", sprite.MeshRenderer!.SharedMaterial!.Name);
        TavroSprite.ScreenScale = -1;
        Assert.Equal(4, TavroSprite.ScreenScale);
    }

    [Fact]
    public void SpritesFollowTheWindow()
    {
        Screen.Resize(1024, 768);
        var sprite = Sprite("Pear");
        Screen.Resize(2048, 1536);
        Assert.Equal("Fruit@2", sprite.MeshRenderer!.SharedMaterial!.Name);
    }

    [Fact]
    public void SpritesAreChosenByNameAndByIndex()
    {
        var sprite = Sprite("Pear");
        Assert.Equal(1, sprite.SpriteId);
        Assert.Equal(1, sprite.SpriteMesh!.Vertices[0].X);

        sprite.SpriteId = 2;
        Assert.Equal("Plum", sprite.CurrentSprite);
        Assert.Equal(2, sprite.SpriteMesh.Vertices[0].X);

        sprite.SpriteId = 3;
        sprite.SpriteId = -1;
        Assert.Equal("Plum", sprite.CurrentSprite);

        sprite.CurrentSprite = "Turnip";
        Assert.Equal("Apple", sprite.CurrentSprite);

        sprite.SwitchCollectionAndSprite(_birds, "Wren");
        Assert.Equal("Wren", sprite.CurrentSprite);
        Assert.Equal("Birds@1", sprite.MeshRenderer!.SharedMaterial!.Name);
    }

    [Fact]
    public void ColourAndAlphaPaintEveryVertex()
    {
        var sprite = Sprite("Pear");
        sprite.Color = new Color(1, 0, 0, 0.4f);
        Assert.Equal(0.4f, sprite.Alpha);
        sprite.Alpha = 0.2f;
        Assert.Equal(new Color32(255, 0, 0, 51), sprite.SpriteMesh!.Colors[3]);

        sprite.UseVertexColor = false;
        Assert.True(sprite.SpriteMesh!.Colors.IsEmpty);
    }

    [Fact]
    public void SwitchingTheAtlasLeavesTheMaterialsOfOthersAlone()
    {
        var other = Sprite("Pear");
        var picture = other.MeshRenderer!.SharedMaterial!.MainTexture;
        var copy = ((TavroSprite)other.Clone())!;
        copy.AtlasData = _birds;
        Assert.Same(picture, other.MeshRenderer.SharedMaterial.MainTexture);
        Assert.Equal("Birds@1", copy.MeshRenderer!.SharedMaterial!.Name);
    }

    [Fact]
    public void ASpriteThatWasUnloadedLeavesTheMaterialsOfOthersAlone()
    {
        var (other, sprite) = (Sprite("Pear"), Sprite("Pear"));
        var picture = other.MeshRenderer!.SharedMaterial!.MainTexture;
        sprite.Unload(resourceUnload: true);
        sprite.AtlasData = _fruit;
        sprite.AtlasData = _birds;
        Assert.Same(picture, other.MeshRenderer.SharedMaterial.MainTexture);
        Assert.Equal("Birds@1", sprite.MeshRenderer!.SharedMaterial!.Name);
    }

    [Theory]
    [InlineData("own")]
    [InlineData("clipped")]
    [InlineData("ramp")]
    [InlineData("ramp while hidden")]
    public void AMaterialThatIsSetLaterStaysAndShowsTheNextSprite(string kind)
    {
        var (other, sprite) = (Sprite("Pear"), Sprite("Pear"));
        var renderer = sprite.MeshRenderer!;
        var picture = renderer.SharedMaterial!.MainTexture;
        switch (kind)
        {
            case "own":
                renderer.SharedMaterial = new Material("Zipvale/Unlit");
                break;
            case "clipped":
                ClipShaders.Apply(renderer, Shader.Find(ClipShaders.Height), 1, 0);
                break;
            default:
                sprite.AddComponent<DynamicColorRamp>();
                break;
        }

        var material = renderer.SharedMaterial;
        sprite.SwitchSprite("Plum");
        Assert.Same(material, renderer.SharedMaterial);
        sprite.SceneObject.SetActive(kind != "ramp while hidden");
        sprite.SwitchCollectionAndSprite(_birds, "Wren");
        var copy = SceneObject.Copy(sprite);
        sprite.SceneObject.SetActive(false);
        sprite.SceneObject.SetActive(true);
        var birds = Resources.Load<Material>("Birds@1")!;
        Assert.NotSame(birds, renderer.SharedMaterial);
        Assert.Same(birds.MainTexture, renderer.SharedMaterial.MainTexture);
        Assert.Same(birds.MainTexture, copy.MeshRenderer!.SharedMaterial!.MainTexture);
        Assert.Same(picture, other.MeshRenderer!.SharedMaterial!.MainTexture);
    }

    [Fact]
    public void AMaterialFromElsewhereStaysAndShowsTheAtlas()
    {
        var own = new Material(Shader.Missing) { Name = "Ramp" };
        var sprite = new SceneObject("Sprite", typeof(MeshFilter));
        sprite.AddComponent<MeshRenderer>(renderer => renderer.SharedMaterial = own);
        var added = sprite.AddComponent<TavroSprite>(sprite => sprite._atlasData = _fruit);
        Assert.False(added.IsUsingOriginalMaterial);
        Assert.Same(own, added.MeshRenderer!.SharedMaterial);

        added.Rebuild();
        Assert.Equal("Fruit@1", added.MeshRenderer.SharedMaterial!.Name);
        Assert.True(added.IsUsingOriginalMaterial);
    }

    [Fact]
    public void AMaterialThatIsNotAmongTheResourcesComesLater()
    {
        LoadLater(_fruit);
        LoadLater(_birds);
        var sprite = Sprite("Pear");
        Frame();
        Assert.Equal("Fruit@1", sprite.MeshRenderer!.SharedMaterial!.Name);

        foreach (var each in (TavroSprite[])[(TavroSprite)sprite.Clone(), sprite])
        {
            each.SwitchCollectionAndSprite(_birds, "Wren");
            Frame();
            Assert.Equal("Birds@1", each.MeshRenderer!.SharedMaterial!.Name);
        }
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, true)]
    public void ASpriteThatIsSwitchedWhileItsMaterialLoadsShowsTheNextOne(bool unloads, bool isNextLater)
    {
        LoadLater(_fruit);
        if (isNextLater)
        {
            LoadLater(_birds);
        }

        var sprite = Sprite("Pear");
        if (unloads)
        {
            sprite.Unload(resourceUnload: true);
        }

        sprite.SwitchCollectionAndSprite(_birds, "Wren");
        Frames(3);
        Assert.Equal("Birds@1", sprite.MeshRenderer!.SharedMaterial!.Name);
        Assert.Same(_birds, sprite.AtlasData);
    }

    [Fact]
    public void ASpriteThatWasUnloadedFollowsEveryLaterChange()
    {
        LoadLater(_fruit);
        LoadLater(_birds);
        var sprite = Sprite("Pear");
        Frame();
        sprite.Unload(resourceUnload: true);
        foreach (var (atlas, name) in new[] { (_birds, "Wren"), (_fruit, "Pear") })
        {
            sprite.SwitchCollectionAndSprite(atlas, name);
            Frames(3);
            Assert.Equal($"{atlas.Name}@1", sprite.MeshRenderer!.SharedMaterial!.Name);
        }
    }

    [Fact]
    public void AMaterialThatTheBundleLacksIsLoadedByReference()
    {
        foreach (var atlas in new[] { _fruit, _birds })
        {
            LoadLater(atlas);
            atlas.SourceBundle = new AssetBundle("Empty");
            foreach (var name in atlas.Sprites)
            {
                atlas.Resolutions[^1].SpriteDataList[name].Material = $"Missing/{atlas.Name}";
            }
        }

        var sprite = Sprite("Pear");
        Frame();
        Assert.Equal("Fruit@1", sprite.MeshRenderer!.SharedMaterial!.Name);
        sprite.SwitchCollectionAndSprite(_birds, "Wren");
        Frame();
        Assert.Equal("Birds@1", sprite.MeshRenderer.SharedMaterial!.Name);
    }

    [Fact]
    public void AnUnchangedSpriteCostsNothingAndAChangedOneOnlyItsMesh()
    {
        var sprite = Sprite("Pear");
        sprite.SpriteId = 2;
        sprite.SpriteId = 1;
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
        {
            sprite.SpriteId = i % 3;
            sprite.Alpha = i / 100f;
        }

        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    private TavroSprite Sprite(string name) =>
        new SceneObject("Sprite").AddComponent<TavroSprite>(sprite =>
            (sprite._atlasData, sprite._currentSprite) = (_fruit, name)
        );

    /// <summary>Makes the materials of an atlas available by reference only.</summary>
    private static void LoadLater(TavroSpriteAtlasData atlas)
    {
        foreach (var resolution in atlas.Resolutions)
        {
            Resources.Unload(Resources.Require<Material>($"{atlas.Name}@{resolution.Scale}"));
            foreach (var name in atlas.Sprites)
            {
                var data = resolution.SpriteDataList[name];
                (data.MaterialAssetReferenceGuid, data.Material) = (data.Material, "");
                resolution.MaterialAssetReferences = [new AssetReference<Material>(data.MaterialAssetReferenceGuid)];
            }
        }
    }

    /// <summary>Creates an atlas in which the x of a sprite's first vertex is the sprite's index.</summary>
    private static TavroSpriteAtlasData Atlas(string name, params string[] sprites)
    {
        var atlas = new SceneObject(name).AddComponent<TavroSpriteAtlasData>();
        atlas.Sprites = [.. sprites];
        foreach (var scale in new[] { 4f, 2, 1 })
        {
            var path = $"{name}@{scale}";
            Resources.Register(
                path,
                () => new Material("Zipvale/SpriteBlendColor") { Name = path, MainTexture = new Texture2D(1, 1) }
            );
            var resolution = new AtlasDataResolution(scale);
            for (var i = 0; i < sprites.Length; i++)
            {
                var left = new Vector3(i, 0, 0);
                resolution.SpriteDataList.Add(
                    sprites[i],
                    new SpriteData
                    {
                        Name = sprites[i],
                        Material = path,
                        Vertices = [left, left + Vector3.UnitX, left + Vector3.UnitY, left + Vector3.One],
                        Uvs = new Vector2[4],
                    }
                );
            }

            atlas.Resolutions.Add(resolution);
        }

        return atlas;
    }
}
