/*
 * Fills the resource registry with the hub's screens, icon sections and popups. Register walks the
 * folder table and creates a set of templates for the shape in each row; Add then ties each
 * template to a path, so the folder in the path selects the layout, while the made object is named
 * after the last segment alone.
 */
using Zipvale.Engine;

namespace Zipvale.Content.Hub;

/// <summary>The hub's screens and sections, for each shape of window. Other shapes fall back to 4:3 or 3:4.</summary>
internal sealed class HubTemplates : AssetGroup
{
    private static readonly (string Folder, HubShape Shape)[] s_folders =
    [
        ("Landscape/_2x1", HubShape.Wide),
        ("Landscape/_16x9", HubShape.Wide),
        ("Landscape/_4x3", HubShape.Narrow),
        ("Portrait/_3x4", HubShape.Upright),
    ];

    public override void Register()
    {
        foreach (var (folder, shape) in s_folders)
        {
            Add($"Hub/{folder}/TavroNetworkHubMoreTavro", new HubScreen(shape, isForOneApp: false));
            // Upright gets no one-app screen, so the table yields 19 paths: five for each of three
            // rows and four for the last.
            if (shape != HubShape.Upright)
            {
                Add($"Hub/{folder}/TavroNetworkHubMoreTavro_VideoAd", new HubScreen(shape, isForOneApp: true));
            }

            Add($"Layouts/{folder}/LargeIcons", new IconsSection(shape));
            Add($"Layouts/{folder}/ImagePopup", new PopupSection(shape, isFilm: false));
            Add($"Layouts/{folder}/VideoPopupTrigger", new PopupSection(shape, isFilm: true));
        }
    }

    private static void Add(string path, Template template) =>
        Resources.Register("Prefabs/" + path, () => template.Make(Path.GetFileName(path)));
}

internal enum HubShape
{
    Wide,
    Narrow,
    Upright,
}
