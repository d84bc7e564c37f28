namespace Zipvale.Engine.Java;

/// <summary>The class that runs the game on the device.</summary>
[JavaClass("com.tavro.engine.Player")]
internal static class Player
{
    public static readonly Activity currentActivity = new();

    /// <summary>The game's window.</summary>
    internal sealed class Activity
    {
        public bool moveTaskToBack(bool nonRoot)
        {
            Application.SendToBackground();
            return true;
        }
    }
}
