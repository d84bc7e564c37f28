/*
 * Checks how a striped picture file looks when drawn small or halved, and whether its pixels
 * return from disk after an eviction. WriteStripes puts the file in one fixed place, Show draws it
 * on a square eight units wide, and the tests read back the colour at x = 0.5. With eight columns
 * that point is the middle of column 4, which has the first colour of the pair.
 */
using System.Numerics;

namespace Zipvale.Engine.Tests.Drawing;

public sealed class PictureFileTests : DrawingTest
{
    private const string Mounted = "PictureFileTests/";

    private static readonly Color32 s_red = new(255, 0, 0);
    private static readonly Color32 s_blue = new(0, 0, 255);
    private static readonly Color32 s_mixed = new(128, 0, 128);

    [Theory]
    [InlineData(8, 8, false, false)]
    [InlineData(8, 8, true, true)]
    [InlineData(8, 1, true, true)]
    [InlineData(514, 301, false, true)]
    public void StripesMeltTogetherWhenHalvedOrSeenSmall(int width, int height, bool isHalved, bool melts)
    {
        var picture = Texture2D.Read(WriteStripes(width, height), isHalved)();
        Show(picture);

        Frame();

        AssertNear(melts ? s_mixed : s_blue, At(0.5f, 0), tolerance: 30);
        // Halving affects what is drawn: the size and the pixels still read as they are in the
        // file.
        Assert.Equal((width, height), (picture.Width, picture.Height));
        Assert.Equal(s_blue, picture.Pixels[0]);
    }

    [Theory]
    [InlineData(QualityTier.Low, false, true)]
    [InlineData(QualityTier.Low, true, false)]
    [InlineData(QualityTier.Mid, false, false)]
    public void AnEvictedPictureComesBackFromItsFile(QualityTier tier, bool isInAScene, bool isEvicted)
    {
        Quality.ForcedTier = tier;
        Resources.Mount(Path.GetDirectoryName(WriteStripes(8, 8))!, Mounted);
        try
        {
            var square = Show(Resources.Require<Texture2D>(Mounted + "Stripes"));
            var material = square.SharedMaterial;
            Frame();
            square.SceneObject.SetActive(false);
            // The square is inactive either way, so what differs is whether an object of the scene
            // still refers to the material.
            square.SharedMaterial = isInAScene ? material : null;

            Resources.EvictUnused();
            // The same file is now red all over, so red on the screen proves a second reading and
            // blue proves that the old pixels were kept.
            WriteStripes(8, 8, s_red);
            square.SharedMaterial = material;
            square.SceneObject.SetActive(true);
            Frame();

            AssertNear(isEvicted ? s_red : s_blue, At(0.5f, 0), tolerance: 30);
        }
        finally
        {
            // Resources is shared by all tests, so the folder is unmounted even when an assertion
            // fails.
            Resources.Unmount(Mounted);
        }
    }

    /// <summary>Writes a picture of vertical stripes, one pixel wide. Every second stripe is red.</summary>
    private static string WriteStripes(int width, int height, Color32? first = null)
    {
        // Colours alternate over the running index, so the stripes are vertical only for an even
        // width. An odd one would give a chessboard.
        var pixels = Enumerable.Range(0, width * height).Select(i => i % 2 == 0 ? first ?? s_blue : s_red);
        var file = Path.Combine(
            Directory.CreateDirectory(Path.Combine(DataFolder, "pictures")).FullName,
            "Stripes.png"
        );
        File.WriteAllBytes(file, PixelData.EncodePng([.. pixels], width, height));
        return file;
    }

    private static MeshRenderer Show(Texture2D picture)
    {
        FlatCamera();
        return Square(Color.White, Vector3.Zero, 8, new Material(Sprites) { MainTexture = picture });
    }
}
