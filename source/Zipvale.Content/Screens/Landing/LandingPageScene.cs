using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Screens.Landing;

/// <summary>Three trains on a hill, the game's name, a big play button, and the tray of other games above.</summary>
[SceneName("LandingPage")]
internal sealed class LandingPageScene : SceneRecipe
{
    protected override void Build()
    {
        var view = new SceneObject("LandingPage").AddComponent<CrossPromoView>();
        var screen = view.Transform;
        AddBackground(screen, z: 9);

        // The trains' shadows are painted on the hills, so trains and hills have to move together.
        var land = AddGroup(screen, "Land").OnNarrowScreens(0.76f, 10, -93);
        AddSprite(land, "Landing", "Hills", 0, -244, 8);
        AddTrain(land, "Dumlo", -420, -264, z: 6, scale: 0.86f, beat: 0.9f);
        AddTrain(land, "Roska", 120, -264, z: 6, scale: 0.86f, beat: 1.1f);
        AddTrain(land, "Voren", -150, -310, z: 5, scale: 1.08f, beat: 1.3f);
        AddPicture(land, "Backgrounds/Name", 572, 132).Transform.LocalPosition = new Vector3(-150, 122, 7);

        var play = AddGroup(screen, "PlayHolder", 478, -150).OnNarrowScreens(0.86f, 356, -190);
        view.UIPlayButton = AddButton(play, "Play", 0, 0);
        view.UIPlayButton.ButtonDisableSpriteName = view.UIPlayButton.ButtonUpSpriteName;
        var rings = HintParts.AddTapHint(play, 520, z: 0.5f);
        rings.Init(loop: 1.6f, pulse: 0.3f);
        rings.PlayHint(loop: true, isPulsing: true);

        view._whiteScreenRenderer = AddCover(screen, "White", Color.White, -3);
        view._music = new AssetReference<AudioClip>(AudioManager.MusicPath + GameConstants.MAIN_MENU_MUSIC);
    }

    /// <summary>Adds a train that breathes, and that whistles and jumps for joy when it is tapped.</summary>
    /// <param name="beat">Seconds to breathe in.</param>
    private static void AddTrain(Transform land, string name, float x, float y, float z, float scale, float beat)
    {
        var place = AddGroup(land, name + "Place", x, y, z);
        place.LocalScale = new Vector3(scale, scale, 1);
        var body = AddGroup(place, "Body");
        AddSprite(body, "Landing", name).Transform.ScaleYTo(1.03f, beat).SetLoops(-1, LoopKind.BackAndForth);
        place.AddComponent<BoxCollider>(static box =>
            (box.Center, box.Size) = (new Vector3(0, 165, 0), new Vector3(260, 330, 0))
        );
        place.AddComponent<TouchHandlerBehaviour>(touch =>
            touch._started.Add(
                (_, _) =>
                {
                    AudioManager.Instance.PlaySFX("Whistle_" + name);
                    Tweens.Kill(body, complete: true);
                    body.PunchScale(new Vector3(-0.1f, 0.16f, 0), 0.7f, vibrato: 6);
                }
            )
        );
    }
}
