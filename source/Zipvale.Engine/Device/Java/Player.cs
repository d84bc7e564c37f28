namespace Zipvale.Engine.Java;

/// <summary>Stands in for the Java class that runs a game on Android, and gives access to its activity.</summary>
[JavaClass("com.tavro.engine.Player")]
internal static class Player
{
    public static readonly Activity currentActivity = new();
}
