/*
 * Carries the number that AgeGateKeypad reports instead of the label.
 */
namespace Zipvale.Framework;

/// <summary>A number key.</summary>
public sealed class AgeGateKeypadButton : TUIButton
{
    internal int _buttonNumber;

    public int ButtonNumber => _buttonNumber;
}
