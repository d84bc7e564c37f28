/*
 * Sends "true" or "false" to one named object, first on initialization and then on each change of
 * reachability.
 */
namespace Zipvale.Engine.Java;

/// <summary>Notifies an object of the game when the network becomes available or is lost.</summary>
[JavaClass("com.tavro.networking.NetworkReachability")]
internal static class NetworkReachability
{
    private static string? s_listener;

    public static void InitializeReachabilityWrapper(string objectName)
    {
        // Subscribes on the first call only. A later call just replaces the listener, so a change
        // is still reported once.
        if (s_listener is null)
        {
            Internet.ReachabilityChanged += Report;
        }

        s_listener = objectName;
        Report();
    }

    private static void Report() =>
        MainThread.Post(static () =>
            Messages.Send(
                s_listener!,
                "InternetIsReachableCallback",
                Internet.Reachability == NetworkKind.None ? "false" : "true"
            )
        );
}
