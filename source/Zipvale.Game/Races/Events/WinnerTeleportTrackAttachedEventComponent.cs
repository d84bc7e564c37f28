namespace Zipvale.Game;

/// <summary>Position of the winner's nose during its celebration.</summary>
public class WinnerTeleportTrackAttachedEventComponent : TeleportTrackAttachedEventComponent;
