namespace Zipvale.Framework;

/// <summary>The notifications of a scroller.</summary>
public enum ScrollItemNotifyState
{
    ItemSelected = 0,
    ItemSnapped = 1,
    ScrollFinished = 2,
    ScrollStarted = 3,
}
