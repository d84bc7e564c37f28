namespace Zipvale.Framework;

/// <summary>How long a clock that was set by a time server is trusted.</summary>
public sealed class ValidatedTimeConfiguration : FilterableConfiguration
{
    public override string Key => "ValidatedTime";

    /// <summary>Seconds between two checks whether the clock is still trusted.</summary>
    public int RefreshInterval { get; private set; } = Defaults.RefreshInterval;

    /// <summary>
    /// How far the clock may be from the server's last time, and for how long it may run without a new one.
    /// </summary>
    public TimeSpan ErrorMargin { get; private set; } = Defaults.ErrorMargin;

    public override void LoadFromJsonFile(JsonFile file)
    {
        RefreshInterval = file.Values.GetValue(nameof(RefreshInterval), Defaults.RefreshInterval);
        ErrorMargin = file.Values.GetValue<Hashtable?>(nameof(ErrorMargin), null) is { } margin
            ? new TimeSpan(
                margin.GetValue("Days", 0),
                margin.GetValue("Hours", 0),
                margin.GetValue("Minutes", 0),
                margin.GetValue("Seconds", 0)
            )
            : Defaults.ErrorMargin;
    }

    public static class Defaults
    {
        public const int RefreshInterval = 300;
        public static readonly TimeSpan ErrorMargin = TimeSpan.FromHours(6);
    }
}
