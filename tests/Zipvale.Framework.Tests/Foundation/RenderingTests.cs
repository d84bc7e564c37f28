/*
 * Covers helpers that adjust how objects are drawn: tiling by shape, switching shaders and
 * colours, removing editing aids and making sprites from textures. A stub renderer with a settable
 * size stands for a visible object, so nothing has to be drawn. Material tests depend on the
 * difference between the material an object shares and the one it owns, because changes are meant
 * to reach the latter.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Foundation;

public class RenderingTests : WorldTest
{
    /// <summary>
    /// The bounds follow Size, which lets a test choose the shape without a mesh.
    /// </summary>
    private class Box : Renderer
    {
        public Vector2 Size { get; set; }

        public override Bounds LocalBounds => new(Vector3.Zero, new Vector3(Size / 2, 0));

        protected internal override void Draw(DrawList list) { }
    }

    private static Box MakeBox(string shader, Transform? parent = null)
    {
        var box = new SceneObject("box", parent).AddComponent<Box>();
        box.SharedMaterial = new Material(shader);
        return box;
    }

    /// <summary>
    /// Each side is divided by the longer one: 4 by 2 gives 4/4 = 1 and 2/4 = 0.5. A size of zero
    /// gives no ratio and falls back to 1.
    /// </summary>
    [Theory]
    [InlineData(4, 2, 1, 0.5f)]
    [InlineData(2, 4, 0.5f, 1)]
    [InlineData(3, 3, 1, 1)]
    [InlineData(0, 0, 1, 1)]
    public void AStretchedObjectRepeatsItsTexture(float width, float height, float x, float y)
    {
        var box = MakeBox("Zipvale/Unlit");
        box.Size = new(width, height);
        // The shared material has to be read before the component is added, because adding it
        // gives the box a material of its own. Tuple elements are evaluated from left to right,
        // which keeps that order.
        var (shared, own) = (box.SharedMaterial!, box.AddComponent<RendererRatioToUV>());
        Assert.Equal(new Vector2(x, y), box.SharedMaterial!.MainTextureScale);
        Assert.Equal(Vector2.One, shared.MainTextureScale);

        own.UseScaleInsteadOfBounds = true;
        // The changed setting is applied by this call. The scale of the object is 1 on both axes,
        // so the tiling returns to 1 as well.
        own.ApplyTiling();
        Assert.Equal(Vector2.One, box.SharedMaterial.MainTextureScale);
    }

    [Fact]
    public void ShadersAndColoursAreSwitchedWheneverTheOwnMaterialChanges()
    {
        var own = MakeBox("Zipvale/Unlit");
        var child = MakeBox("Zipvale/Unlit", own.Transform);
        var other = MakeBox("Zipvale/SpriteBlendColor", own.Transform);
        var red = new Color(1, 0, 0);
        own.AddComponent<ShaderSwitcher>(switcher =>
        {
            switcher.OriginalShaderName = "Zipvale/Unlit";
            switcher.NewShaderName = "Zipvale/Lit";
            switcher.MainColor = red;
        });
        Frame();
        // The shader is replaced just where it matches the original name, so the third box keeps
        // its own. The colour goes to the whole hierarchy regardless of the shader.
        Assert.Equal(
            ["Zipvale/Lit", "Zipvale/Lit", "Zipvale/SpriteBlendColor"],
            new[] { own, child, other }.Select(box => box.Material.Shader.Name)
        );
        Assert.All([own, child, other], box => Assert.Equal(red, box.Material.Color));

        // A change to a child does not trigger the switcher and survives the frame. A change to
        // the material of the switcher's own object does, and the colours are then set again
        // throughout the hierarchy.
        child.Material.Color = Color.White;
        Frame();
        Assert.Equal(Color.White, child.Material.Color);
        own.Material.Color = Color.White;
        Frame();
        Assert.Equal(red, child.Material.Color);
    }

    [Fact]
    public void WhatIsOnlyForEditingIsGoneAtOnceAndTheRestLives()
    {
        var parent = new SceneObject("parent");
        // The children are attached while the parent is off, so they become active together when
        // it is switched on.
        parent.SetActive(false);
        new SceneObject("guide", parent.Transform, typeof(EditorOnly), typeof(Box));
        new SceneObject("train", parent.Transform);
        parent.SetActive(true);
        // No frame has passed, so the guide must leave the hierarchy during activation itself. Its
        // sibling moves up to index 0 and must still be activated.
        Assert.Equal("train", parent.Transform.GetChild(0).Name);
        Assert.True(parent.Transform.GetChild(0).SceneObject.IsActive);
        Assert.Empty(Logged);
    }

    [Fact]
    public void ATextureBecomesASprite()
    {
        var sprite = new Texture2D(4, 2) { Name = "cog" }.ToSprite();
        // The sprite takes the name of the texture, covers its full 4 by 2 area and has its pivot
        // in the middle, given as a fraction of the size.
        Assert.Equal(("cog", new Rect(0, 0, 4, 2), new Vector2(0.5f)), (sprite.Name, sprite.Area, sprite.Pivot));
    }
}
