namespace Zipvale.Framework;

/// <summary>A device of the hardware service. Each kind of device derives from it.</summary>
public interface IHardwareDevice;
