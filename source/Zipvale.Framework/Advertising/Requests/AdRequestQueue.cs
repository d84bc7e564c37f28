using static Zipvale.Framework.AdvertisementConsole;

namespace Zipvale.Framework;

/// <summary>The requests that wait for the mediator, oldest first.</summary>
internal static class AdRequestQueue
{
    private static readonly Queue<AdRequest> s_requestQueue = [];

    public static void Add(AdRequest request)
    {
        s_requestQueue.Enqueue(request);
        LogMessage(eLevel.INFO, $"Added Request to queue: {request.Type}");
    }

    public static AdRequest? Take() => s_requestQueue.TryDequeue(out var request) ? request : null;

    /// <summary>Makes the waiting requests to show an ad fail when their turn comes.</summary>
    public static void ForgetViews()
    {
        foreach (var request in s_requestQueue)
        {
            request.ViewLocation = null;
        }
    }

    public static void Clear() => s_requestQueue.Clear();
}
