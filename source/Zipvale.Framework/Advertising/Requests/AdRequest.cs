namespace Zipvale.Framework;

/// <summary>An entry of the mediator's queue.</summary>
public sealed class AdRequest(Advertisement ad, AdRequest.eType type)
{
    public enum eType
    {
        NONE = 0,
        PRELOAD_AD = 1,
        PRELOAD_REWARD_AD = 2,
        SHOW_AD = 3,
        SHOW_REWARD_AD = 4,
    }

    public Advertisement Ad { get; } = ad;
    public eType Type { get; } = type;

    /// <summary>
    /// The name of the requesting view. Null if there was none or the request was dropped; then no ad is shown.
    /// </summary>
    public string? ViewLocation { get; set; }
}
