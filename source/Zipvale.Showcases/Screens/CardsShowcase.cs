/*
 * Builds a scene of train cards without starting the whole game: only localization and the touch
 * and camera managers are set up first. Build fills two groups through AddCard, one with a small
 * card per train and one with the first four trains enlarged, and a side button swaps them. The
 * card's number alone picks its look, so a train looks the same on both pages.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Game.CharacterCard;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Showcases;

/// <summary>All cards in the four looks, and on a second page four of them large.</summary>
[SceneName("Showcase/Cards", About = "all cards in four looks: a tap turns one over, or evolves it")]
internal sealed class CardsShowcase : SceneRecipe
{
    private const int Columns = 6;
    private const int FaceDownCards = 2;

    protected override void Build()
    {
        DataAsset.Create<LocalizationInitializer>().Initialize();
        new SceneObject(nameof(TouchManager), typeof(TouchManager));
        new SceneObject(nameof(CameraManager), typeof(CameraManager));
        var screen = ScreenParts.AddGroup(null, "Screen");
        ScreenParts.AddMenuGround(screen);

        var all = ScreenParts.AddGroup(screen, "All");
        var large = ScreenParts.AddGroup(screen, "Large");
        large.SceneObject.SetActive(false);
        // Sorting fixes which train gets which index, and so its place and look.
        var trains = GameConstants.TRAIN_IDS_TO_CHARACTER_NAME.Keys.Order().ToArray();
        for (var i = 0; i < trains.Length; i++)
        {
            // Rows hold six cards; for example, i = 7 is column 1 of row 1, at (-360, 0).
            var place = new Vector2(-560 + i % Columns * 200, 250 - i / Columns * 250);
            AddCard(all, trains[i], i, place, 0.28f)._isFaceDown = i >= trains.Length - FaceDownCards;
        }

        for (var i = 0; i < 4; i++)
        {
            AddCard(large, trains[i], i, new Vector2(-500 + i * 328, 70), 0.52f);
        }

        ScreenParts.AddButton(screen, "Right", 610, -280).HeldToSide().ButtonFiredResponse += () =>
        {
            all.SceneObject.SetActive(!all.SceneObject.IsActiveSelf);
            // This reads the state just set above, so exactly one page is active after a press.
            large.SceneObject.SetActive(!all.SceneObject.IsActiveSelf);
        };
    }

    private static CardStand AddCard(Transform page, eTrainIDs train, int number, Vector2 place, float scale)
    {
        var stand = ScreenParts.AddGroup(page, train.ToString(), place.X, place.Y, -10);
        stand.LocalScale = new Vector3(scale, scale, 1);
        stand.AddComponent<BoxCollider>(static box => box.Size = new Vector3(600, 840, 0));
        stand.AddComponent<UIButton>();
        // The remainder cycles through four looks; card 5 gets look 1.
        return stand.AddComponent<CardStand>(it => (it._train, it._look) = (train, (eCharacterEvolution)(number % 4)));
    }
}
