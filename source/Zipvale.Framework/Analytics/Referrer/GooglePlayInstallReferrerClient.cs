/*
 * Fetches the referrer through a Java object that reports back to the On... methods.
 * RequestDetails raises DetailsReceived at once if details are known, and otherwise connects.
 * OnServiceConnected then reads, saves and announces the details and disconnects. The other
 * callbacks only end the attempt, after which a new request may connect again. Subscribe before
 * requesting, since the event can be raised within the call.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Requests the install referrer from the store until it has answered once. The bridge calls back on the main thread.
/// </summary>
public sealed class GooglePlayInstallReferrerClient : JavaProxy
{
    private const string ReferrerDetailsKey = nameof(GooglePlayInstallReferrerClient) + "ReferrerDetailsJson";

    private readonly JavaObject _javaObject;
    /// <summary>
    /// True from Connect until a callback or Disconnect; it prevents a second attempt meanwhile.
    /// </summary>
    private bool _isConnecting;

    public GooglePlayInstallReferrerClient()
        : base("com.tavro.analytics.GooglePlayInstallReferrerClientProxy")
    {
        _javaObject = new JavaObject("com.tavro.analytics.GooglePlayInstallReferrerClient", this);
        // Restores the answer of an earlier run. It is null if none was saved or it is unreadable,
        // and the store is then asked again.
        Details = GooglePlayInstallReferrerDetails.Parse(Preferences.GetText(ReferrerDetailsKey));
    }

    public event Action<GooglePlayInstallReferrerDetails>? DetailsReceived;

    public GooglePlayInstallReferrerDetails? Details { get; private set; }

    public void RequestDetails()
    {
        if (Details is not null)
        {
            DetailsReceived?.Invoke(Details);
        }
        else if (!IsConnected())
        {
            Connect();
        }
    }

    public void Connect()
    {
        if (!_isConnecting)
        {
            // Set before the call, so that a callback arriving during it can clear the flag for
            // good.
            _isConnecting = true;
            _javaObject.Call("connect");
        }
    }

    public void Disconnect()
    {
        if (_isConnecting || IsConnected())
        {
            _isConnecting = false;
            _javaObject.Call("disconnect");
        }
    }

    public bool IsConnected() => _javaObject.Call<bool>("isConnected");

    public string? GetReferrerDetailsJson() =>
        IsConnected() ? _javaObject.Call<string>("getReferrerDetailsJSON") : null;

    public void RefreshReferrerDetails()
    {
        var json = GetReferrerDetailsJson();
        // Parsed before saving, so a missing or damaged answer never replaces the saved one. A
        // result also proves that json is not null.
        if (GooglePlayInstallReferrerDetails.Parse(json) is { } details)
        {
            Preferences.SetText(ReferrerDetailsKey, json!);
            Details = details;
            DetailsReceived?.Invoke(details);
        }
    }

    public void OnServiceConnected()
    {
        Zazoriv.Log(EndAttempt("OK"));
        // Must precede Disconnect, because the details can be read only while connected.
        RefreshReferrerDetails();
        Disconnect();
    }

    /// <summary>
    /// Does not reconnect; that takes another call to RequestDetails or Connect.
    /// </summary>
    public void OnServiceDisconnected() => Zazoriv.Log(EndAttempt("SERVICE_DISCONNECTED"));

    public void OnServiceUnavailable() => Zazoriv.LogWarning(EndAttempt("SERVICE_UNAVAILABLE"));

    public void OnFeatureUnsupported() => Zazoriv.Log(EndAttempt("FEATURE_NOT_SUPPORTED"));

    public void OnDeveloperError() => Zazoriv.LogError(EndAttempt("DEVELOPER_ERROR"));

    /// <summary>Marks the connection attempt as ended, and returns the line for the log.</summary>
    private string EndAttempt(string response)
    {
        _isConnecting = false;
        return "InstallReferrerClient.InstallReferrerResponse." + response;
    }
}
