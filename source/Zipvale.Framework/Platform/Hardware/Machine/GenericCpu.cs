/*
 * Reads the processor's count and name; the frequency is reported as unknown.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

public sealed class GenericCpu : ICpu
{
    public int Count => Device.ProcessorCount;

    public int Frequency => 0;

    public string Name => Device.ProcessorType;
}
