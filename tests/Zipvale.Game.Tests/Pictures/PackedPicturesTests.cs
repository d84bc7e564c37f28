/*
 * Checks the packed atlases in two ways: the first test walks through the data of all loaded
 * atlases and compares names, materials and places, and the second draws one sprite and reads
 * pixels back to see where it lands.
 */
using System.Numerics;
using Zipvale.Content;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Pictures;

/// <summary>Tests the sprite atlases that the build packs from the flat pictures.</summary>
public sealed class PackedPicturesTests : WorldTest
{
    [Fact]
    public void EveryAtlasHasEachSpriteAtEveryResolutionInAPlaceOfItsOwn()
    {
        var atlases = Resources.LoadAll<TavroSpriteAtlasData>("SpriteAtlases");
        Assert.True(atlases.Count > 40);
        foreach (var atlas in atlases)
        {
            Assert.True(atlas.Resolutions.Count > 1);
            // Resolutions run from the largest scale to the smallest; only the two ends are
            // compared.
            Assert.True(atlas.Resolutions[0].Scale > atlas.Resolutions[^1].Scale);
            foreach (var resolution in atlas.Resolutions)
            {
                // Only the keys are sorted here, so the atlas's own list must already be in
                // ordinal order.
                Assert.Equal(atlas.Sprites, resolution.SpriteDataList.Keys.Order(StringComparer.Ordinal));
                var placed = new List<SpriteData>();
                foreach (var sprite in resolution.SpriteDataList.Values)
                {
                    Assert.True(Resources.Exists(sprite.Material), sprite.Material);
                    // Comparing with the sprites placed so far covers each pair once.
                    Assert.DoesNotContain(placed, other => Overlap(other, sprite));
                    placed.Add(sprite);
                }
            }
        }
    }

    [Fact]
    public void SpritesStandAroundTheMiddleOfTheirPicture()
    {
        // The orthographic size is half of the 240 rows, so one unit covers one pixel and the
        // origin lies at (160, 120).
        UseGraphics(320, 240);
        var camera = new SceneObject("Camera").AddComponent<Camera>(camera =>
        {
            (camera.IsOrthographic, camera.OrthographicSize) = (true, 120);
            (camera.ClearMode, camera.BackgroundColor) = (ClearMode.Color, Color.Black);
        });
        camera.Transform.Position = new Vector3(0, 0, -10);
        new SceneObject("Button").AddComponent<TavroSprite>(sprite =>
        {
            sprite._atlasData = Resources.Load<TavroSpriteAtlasData>("SpriteAtlases/Buttons/ButtonsData");
            sprite._currentSprite = "Home_Up";
        });
        Frame();

        var pixels = Graphics.ReadPixels();
        // Pixels are indexed as x + y * width. The corner must stay background, while the house is
        // probed ten rows from the middle.
        Assert.Equal(new Color32(0, 0, 0, 255), pixels[5 + 5 * 320]);
        var house = pixels[160 + 130 * 320];
        Assert.True(house is { R: > 240, G: > 240, B: > 240 }, house.ToString());
    }

    /// <summary>
    /// Takes Uvs[0] as the low corner and Uvs[3] as the high one. The comparisons are strict, so
    /// sprites that merely share an edge, such as 0 to 0.5 and 0.5 to 1, do not overlap.
    /// </summary>
    private static bool Overlap(SpriteData a, SpriteData b) =>
        a.Material == b.Material
        && a.Uvs[0].X < b.Uvs[3].X
        && b.Uvs[0].X < a.Uvs[3].X
        && a.Uvs[0].Y < b.Uvs[3].Y
        && b.Uvs[0].Y < a.Uvs[3].Y;
}
