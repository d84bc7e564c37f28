namespace Zipvale.Framework;

/// <summary>An ad as requested by a screen.</summary>
public sealed record Advertisement(string Location, float RewardValue, string LocationPrefix)
{
    /// <summary>Whether the service's timers do not apply. A show then ignores its other rules, too.</summary>
    public bool IgnoreTimersValue { get; set; }
}
