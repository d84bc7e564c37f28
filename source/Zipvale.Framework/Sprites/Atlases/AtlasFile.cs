/*
 * Parses an atlas file once into resolutions and a sorted name list, then builds atlas components
 * from them. Register connects this to the resource system: a reader parses the file, and the
 * function it returns makes the object. The order of lines matters, since a sprite belongs to the
 * resolution and the page named last before it.
 */
using System.Globalization;
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Reads the atlases that the build packs: a text file with a line for each sprite, its values separated by tabs, and
/// the pictures that it names.
/// </summary>
public sealed class AtlasFile : Template
{
    private const string SpriteShader = "Zipvale/SpriteBlendColor";

    private readonly List<AtlasDataResolution> _resolutions = [];
    private readonly List<string> _names = [];

    private AtlasFile(string file)
    {
        var material = "";
        foreach (var line in File.ReadLines(file))
        {
            switch (line.Split('\t'))
            {
                case ["resolution", var scale]:
                    _resolutions.Add(new AtlasDataResolution(Number(scale)));
                    break;
                case ["page", var path]:
                    material = path;
                    break;
                // A sprite line has exactly nine fields: the name, two opposite corners of the
                // shape, and the same two corners in the texture. Corners -1, -2 and 1, 2 give the
                // vertices (-1, -2), (1, -2), (-1, 2) and (1, 2).
                case [var name, .. { Length: 8 } numbers]:
                    // Throws if no resolution line came before, or if the name occurs twice in one
                    // resolution.
                    _resolutions[^1]
                        .SpriteDataList.Add(name, Sprite(name, material, Array.ConvertAll(numbers, Number)));
                    break;
                // Blank lines end here too, so the file must not contain them.
                default:
                    throw new InvalidDataException($"its line \"{line}\" says nothing known.");
            }
        }

        foreach (var resolution in _resolutions)
        {
            // Keys and Values are lists that only this call fills from the dictionary; without it
            // the names below would be empty.
            resolution.SpriteDataList.OnBeforeSerialize();
        }

        // The first resolution supplies the names for all, so each resolution must hold the same
        // sprites. A file without any resolution fails here.
        _names.AddRange(_resolutions[0].SpriteDataList.Keys);
        // Sprite indices are places in this list; ordinal order makes them independent of the line
        // order and the machine's culture.
        _names.Sort(StringComparer.Ordinal);
    }

    /// <summary>Registers the readers of atlases, and of pictures as materials.</summary>
    public static void Register()
    {
        Resources.AddReader<SceneObject>(
            [".atlas"],
            static file =>
            {
                var atlas = new AtlasFile(file);
                return () => atlas.Make();
            }
        );
        Resources.AddReader<Material>(
            [".png", ".jpg"],
            static file =>
            {
                var read = Texture2D.Read(file);
                return () => new Material(SpriteShader) { Name = "", MainTexture = read() };
            }
        );
    }

    public override void Build(SceneObject root) =>
        root.AddComponent<TavroSpriteAtlasData>(atlas =>
        {
            // Components built from the same AtlasFile share these lists, so a change through one
            // shows in the others.
            atlas._resolutions = _resolutions;
            atlas._sprites = _names;
            atlas._createdVersion = atlas._generatedVersion = Application.Version;
        });

    private static SpriteData Sprite(string name, string material, float[] numbers) =>
        new()
        {
            Name = name,
            Vertices =
            [
                new Vector3(numbers[0], numbers[1], 0),
                new Vector3(numbers[2], numbers[1], 0),
                new Vector3(numbers[0], numbers[3], 0),
                new Vector3(numbers[2], numbers[3], 0),
            ],
            Uvs =
            [
                new Vector2(numbers[4], numbers[5]),
                new Vector2(numbers[6], numbers[5]),
                new Vector2(numbers[4], numbers[7]),
                new Vector2(numbers[6], numbers[7]),
            ],
            Material = material,
            MaterialAssetReferenceGuid = material,
            Anchor = TavroSpriteAnchor.MiddleCenter,
        };

    /// <summary>
    /// Files use a dot as the decimal separator, whatever the culture of the machine.
    /// </summary>
    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
