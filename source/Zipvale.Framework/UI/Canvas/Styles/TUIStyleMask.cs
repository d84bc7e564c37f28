namespace Zipvale.Framework;

/// <summary>What of a style a control takes.</summary>
[Flags]
public enum TUIStyleMask
{
    Background = 1,
    SoundEffects = 2,
    Text = 4,
    Default = int.MaxValue,
}
