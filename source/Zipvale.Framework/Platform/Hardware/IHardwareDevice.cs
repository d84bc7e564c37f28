namespace Zipvale.Framework;

/// <summary>The base interface of all devices that the hardware service lists.</summary>
public interface IHardwareDevice;
