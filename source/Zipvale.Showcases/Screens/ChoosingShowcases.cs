/*
 * Opens the game directly at the selection screen for one or two players, or at the card
 * collection. Each class only supplies Open, which GameShowcase calls once the services are ready,
 * and which launches the flow at a view key without a loading screen.
 */
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Showcases;

[SceneName("Showcase/ChooseTrain", About = "a child alone chooses a train: flick the cards, tap the train")]
internal sealed class ChooseTrainShowcase : GameShowcase
{
    protected override void Open() =>
        FlowManager.Instance.Launch(null, null, GameConstants.PLAYER_SELECTION_VIEW_KEY, useLoading: false);
}

[SceneName("Showcase/ChooseTwo", About = "two children choose their trains, and then a track")]
internal sealed class ChooseTwoShowcase : GameShowcase
{
    protected override void Open() =>
        FlowManager.Instance.Launch(null, null, GameConstants.TWO_PLAYER_SELECTION_VIEW_KEY, useLoading: false);
}

[SceneName("Showcase/Collection", About = "the collection; the first train has cogs that can be moved")]
internal sealed class CollectionShowcase : GameShowcase
{
    protected override void Open()
    {
        var services = ApplicationServices.Instance;
        var voren = services.CharactersService.CharacterDatas.GetData(eTrainIDs.VOREN)!;
        // The sample values are written and saved only while no cogs are collected, so progress
        // from an earlier run is kept.
        if (voren.CogPiecesCollected == 0)
        {
            (voren.CurrentStartingSpeedStat, voren.CurrentBoostStat, voren.CogPiecesCollected) = (2, 3, 30);
            voren.SaveAll();
        }

        // The mode is set before the launch, so the collection view starts with it.
        services.GameStatusService.GameMode = eGameModes.CARD_COLLECTION;
        FlowManager.Instance.Launch(null, null, GameConstants.CARD_COLLECTION_VIEW_KEY, useLoading: false);
    }
}
