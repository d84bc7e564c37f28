namespace Zipvale.Framework;

/// <summary>Which saved counter the thresholds of a tray location are compared with.</summary>
public enum FrequencyType
{
    LAUNCHES = 0,
    GAME_LOOPS = 1,
}

/// <summary>A place at which the tray can be enabled, and the rules by which it is hidden, closed or open there.</summary>
public sealed class CrossPromoLocation
{
    public CrossPromoLocation(Hashtable? table)
    {
        table ??= [];
        Enabled = table.GetValue("Enabled", true);
        SkipUntilSessionCount = table.GetValue("SkipUntilSessionCount", 0);
        FrequencyCountType = table.GetValue("FrequencyCountType", FrequencyType.LAUNCHES);
        TrayClosedUntilCount = table.GetValue("TrayClosedUntilCount", 0);
        TrayHiddenUntilCount = table.GetValue("TrayHiddenUntilCount", 2);
        TrayOpenFrequency = table.GetValue("TrayOpenFrequency", 1);
        MaxCountOpen = table.GetValue("MaxCountTrayOpenPerSession", 0);
        MaxCountAvailable = table.GetValue("MaxCountTrayAvailablePerSession", 0);
        AllowTrayToClose = table.GetValue("AllowTrayToClose", false);
        TrayOrientation = table.GetValue("TrayOrientation", CrossPromoUI.eScreenPosition.BOTTOM);
    }

    public bool Enabled { get; }

    /// <summary>The location is skipped until the game has been launched this many times with a network.</summary>
    public int SkipUntilSessionCount { get; }

    public FrequencyType FrequencyCountType { get; }

    /// <summary>Below this count the tray never starts open.</summary>
    public int TrayClosedUntilCount { get; }

    /// <summary>Below this count, the tray starts hidden, without even a tray button.</summary>
    public int TrayHiddenUntilCount { get; }

    /// <summary>
    /// From <see cref="TrayClosedUntilCount"/> on, the tray starts open at every n-th count; 0 = never.
    /// </summary>
    public int TrayOpenFrequency { get; }

    /// <summary>How often the tray may start open in one run; 0 = no limit.</summary>
    public int MaxCountOpen { get; }

    /// <summary>How often the tray may be made available in one run; 0 = no limit.</summary>
    public int MaxCountAvailable { get; }

    public bool AllowTrayToClose { get; }

    public CrossPromoUI.eScreenPosition TrayOrientation { get; }

    public int CurrentCountTrayStartedOpen { get; set; }

    public int CurrentCountTrayWasAvailable { get; set; }

    public bool TrayIsAvailable => MaxCountAvailable == 0 || CurrentCountTrayWasAvailable < MaxCountAvailable;

    public bool TrayCanStartOpen => MaxCountOpen == 0 || CurrentCountTrayStartedOpen < MaxCountOpen;
}
