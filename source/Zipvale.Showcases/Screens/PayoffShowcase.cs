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
        progress.ResetAll();
        (progress.CogPiecesCollected, progress.CogWheelProgression, progress.CurrentAccelerationStat) = (10, 4, 1);
        progress.SaveAll();

        // The map as it was left before the race: five wins, and the sixth rival on the first track.
        Save($"UPDATE_PROGRESSION_VALIDATED_{Application.Version}", 1);
        Save("_MissionRivalLevel", 1);
        Save("_MissionRivalID_0", (int)eTrainIDs.PELDOR);
        Save("_MissionTrack_0", (int)eTrackTypes.FUNNEL_TUNNEL);
        Save("UI_DEFEATED_RIVALS", 5);

        var status = ApplicationServices.Instance.GameStatusService;
        status.GameMode = eGameModes.SINGLE_PLAYER;
        status.TrainData1 = status.TrainCollection.FindById(eTrainIDs.VOREN);
        status.TrackData = status.TrackCollection.FindByType(eTrackTypes.FUNNEL_TUNNEL);
        (status.TrainAwaitingPayoff, status.CurrentMissionReward) = (eTrainIDs.VOREN, 2);
        FlowManager.Instance.Launch(null, null, GameConstants.CARD_EVOLUTION_VIEW_KEY, useLoading: false);
    }

    private static void Save(string key, int value) =>
        SaveManager.Instance.Save(MissionMap.GetFormattedSaveKey(eTrainIDs.VOREN, key), value);
}
