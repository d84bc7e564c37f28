using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content;

/// <summary>File readers in addition to the engine's own.</summary>
internal sealed class FileKinds : AssetGroup
{
    /// <summary>
    /// A picture with one of these in its path has a much higher resolution than the smallest atlases.
    /// </summary>
    private static readonly string[] s_finePictures =
    [
        "/Characters/",
        "/CharacterFaces/",
        "/TrackPreviews/",
        "/Backgrounds/Versus.",
    ];

    public override void Register()
    {
        AtlasFile.Register();
        Resources.AddReader<Texture2D>(Texture2D.Extensions, static file => Texture2D.Read(file, IsTooFine(file)));
    }

    /// <summary>Whether a weak device has to reduce a picture to the resolution of the sprites around it.</summary>
    private static bool IsTooFine(string file) =>
        Quality.Tier == QualityTier.Low
        && TavroSprite.ScreenScale < 1.5f
        && s_finePictures.Any(file.Replace('\\', '/').Contains);
}
