namespace Zipvale.Game;

/// <summary>Start position of a train's nose.</summary>
public class StartTrackAttachedEventComponent : TrackAttachedEventComponent;
