namespace Zipvale.Framework;

/// <summary>What a hub shows: one app's film, one app's poster, or the icons of many.</summary>
public enum eLayout
{
    VideoPopup = 0,
    ImagePopup = 1,
    LargeIcons = 2,
}
