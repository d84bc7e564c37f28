namespace Zipvale.Framework;

public static class VideoPlayerViewFlow
{
    /// <summary>
    /// The action that opens a <see cref="VideoPlayerView"/>. The flow graph must define it, and mark it as queued.
    /// </summary>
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
