/*
 * Checks materials, textures and shaders, and how renderers use them. Most tests build squares
 * with the helpers of DrawingTest, run a frame and compare pixels, while a few look at properties,
 * draw call counts or shader sources directly. A recurring theme is ownership: SharedMaterial is
 * the object as assigned, while reading Material gives a renderer one of its own, which can be
 * changed without touching others.
 */
using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;

namespace Zipvale.Engine.Tests.Drawing;

public sealed partial class MaterialTests : DrawingTest
{
    private static readonly Color32 s_red = new(255, 0, 0);
    private static readonly Color32 s_blue = new(0, 0, 255);

    [Fact]
    public void Unknown_properties_are_ignored_and_a_new_shader_keeps_equal_names()
    {
        var material = new Material(Sprites) { Color = s_red, Queue = 3005 };
        // Writing an unknown name neither throws nor adds the property, and reading it gives 0.
        material.SetFloat("_NoSuchThing", 3);
        Assert.False(material.HasProperty("_NoSuchThing"));
        Assert.True(material.HasProperty("_Color"));
        Assert.Equal(0, material.GetFloat("_NoSuchThing"));

        // Both shaders have a colour, so its value carries over. The queue was set by hand and
        // survives both this change and a copy of the material.
        material.Shader = Shader.Find("Zipvale/Unlit")!;

        Assert.Equal(s_red, (Color32)material.Color);
        Assert.Equal(3005, material.Queue);
        Assert.Equal(3005, new Material(material).Queue);
        Assert.Null(Shader.Find("Zipvale/NoSuchShader"));
    }

    [Fact]
    public void A_sprite_keeps_its_picture_when_its_material_is_replaced()
    {
        FlatCamera();
        var red = new Texture2D(2, 2);
        red.SetPixels([s_red, s_red, s_red, s_red]);
        var sprite = new SceneObject("Sprite").AddComponent<SpriteRenderer>(sprite =>
            (sprite.Sprite, sprite.SharedMaterial) = (
                new Sprite(red, new Rect(0, 0, 2, 2), new Vector2(0.5f), 0.5f),
                new Material(Sprites)
            )
        );
        Frame();
        AssertNear(s_red, At(0, 0));

        // The new material has no texture, so the red must come from the sprite that the renderer
        // holds.
        sprite.SharedMaterial = new Material(Sprites);
        Frame();
        AssertNear(s_red, At(0, 0));
    }

    [Fact]
    public void Writing_to_a_renderers_own_material_changes_that_renderer_alone()
    {
        FlatCamera();
        var shared = new Material(Sprites);
        var left = Square(Color.White, new Vector3(-4, 0, 0), 4, shared);
        var right = Square(Color.White, new Vector3(4, 0, 0), 4, shared);
        // Reading Material gives left its own copy, so the shared one stays white for right.
        left.Material.Color = s_red;
        var copy = SceneObject.Copy(left);
        copy.Transform.Position = Vector3.Zero;
        // The copied object starts with left's material and must get its own here, or left would
        // turn blue as well.
        copy.Material.Color = s_blue;

        Frame();

        AssertNear(s_red, At(-4, 0));
        AssertNear(s_blue, At(0, 0));
        AssertNear(Color32.White, At(4, 0));
        Assert.Same(shared, right.SharedMaterial);
        // Once left has its own material, reading the property again makes no further copy.
        Assert.Same(left.SharedMaterial, left.Material);
    }

    /// <summary>
    /// The camera stands at z = -50, so a smaller z is nearer and drawn later. In the third case
    /// the higher queue wins although that square is farther away. In the last case everything is
    /// equal, and the square created later lies on top.
    /// </summary>
    [Theory]
    [InlineData(3000, 3000, 0, 1, "front")]
    [InlineData(3000, 3000, 1, 0, "back")]
    [InlineData(3001, 3000, 1, 0, "front")]
    [InlineData(3000, 3000, 0, 0, "back")]
    public void See_through_things_draw_by_queue_then_from_far_to_near(
        int frontQueue,
        int backQueue,
        float frontZ,
        float backZ,
        string above
    )
    {
        FlatCamera();
        Square(s_red, new Vector3(0, 0, frontZ)).Material.Queue = frontQueue;
        Square(s_blue, new Vector3(0, 0, backZ)).Material.Queue = backQueue;

        Frame();

        AssertNear(above == "front" ? s_red : s_blue, At(0, 0));
    }

    [Fact]
    public void LayersWithASortingAxisKeepTheirOrderWhenTheyTilt()
    {
        FlatCamera();
        var card = Square(s_blue, Vector3.Zero, 8);
        var badge = Square(s_red, new Vector3(3, 0, -0.1f), 2);
        badge.Transform.SetParent(card.Transform);
        card.SortingAxis = badge.SortingAxis = card.Transform;
        // The turn carries the badge's centre from x = 3 to about (2.2, 0, 2.1), farther from the
        // camera than the card's centre. By plain distance the card would cover it, but along the
        // card's own axis the badge is still 0.1 in front.
        card.Transform.EulerAngles = new Vector3(0, -45, 0);
        // A parent that is scaled only in x and y shears its tilted children.
        card.Transform.SetParent(new SceneObject("Slot").Transform);
        card.Transform.Parent!.LocalScale = new Vector3(0.5f, 0.5f, 1);

        Frame();

        // The slot halves x, so the badge's centre is at about 1.1.
        AssertNear(s_red, At(1.1f, 0));
    }

