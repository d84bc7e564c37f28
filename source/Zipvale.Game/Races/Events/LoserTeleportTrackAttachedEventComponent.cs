namespace Zipvale.Game;

/// <summary>Position of the losing train's nose while the winner is celebrated.</summary>
public class LoserTeleportTrackAttachedEventComponent : TeleportTrackAttachedEventComponent;
