namespace Zipvale.Framework;

public static class VideoPlayerViewFlow
{
    /// <summary>The flow graph must lead this action to a <see cref="VideoPlayerView"/>, and let it wait while the flow is busy.</summary>
    public const string PlayVideo = "PLAY_VIDEO";

    public static void TriggerAction(string? actionKey, Dictionary<string, object?>? parameters)
    {
        if (string.IsNullOrEmpty(actionKey))
        {
            Zazoriv.LogWarning("Videos", "Flow action key is null or empty.");
            return;
        }

        FlowManager.Instance.TriggerAction(actionKey, parameters);
    }
}
