namespace Zipvale.Framework;

/// <summary>The format of the locations in the hub button's configuration.</summary>
public static class TavroNetworkHubButtonConfig
{
    /// <summary>How the button behaves at one location.</summary>
    public record struct LocationEntry()
    {
        public static readonly LocationEntry Empty = new();

        /// <summary>How long each icon stays.</summary>
        public int AppCycleTimeInSecs = 5;

        /// <summary>How much longer the first icon stays.</summary>
        public int CycleStartDelayInSecs = 10;

        /// <summary>Whether the button may be shown here.</summary>
        public bool EnabledForPaidUser;

        /// <summary>"x,y": how far the button moves towards its parent's origin, in percent of the distance.</summary>
        public string? ButtonOffsetPercentage = "0,0";

        /// <summary>Names of animation types, which are taken in turn.</summary>
        public List<string> ButtonTypes = [nameof(TavroNetworkHubButtonConfiguration.eAnimationType.Complex)];

        public static LocationEntry FromHashtable(Hashtable table)
        {
            var entry = Empty;
            table.Read(nameof(AppCycleTimeInSecs), ref entry.AppCycleTimeInSecs);
            table.Read(nameof(CycleStartDelayInSecs), ref entry.CycleStartDelayInSecs);
            table.Read(nameof(EnabledForPaidUser), ref entry.EnabledForPaidUser);
            table.Read(nameof(ButtonOffsetPercentage), ref entry.ButtonOffsetPercentage);
            entry.ButtonTypes = table.GetTexts(nameof(ButtonTypes)) ?? entry.ButtonTypes;
            return entry;
        }

        public readonly List<KeyValuePair<string, object?>> ToList() =>
            [
                new(nameof(AppCycleTimeInSecs), AppCycleTimeInSecs),
                new(nameof(CycleStartDelayInSecs), CycleStartDelayInSecs),
                new(nameof(EnabledForPaidUser), EnabledForPaidUser),
            ];
    }
}
