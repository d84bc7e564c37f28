namespace Zipvale.Workshop.Packer;

/// <summary>Converts one picture to a texture of its own.</summary>
internal sealed class TextureJob(string folder, string name, string target, string file)
    : Job(folder, $"{name}/{Path.GetFileNameWithoutExtension(file)}", target, [file])
{
    /// <summary>Pixels per unit.</summary>
    private const float Density = 2;

    /// <summary>The maximum width in pixels. Backgrounds need no more than the resolution of common screens.</summary>
    private const float MaxWidth = 2560;

    public override string[] Run()
    {
        var output = Path.Combine(Target, Name + ".png");
        using var picture = Picture.Read(Files[0]);
        using var pixels = picture.Draw(Math.Min(Density, MaxWidth / picture.Size.Width));
        Pixels.Save(pixels, output);
        return [output];
    }
}
