namespace Zipvale.Framework;

/// <summary>An ad as requested by a screen.</summary>
public sealed record Advertisement(string Location, float RewardValue, string LocationPrefix)
{
    /// <summary>Show it regardless of the rules.</summary>
    public bool IgnoreTimersValue { get; set; }
}
