namespace Zipvale.Framework;

/// <summary>Prepares and opens hubs.</summary>
public sealed class TavroNetworkHubAdService
{
    /// <summary>The download of one of the promoted apps' icons has ended, well or not.</summary>
    public static event Action? OnIntialized;

    public static bool MoreTavroHubIsShowing() => false;

    internal static void OnDownloadComplete() => OnIntialized?.Invoke();
}
