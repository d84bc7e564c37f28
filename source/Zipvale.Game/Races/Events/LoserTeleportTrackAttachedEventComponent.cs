namespace Zipvale.Game;

/// <summary>Position of the loser's nose while the winner is celebrated.</summary>
public class LoserTeleportTrackAttachedEventComponent : TeleportTrackAttachedEventComponent;
