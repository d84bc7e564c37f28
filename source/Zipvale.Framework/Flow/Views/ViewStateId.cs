namespace Zipvale.Framework;

/// <summary>Where a view stands between being loaded and being gone.</summary>
public enum ViewStateId
{
    Loaded = 0,

    /// <summary>Also while the focus comes back.</summary>
    Opening = 1,
    Opened = 2,
    Closing = 3,
    Closed = 4,
    FocusLosing = 5,
    FocusLost = 6,
}
