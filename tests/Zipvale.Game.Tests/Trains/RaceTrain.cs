/*
 * Builds trains from the game's own prefabs and puts them on the start line, so that tests drive
 * what a race drives. Build must come first and gives the train its lane; Place then takes the
 * start position from that lane, whose track must already be loaded.
 */
using Zipvale.Engine;

namespace Zipvale.Game.Tests.Trains;

/// <summary>Puts a racing train together: its engine, its looks and its wagons.</summary>
internal static class RaceTrain
{
    public static TrainController Build(GameEnums.eTrainIDs id, RaceLane lane, bool isHuman)
    {
        var train = SceneObject.Copy(Resources.Require<TrainController>("Prefabs/Trains/BasicTrain"));
        train.Name = GameConstants.TRAIN_IDS_TO_CHARACTER_NAME[id];
        (train.TrainId, train.IsHuman, train.RaceLane) = (id, isHuman, lane);
        train.TrainVisual = Look(GameConstants.TRAIN_IDS_TO_TRAIN_VISUALS_PREFAB_PATH[id], train.TrainVisualAnchor);
        // A train without an entry in the table gets an empty list and so no wagons, while a
        // missing name or look above throws.
        foreach (var path in GameConstants.TRAIN_IDS_TO_WAGON_PREFAB_PATH.GetValueOrDefault(id, []))
        {
            var wagon = SceneObject.Copy(Resources.Require<Wagon>("Prefabs/Wagons/BasicWagon"));
            wagon.TrainVisual = Look(path, wagon.TrainVisualAnchor);
            train.AddWagon(wagon);
        }

        return train;
    }

    /// <summary>Puts a train on the start line of its lane, ready to go.</summary>
    public static void Place(TrainController train)
    {
        // Init comes before the position, and INIT is entered last, when the train already stands
        // on its path.
        train.Init();
        var line = train.RaceLane!.GetTrackAttachedEventComponent<StartTrackAttachedEventComponent>()!;
        train.InitPosition(line.TrackAttachedEvent!.TrackPath!, line.Transform);
        train.SetState(eTrainStateID.INIT);
    }

    private static TrainVisual Look(string path, Transform? anchor) =>
        SceneObject.Copy(Resources.Require<TrainVisual>(path), anchor);
}
