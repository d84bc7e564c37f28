using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Whether the internet can be reached, as the device reports it. Developers can simulate a lost connection with
/// <see cref="FailRate"/>.
/// </summary>
public sealed class TavroInternetReachability : SingletonComponent<TavroInternetReachability>
{
    public const string FailRateKey = "TavroInternetReachability:FailRate";
    public const string NetworkStatusKey = "TavroInternetReachability:NetworkStatus";

    /// <summary>What the device last reported.</summary>
    private static bool s_isInternetReachable = true;

    /// <summary>Raised when the reported reachability has changed.</summary>
    public event Action<bool>? ReachabilityChanged;

    /// <summary>The probability of simulating a lost connection, from 0 to 1.</summary>
    public static float FailRate
    {
        get => Preferences.GetFloat(FailRateKey);
        set => Preferences.SetFloat(FailRateKey, value);
    }

    /// <summary>Evaluated at each access, because <see cref="FailRate"/> can change the result at random.</summary>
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
    /// A value of <see cref="NetworkKind"/>. A value that is set here overrides the device's, also in later runs. But
    /// <see cref="NetworkKind.None"/> makes the internet unreachable only until the device next reports a connection.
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

    /// <summary>Called by the device's platform code, by name, with "true" or "false".</summary>
    public void InternetIsReachableCallback(string? status)
    {
        var isReachable = string.Equals(status, "true", StringComparison.OrdinalIgnoreCase);
        if (isReachable != s_isInternetReachable)
        {
            s_isInternetReachable = isReachable;
            Listeners.Notify(ReachabilityChanged, isReachable);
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
