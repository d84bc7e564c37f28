namespace Zipvale.Game;

/// <summary>Position of the winning train's nose during its celebration.</summary>
public class WinnerTeleportTrackAttachedEventComponent : TeleportTrackAttachedEventComponent;
