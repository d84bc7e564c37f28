namespace Zipvale.Game;

/// <summary>Marks where the nose of a train stands at the start.</summary>
public class StartTrackAttachedEventComponent : TrackAttachedEventComponent;