    [Fact]
    public void CopiesOfAMaterialShareADrawCallUntilTheyDiffer()
    {
        FlatCamera();
        var left = Square(Color.White, new Vector3(-3, 0, 0));
        var right = SceneObject.Copy(left);
        right.Transform.Position = new Vector3(3, 0, 0);
        // Each renderer now has its own material, but with equal contents, so they can still share
        // a call.
        left.Material.Color = right.Material.Color = s_red;
        Frame();
        var calls = Graphics.DrawCalls;

        right.Material.Color = s_blue;
        Frame();

        Assert.Equal(calls + 1, Graphics.DrawCalls);
        AssertNear(s_red, At(-3, 0));
        AssertNear(s_blue, At(3, 0));
    }

    [Fact]
    public void TwoNewTexturesOfOneMaterialAreRightInTheirFirstFrame()
    {
        FlatCamera();
        var (grey, ramp) = (new Texture2D(1, 1), new Texture2D(1, 1));
        // An alpha of 0 lets the blue square behind show through. The ramp is opaque red, so the
        // picture would differ if the two textures were mixed up in their first frame.
        grey.SetPixel(0, 0, new Color32(128, 128, 128, 0));
        ramp.SetPixel(0, 0, s_red);
        var material = new Material("Zipvale/Card/CharacterCard");
        material.SetTexture("_GrayscaleTexture", grey);
        material.SetTexture("_RampTexture", ramp);
        Square(s_blue, Vector3.UnitZ);
        Square(Color.White, Vector3.Zero, material: material);

        Frame();

        AssertNear(s_blue, At(0, 0));
    }

    [Fact]
    public void Textures_show_their_pixels_from_the_lower_left_and_blend_by_their_alpha()
    {
        FlatCamera();
        Square(s_blue, new Vector3(0, 0, 1), 8);
        var texture = new Texture2D(2, 2) { Filter = TextureFilter.Point };
        // Pixels run from the lower left to the right and then up. White with alpha 128 over blue
        // gives (128, 128, 255), and the fully transparent default leaves the blue as it is.
        texture.SetPixels([s_red, new Color32(0, 255, 0), new Color32(255, 255, 255, 128), default]);
        Square(Color.White, Vector3.Zero).Material.MainTexture = texture;

        Frame();

        AssertNear(s_red, At(-1, -1));
        AssertNear(new Color32(0, 255, 0), At(1, -1));
        AssertNear(new Color32(128, 128, 255), At(-1, 1));
        AssertNear(s_blue, At(1, 1));
    }

    [Fact]
    public void A_picture_file_takes_its_size_and_reads_back_as_written()
    {
        Color32[] pixels = [s_red, s_blue, new(10, 20, 30), new(200, 100, 50, 51), Color32.White, default];
        var texture = new Texture2D(1, 1);

        Assert.True(texture.LoadPicture(PixelData.EncodePng(pixels, 3, 2)));
        // Data that is no picture is refused with false and leaves the loaded size and pixels in
        // place, as the next checks show.
        Assert.False(texture.LoadPicture("no picture"u8));

        Assert.Equal((3, 2), (texture.Width, texture.Height));
        Assert.Equal(pixels, texture.Pixels.ToArray());
        // Pixel centres in a row of three lie at 1/6 and 1/2, so 1/3 is midway between red and
        // blue. A height of 0.25 is the centre of the lower of two rows.
        Assert.Equal(new Color32(128, 0, 128), (Color32)texture.Sample(1 / 3f, 0.25f));
    }

    /// <summary>With reversed edges, some drivers return 0 everywhere, though not those that run the tests.</summary>
    [Fact]
    public void EverySmoothstepRises()
    {
        var calls = Resources
            .LoadAll<Shader>("Shaders")
            .SelectMany(static shader => Smoothstep().Matches(shader.Source.Vertex + shader.Source.Fragment))
            .ToList();
        // Guards against a search that finds nothing, with which the check below would pass
        // without testing anything.
        Assert.NotEmpty(calls);
        Assert.All(calls, static call => Assert.True(Edge(call, 1) < Edge(call, 2), call.Value));

        static float Edge(Match call, int group) => float.Parse(call.Groups[group].Value, CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// Matches calls whose two edges are plain numbers. Those with a variable or an expression as
    /// an edge are not checked.
    /// </summary>
    [GeneratedRegex(@"smoothstep\((-?[0-9.]+), (-?[0-9.]+),")]
    private static partial Regex Smoothstep();

    [Fact]
    public void Front_sides_run_clockwise_also_on_mirrored_objects()
    {
        FlatCamera();
        var unlit = new Material("Zipvale/Unlit");
        var square = Square(s_red, Vector3.Zero, 4, unlit);
        // Mirroring reverses the order of the corners on screen, and the side must still count as
        // the front. The half turn below shows a real back side, which is not drawn.
        square.Transform.LocalScale = new Vector3(-1, 1, 1);
        var turned = Square(s_red, new Vector3(4, 0, 0), 2, unlit);
        turned.Transform.EulerAngles = new Vector3(0, 180, 0);

        Frame();

        AssertNear(s_red, At(0, 0));
        AssertNear(new Color32(0, 0, 0), At(4, 0));
    }
}
