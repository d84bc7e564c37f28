namespace Zipvale.Game;

/// <summary>The screen between the menus and a race.</summary>
public sealed class LoadingScreenService : ZVLService;
