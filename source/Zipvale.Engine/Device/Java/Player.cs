namespace Zipvale.Engine.Java;

/// <summary>The class that runs the game on the device.</summary>
[JavaClass("com.tavro.engine.Player")]
internal static class Player
{
    public static readonly Activity currentActivity = new();
}
