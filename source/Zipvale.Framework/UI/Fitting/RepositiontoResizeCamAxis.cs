namespace Zipvale.Framework;

public enum RepositiontoResizeCamAxis
{
    XAndY = 0,
    XOnly = 1,
    YOnly = 2,
}
