namespace Zipvale.Game;

/// <summary>Marks a place to which a train can be moved.</summary>
public class TeleportTrackAttachedEventComponent : TrackAttachedEventComponent
{
    public void Teleport(TrainController train) =>
        train.InitPosition(TrackAttachedEvent!.TrackPath!, TrackAttachedEvent.Transform);
}
