namespace Zipvale.Framework;

/// <summary>What a scroller tells its observers about itself.</summary>
public enum ScrollItemNotifyState
{
    ItemSelected = 0,
    ItemSnapped = 1,
    ScrollFinished = 2,
    ScrollStarted = 3,
}
