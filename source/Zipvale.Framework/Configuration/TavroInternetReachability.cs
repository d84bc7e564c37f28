using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Whether the internet can be reached, as the device's side reports it. Two preferences let developers try what
/// happens without it.
/// </summary>
public sealed class TavroInternetReachability : SingletonComponent<TavroInternetReachability>
{
    public const string FailRateKey = "TavroInternetReachability:FailRate";
    public const string NetworkStatusKey = "TavroInternetReachability:NetworkStatus";

    /// <summary>The last report.</summary>
    private static bool s_isInternetReachable = true;

    /// <summary>The reported reachability has changed.</summary>
    public event Action<bool>? ReachabilityChanged;

    /// <summary>The probability of simulating a lost connection, from 0 to 1.</summary>
    public static float FailRate
    {
        get => Preferences.GetFloat(FailRateKey);
        set => Preferences.SetFloat(FailRateKey, value);
    }

    /// <summary>Evaluated each time, since the answer may fail at random.</summary>
    public bool IsInternetReachable
    {
        get
        {
            var isConnected =
                s_isInternetReachable
                || (NetworkKind)NetworkReachability is NetworkKind.CarrierData or NetworkKind.LocalNetwork;
            return FailRate < Dice.Value && isConnected;
        }
    }

    /// <summary>
    /// A value of <see cref="NetworkKind"/>. Once set, it overrides the device's own, also in later runs.
    /// </summary>
    public int NetworkReachability
    {
        get => Preferences.GetInt(NetworkStatusKey, (int)Internet.Reachability);
        set
        {
            Preferences.SetInt(NetworkStatusKey, value);
            InternetIsReachableCallback(value == (int)NetworkKind.None ? "False" : "True");
        }
    }

    /// <summary>The device's side calls this by its name, with "true" or "false".</summary>
    public void InternetIsReachableCallback(string? status)
    {
        var isReachable = string.Equals(status, "true", StringComparison.OrdinalIgnoreCase);
        if (isReachable != s_isInternetReachable)
        {
            s_isInternetReachable = isReachable;
            ReachabilityChanged?.Invoke(isReachable);
        }
    }

    protected override void Initialize()
    {
        base.Initialize();
        s_isInternetReachable = false;
        using var plugIn = new JavaClass("com.tavro.networking.NetworkReachability");
        plugIn.Call("InitializeReachabilityWrapper", SceneObject.Name);
    }

    protected override void Clear()
    {
        base.Clear();
        ReachabilityChanged = null;
    }
}
