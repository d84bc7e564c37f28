namespace Zipvale.Framework;

/// <summary>An ad as requested by a screen.</summary>
public sealed record Advertisement(string Location, float RewardValue, string LocationPrefix)
{
    /// <summary>Whether the ad is shown regardless of the service's rules, such as its timers.</summary>
    public bool IgnoreTimersValue { get; set; }
}
