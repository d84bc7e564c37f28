using System.Collections;
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Content.Screens;

/// <summary>The title: two big buttons before a valley in the sun.</summary>
[SceneName("MainMenu")]
internal sealed class TitleScene : SceneRecipe
{
    public override IEnumerator BuildInSteps()
    {
        var valley = new TitleValley(new SceneObject("Valley"));
        for (var steps = valley.BuildInSteps(); steps.MoveNext(); )
        {
            yield return null;
        }

        var screen = new SceneObject("MainMenu", typeof(TitleView)).Transform;
        AddWindow(screen, valley.Camera);
        var players = ScreenParts.AddGroup(screen, "Players").OnNarrowScreens(0.78f, 0, -30);
        AddPlayers(players, "OnePlayer", -200, "TXT_ONE_PLAYER", "GO_TO_PLAYER_SELECTION");
        AddPlayers(players, "TwoPlayers", 200, "TXT_TWO_PLAYERS", "GO_TO_TWO_PLAYER_SELECTION");
        ScreenParts.AddButton(screen, "Collection", -554, -234, "GO_TO_CARD_COLLECTION").HeldToSide();
        ScreenParts.AddButton(screen, "Settings", -592, 296, "GO_TO_SETTINGS").HeldToSide();
        ScreenParts.AddButton(screen, "Hub", 590, 292, "GO_TO_LANDING_PAGE").HeldToSide();
        var side = ScreenParts.AddGroup(screen, "Side", 496, 120).HeldToSide();
        // Smaller, and further out, where it would hide the end of the game's name.
        SpokenGreeting
            .Add(side, "TITLESCREEN_ACCESSED", "TXT_ALL_ABOARD", 0, 0)
            .Transform.OnNarrowScreens(0.8f, 32, -10);
    }

    /// <summary>Behind all buttons: hands touches on to the trains in the valley.</summary>
    private static void AddWindow(Transform screen, Camera valley)
    {
        var window = new SceneObject("Window", screen) { Layer = GameLayers.Gui };
        window.Transform.LocalPosition = new Vector3(0, 0, 50);
        window.AddComponent<BoxCollider>(static box => box.Size = new Vector3(1820, 768, 0));
        window.AddComponent<TouchHandlerBehaviour>(touch =>
            touch._started.Add(
                (_, finger) =>
                {
                    if (Physics.Cast(valley.ScreenToRay(finger.Position), out var hit))
                    {
                        hit.Collider.GetComponent<TitleTrain>().OrNull()?.Whistle();
                    }
                }
            )
        );
    }

    /// <summary>The words sink with the plate.</summary>
    private static void AddPlayers(Transform players, string name, float x, string text, string action)
    {
        var button = ScreenParts.AddButton(players, name, x, -126, action);
        button.IconObject = ScreenParts.AddText(button.Transform, text, 0, -100, 58, 290).Transform;
        button.IconObjectDownOffset = new Vector3(0, -12, 0);
    }
}

internal sealed class TitleView : View
{
    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        AudioManager.Instance.SetMusicAsLooping(true);
        AudioManager.Instance.PlayMusic(GameConstants.MAIN_MENU_MUSIC);
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        GetComponentInChildren<SpokenGreeting>()!.Say();
    }
}
