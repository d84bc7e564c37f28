using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Loads and saves local dates in the save store.</summary>
internal static class SavedDates
{
    /// <summary>Null where the key holds no date.</summary>
    public static DateTime? Load(string key) => StoredDate.Parse(SaveManager.Instance.Load(key, ""))?.Date;

    public static DateTime SaveToday(string key)
    {
        var today = Time.LocalNow.Date;
        SaveManager.Instance.Save(key, today.ToString(CultureInfo.InvariantCulture));
        return today;
    }
}
