/*
 * Reads the referrer file on `connect` and reports the outcome to the listener before `connect`
 * returns. The text is kept until `disconnect`, and whether it is null is what `isConnected`
 * tells.
 */
namespace Zipvale.Engine.Java;

/// <summary>Reports the install referrer, which distributors can set in a file beside the program.</summary>
[JavaClass("com.tavro.analytics.GooglePlayInstallReferrerClient")]
internal sealed class GooglePlayInstallReferrerClient(JavaProxy listener)
{
    private string? _details;

    internal static string FilePath { get; set; } = Path.Combine(AppContext.BaseDirectory, "install-referrer.json");

    public void connect()
    {
        if (!Path.Exists(FilePath))
        {
            listener.CallBack("OnFeatureUnsupported");
            return;
        }

        try
        {
            _details = System.IO.File.ReadAllText(FilePath);
            // The text is stored before this call, so the listener can already fetch the details
            // inside its callback.
            listener.CallBack("OnServiceConnected");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{FilePath} cannot be read: {exception.Message}");
            listener.CallBack("OnServiceUnavailable");
        }
    }

    public bool isConnected() => _details is not null;

    /// <summary>
    /// Empty before a successful `connect` and after `disconnect`.
    /// </summary>
    public string getReferrerDetailsJSON() => _details ?? "";

    public void disconnect() => _details = null;
}
