namespace Zipvale.Framework;

/// <summary>The states in a view's life cycle.</summary>
public enum ViewStateId
{
    Loaded = 0,

    /// <summary>The view opens or regains the focus.</summary>
    Opening = 1,
    Opened = 2,
    Closing = 3,
    Closed = 4,
    FocusLosing = 5,
    FocusLost = 6,
}
