namespace Zipvale.Framework;

/// <summary>The parts of a style that a control uses.</summary>
[Flags]
public enum TUIStyleMask
{
    Background = 1,
    SoundEffects = 2,
    Text = 4,
    Default = int.MaxValue,
}
