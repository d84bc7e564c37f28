namespace Zipvale.Framework;

public interface ICpu : IHardwareDevice
{
    int Count { get; }

    /// <summary>In megahertz, or 0 where it is not known.</summary>
    int Frequency { get; }

    string Name { get; }
}
