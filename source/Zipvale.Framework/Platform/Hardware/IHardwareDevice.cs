namespace Zipvale.Framework;

/// <summary>Something that the hardware service lists. Each kind of device derives from it.</summary>
public interface IHardwareDevice;
