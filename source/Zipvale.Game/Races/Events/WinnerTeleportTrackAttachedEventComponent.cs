namespace Zipvale.Game;

/// <summary>Where the nose of the winner stands while it is celebrated.</summary>
public class WinnerTeleportTrackAttachedEventComponent : TeleportTrackAttachedEventComponent;
