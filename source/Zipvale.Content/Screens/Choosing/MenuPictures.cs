using System.Collections;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Screens;

/// <summary>
/// Loads the menus' atlases, backgrounds and the cards' pictures while the title shows, and keeps them. Otherwise each
/// screen would open a third of a second later, and each card would stutter when it first appears on a carousel.
/// </summary>
internal sealed class MenuPictures : Component
{
    private static readonly string[] s_atlases = ["Cards", "Panels", "Backdrop", "CardIcons", "Cogs", "Markers"];

    private readonly List<Texture2D?> _held = [];

    public static void Prepare()
    {
        if (Graphics.IsStarted && !GenericFunctions.IsLowEndDevice() && Scenes.FindComponent<MenuPictures>() == null)
        {
            new SceneObject(nameof(MenuPictures), typeof(MenuPictures)).KeepAcrossScenes();
        }
    }

    protected override void Start() => StartRoutine(Load());

    private IEnumerator Load()
    {
        foreach (var atlas in s_atlases)
        {
            ScreenParts.Atlas(atlas).Prepare();
            yield return null;
        }

        var trains = GameConstants.TRAIN_IDS_TO_CHARACTER_NAME.Values;
        string[] pictures =
        [
            "Backgrounds/Menu",
            .. trains.Select(static train => "Characters/" + train),
            .. trains.Select(static train => "CharacterFaces/" + train),
            "Backgrounds/MenuViolet",
            "MapSelection/Map",
        ];
        foreach (var picture in pictures)
        {
            var request = Resources.LoadAsync<Texture2D>("Textures/" + picture);
            yield return request;
            _held.Add(request.Asset);
        }
    }
}
