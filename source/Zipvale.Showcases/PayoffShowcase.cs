/*
 * Puts one train's progress and the game status into the state after a won race, then opens the
 * card evolution view. The launch passes only the view's key, so progress and status must be
 * complete before it.
 */
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Showcases;

/// <summary>The real payoff after the sixth win: the wheel gets full, and on the map the card turns silver.</summary>
[SceneName("Showcase/Payoff", About = "the reward of a race with a full wheel: place the cog, see the card evolve")]
internal sealed class PayoffShowcase : GameShowcase
{
    protected override void Open()
    {
        var progress = ApplicationServices.Instance.CharactersService.CharacterDatas.GetData(eTrainIDs.VOREN)!;
        // Clears earlier progress first, so that the result does not depend on what was played
        // before. SaveAll below then replaces this train's stored progress.
        progress.ResetAll();
        (progress.CogPiecesCollected, progress.CogWheelProgression, progress.CurrentAccelerationStat) = (10, 4, 1);
        progress.SaveAll();

        var status = ApplicationServices.Instance.GameStatusService;
        // Train, track, waiting payoff and reward must describe the same race, here Voren on
        // Funnel Tunnel.
        status.GameMode = eGameModes.SINGLE_PLAYER;
        status.TrainData1 = status.TrainCollection.FindById(eTrainIDs.VOREN);
        status.TrackData = status.TrackCollection.FindByType(eTrackTypes.FUNNEL_TUNNEL);
        (status.TrainAwaitingPayoff, status.CurrentMissionReward) = (eTrainIDs.VOREN, 2);
        FlowManager.Instance.Launch(null, null, GameConstants.CARD_EVOLUTION_VIEW_KEY, useLoading: false);
    }
}
