namespace Zipvale.Framework;

/// <summary>A button of the device itself.</summary>
public interface IHardwareButton
{
    event Action? Pressed;

    bool IsEnabled { get; }

    void Release();
}
