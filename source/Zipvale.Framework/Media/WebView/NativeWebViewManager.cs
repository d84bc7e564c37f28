using Zipvale.Engine;
using Worker = Zipvale.Framework.AndroidNativeWebViewWorker;

namespace Zipvale.Framework;

/// <summary>Opens a web page on top of the game. The game's controls take no input until the page is closed.</summary>
public sealed class NativeWebViewManager : SingletonComponent<NativeWebViewManager>
{
    public const string CallbackMethodName = nameof(HandleWebViewCallback);

    internal const string LogTag = "WebViews";

    internal NativeWebViewConfiguration? _configuration;

    private readonly List<EventSystem> _suspendedEventSystems = [];

    protected override void Initialize()
    {
        base.Initialize();
        if (_configuration == null)
        {
            _configuration = DynamicConfiguration.Create<NativeWebViewConfiguration>();
            _configuration.Load();
        }

        CallbackHandler.Native.Clear();
        CallbackHandler.Native.Register(NativeWebViewCallbackKey.Close, OnClosed);
        CallbackHandler.Native.Register(NativeWebViewCallbackKey.Timeout, OnTimedOut);
        CallbackHandler.Native.Register(NativeWebViewCallbackKey.PageLoad, OnPageLoaded);
    }

    /// <exception cref="ArgumentException">A page that is still open has a callback of the same kind.</exception>
    public void OpenNativeWebView(string url, params NativeWebViewOption?[]? options)
    {
        NativeWebViewTelemetry.LogOpenURLTelemetry(url);
        foreach (var option in options?.OfType<NativeWebViewOption>() ?? [])
        {
            Apply(option);
        }

        if (_configuration != null && _configuration.HasWhitelist)
        {
            SetupDomainWhitelist(_configuration.Whitelist);
        }
        else if (_configuration != null && _configuration.HasBlacklist)
        {
            SetupDomainBlacklist(_configuration.Blacklist);
        }

        Worker.OpenURL(url);

        // Another open page may have suspended some event systems already: one close must restore all of them.
        _suspendedEventSystems.AddRange(EventSystem.All);
        SetEnabled(_suspendedEventSystems, false);
    }

    public static void NativeWebViewShowView(string url) => Instance.OpenNativeWebView(url);

    /// <summary>Only shows the page: no analytics, options or domain lists, and the controls stay enabled.</summary>
    public static void OpenUrlInNativeWebView(string url)
    {
        // Without an instance, closing the page would not switch multi-touch on again.
        PrewarmInstance();
        Worker.OpenURL(url);
    }

    public static void CloseNativeWebView() => Worker.CloseView();

    public void CloseCurrentWebView(string? message) => Worker.CloseView();

    public static void SetupDomainWhitelist(string text) => Worker.SetupDomainWhitelist(text);

    public static void SetupDomainBlacklist(string text) => Worker.SetupDomainBlacklist(text);

    public static void SetupPageLoadJavascript(string javascriptSource) =>
        Worker.SetupPageLoadJavascript(javascriptSource);

    public static void SetupAllowScrolling(bool flag) => Worker.SetupAllowScrolling(flag);

    public static void SetupAllowZooming(bool flag) => Worker.SetupAllowZooming(flag);

    public static string GetCurrentURL() => Worker.GetCurrentURL();

    /// <summary>Receives the plug-in's messages. Unknown ones are ignored.</summary>
    public void HandleWebViewCallback(string? callbackName)
    {
        if (Enum.TryParse<NativeWebViewCallbackKey>(callbackName, out var key))
        {
            CallbackHandler.Native.Invoke(key);
        }
    }

    public static void SetEnabled<T>(IEnumerable<T?> behaviours, bool isEnabled)
        where T : Component
    {
        ArgumentNullException.ThrowIfNull(behaviours);
        foreach (var behaviour in behaviours)
        {
            behaviour.OrNull()?.IsEnabled = isEnabled;
        }
    }

    /// <summary>Sends a message the way the plug-in does, but at once.</summary>
    internal static void Deliver(NativeWebViewCallbackKey key) =>
        Instance.SceneObject.SendMessage(CallbackMethodName, key.ToString());

    private static void Apply(NativeWebViewOption option)
    {
        switch (option.OptionType)
        {
            case NativeWebViewOptionType.CloseCallback
            or NativeWebViewOptionType.TimeoutCallback
            or NativeWebViewOptionType.PageLoadedCallback when option.OptionAs<Action>() is { } callback:
                CallbackHandler.User.Register(option, callback);
                break;
            case NativeWebViewOptionType.Javascript when option.OptionAs<string>() is { Length: > 0 } source:
                SetupPageLoadJavascript(source);
                break;
            case NativeWebViewOptionType.IsScrollable:
                SetupAllowScrolling(option.OptionAs<bool>());
                break;
            case NativeWebViewOptionType.IsZoomable:
                SetupAllowZooming(option.OptionAs<bool>());
                break;
        }
    }

    private void OnClosed()
    {
        Worker.RestoreMultiTouch();
        SetEnabled(_suspendedEventSystems, true);
        _suspendedEventSystems.Clear();

        // The callback may open the next page, so nothing of this one may be left by then.
        CallbackHandler.User.ClearAndInvoke(NativeWebViewOptionType.CloseCallback);
    }

    private static void OnTimedOut()
    {
        var dialog = new DialogBuilder
        {
            IsLocalized = true,
            IsCloseButtonActive = false,
            MessageText = "NO_INTERNET_POPUP_MSG",
            ConfirmButtonText = NetworkReachabilityDialog.LocalizationKeys.DialogConfirmButton,
        };
        dialog.Confirmed += DialogBuilder.CloseDialog;
        dialog.ShowDialog();
        CallbackHandler.User.Invoke(NativeWebViewOptionType.TimeoutCallback);
    }

    private static void OnPageLoaded() => CallbackHandler.User.Invoke(NativeWebViewOptionType.PageLoadedCallback);
}
