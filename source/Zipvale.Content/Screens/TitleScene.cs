using System.Collections;
using System.Numerics;
using Zipvale.Content.Cards;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Screens;

/// <summary>The title: two big buttons before a valley in the sun.</summary>
[SceneName("MainMenu")]
internal sealed class TitleScene : SceneRecipe
{
    /// <summary>Cancels the factor by which <see cref="MainMenuView"/> enlarges the buttons on wide screens.</summary>
    private const float ButtonScale = 1 / 1.1f;

    private const float PlayersY = -126;

    /// <summary>The distance from the middle at which a button is out of sight, even on the widest screen.</summary>
    private const float Outside = 1100;

    public override IEnumerator BuildInSteps()
    {
        var valley = new TitleValley(new SceneObject("Valley"));
        for (var steps = valley.BuildInSteps(); steps.MoveNext(); )
        {
            // Yields only to wait for worker threads. No loading screen hides this transition, and if the valley were
            // built over several frames, it would take several times as long.
            if (steps.Current is Task work)
            {
                yield return work;
            }
        }

        MenuPictures.Prepare();
        var view = new SceneObject("MainMenu").AddComponent<MainMenuView>();
        var screen = view.Transform;
        AddWindow(screen, valley.Camera);
        AddPlayers(view);
        AddCollection(view);
        AddSettings(view);
        view._clashSparks = AddClashSparks(screen);
        view._whiteFlashMeshRenderer = AddCover(screen, "WhiteFlash", Color.White, -2);
        view._touchBlocker = AddTouchArea(screen, "TouchBlocker", -2);
        view._touchBlocker.AddComponent<TouchBlocker>(static blocker => blocker.Priority = TouchPriority.Lowest);
        view._buttonAnimationScale = 0.16f;
        (view._preClashSFX, view._clashSFX) = (Sound("Title_PreClash"), Sound("Title_Clash"));
        view._mainMenuMusic = Resources.Load<AudioClip>("Audio/Music/" + GameConstants.MAIN_MENU_MUSIC);
    }

    private static void AddPlayers(MainMenuView view)
    {
        var players = AddGroup(view.Transform, "Players", z: -0.5f).OnNarrowScreens(0.82f, 0, -30);
        view._playerOneShownAnchor = AddGroup(players, "OneShown", -200, PlayersY);
        view._playerTwoShownAnchor = AddGroup(players, "TwoShown", 200, PlayersY);
        view._playerOneHiddenAnchor = AddGroup(players, "OneHidden", -Outside, PlayersY);
        view._playerTwoHiddenAnchor = AddGroup(players, "TwoHidden", Outside, PlayersY);
        view._onePlayerButton = AddPlayerButton(view._playerOneShownAnchor, "OnePlayer", "TXT_ONE_PLAYER");
        view._twoPlayerButton = AddPlayerButton(view._playerTwoShownAnchor, "TwoPlayers", "TXT_TWO_PLAYERS");
    }

    private static UIButton AddPlayerButton(Transform anchor, string name, string text)
    {
        var button = AddButton<ZVLMainMenuIconUIButton>(anchor, name, 0, 0, z: 0, scale: ButtonScale);
        // A pressed button raises its label. This space is flipped, so that the label sinks with the plate.
        const float Sink = -12 / ZVLMainMenuIconUIButton.LOCALIZED_TEXT_Y_ADJUSTMENT;
        var space = AddGroup(button.Transform, "LabelSpace", y: -100);
        space.LocalScale = new Vector3(1, Sink, 1);
        button._localizedText = AddGroup(space, "Label");
        button._localizedText.LocalScale = new Vector3(1, 1 / Sink, 1);
        AddText(button._localizedText, text, 0, 0, 58, 290);
        return button;
    }

    private static void AddCollection(MainMenuView view)
    {
        var panel = AddSlidingPanel(view.Transform, "CollectionPanel", -554, -234, new Vector2(-420, 0));
        panel._easeType = Ease.OutCubic;
        view._cardsCollectionButton = AddButton<EliteUIButton>(panel.Transform, "Collection", 0, 0, scale: ButtonScale);
        view._introElitePanels.Add(panel.Carrying(view._cardsCollectionButton));

        var hint = AddGroup(panel.Transform, "Hint", z: 1).AddComponent<ZVLCardCollectionHint>();
        hint._godRay = AddLight(hint.Transform, "Rays", z: 1, scale: 0.72f);
        // With the hint's alpha of 0.1 to 0.2, only a colour brighter than white is visible in front of the valley.
        hint._godRay.SharedMaterial!.SetColor("_TintColor", new Color(5, 5, 4, 0));
        hint._godRay.IsEnabled = false;
        for (var i = 0; i < 3; i++)
        {
            hint._pulseHintCircles.Add(HintParts.AddPulseRing(hint.Transform, 420));
        }

        hint._starParticles = HintParts.AddStarBurst(AddGroup(hint.Transform, "Front", z: -2), 300, count: 14);
        view._cardCollectionHint = hint;
    }

    private static void AddSettings(MainMenuView view)
    {
        var panel = AddGroup(AddGroup(view.Transform, "SettingsHolder", -592, 296).HeldToSide(), "SettingsPanel")
            .AddComponent<UIPanel>(static panel =>
                (panel.HiddenPositionDiff, panel.ShouldHideOnStart, panel.SfxHide) = (
                    new Vector3(-200, 0, 0),
                    true,
                    Sound("Panel_SlideOut")
                )
            );
        view._settingsButton = AddButton<InfoMenuButton>(
            panel.Transform,
            "Settings",
            0,
            0,
            static button => (button.ActionKey, button._showLeavingAgeGate) = (GameConstants.GO_TO_SETTINGS, false),
            scale: ButtonScale
        );
        view._introPanels.Add(panel);
    }

    private static ParticleEmitter AddClashSparks(Transform screen)
    {
        var stars = Glitter.AddBurst(AddGroup(screen, "Clash", z: -1), "StarBit", 36, reach: 460, size: 74);
        stars.Gravity = new Vector3(0, -900, 0);
        Glitter.AddFlash(stars.Transform, "Flash", 560, 0.35f);
        return stars;
    }

    /// <summary>Adds an area behind all buttons that forwards touches to the trains in the valley.</summary>
    private static void AddWindow(Transform screen, Camera valley) =>
        AddTouchArea(screen, "Window", 50)
            .AddComponent<TouchHandlerBehaviour>(touch =>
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

    private static SceneObject AddTouchArea(Transform screen, string name, float z) =>
        AddGroup(screen, name, z: z)
            .AddComponent<BoxCollider>(static box => box.Size = new Vector3(1820, 768, 0))
            .SceneObject;
}
