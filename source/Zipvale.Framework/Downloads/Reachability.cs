namespace Zipvale.Framework;

/// <summary>Whether downloads can expect to reach the internet.</summary>
public static class Reachability
{
    public static bool IsInternetReachable => GetIsInternetReachable();

    public static bool GetIsInternetReachable() => TavroInternetReachability.Instance.IsInternetReachable;
}
