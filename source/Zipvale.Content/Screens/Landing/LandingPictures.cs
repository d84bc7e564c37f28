/*
 * Starts loading the landing page's pictures before the page is opened. Prepare creates an object
 * that survives scene changes, Start begins the loads and keeps their operations, and Update
 * destroys the object once the flow reaches the landing page or the main menu.
 */
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Content.Screens.Landing;

/// <summary>Loads the landing page's pictures on worker threads during the splash, and holds them until used.</summary>
internal sealed class LandingPictures : Component
{
    private static readonly string[] s_pictures = ["Backgrounds/Menu", "Backgrounds/Name", "Tray/Strip"];

    private readonly List<AsyncOperation> _held = [];

    public static void Prepare()
    {
        if (WayToTitle.HasLandingPage)
        {
            new SceneObject(nameof(LandingPictures), typeof(LandingPictures)).KeepAcrossScenes();
        }
    }

    protected override void Start()
    {
        _held.AddRange(ScreenParts.Atlas("Landing").Prepare());
        _held.AddRange(s_pictures.Select(static picture => Resources.LoadAsync<Texture2D>("Textures/" + picture)));
    }

    protected override void Update()
    {
        // While the flow has no current node, the key is null and matches neither constant, so the
        // object lives on.
        if (FlowManager.Instance.CurrentViewNode?.Key is GameConstants.LANDING_PAGE or GameConstants.MAIN_MENU_VIEW_KEY)
        {
            Destroy(SceneObject);
        }
    }
}
