namespace Zipvale.Game;

/// <summary>Where the nose of the loser stands while the winner is celebrated.</summary>
public class LoserTeleportTrackAttachedEventComponent : TeleportTrackAttachedEventComponent;
