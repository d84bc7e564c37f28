/*
 * Takes the names and the driver version from the engine and reports constants for the rest;
 * ShaderLevel 33 means shading language 3.3.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

public sealed class GenericGpu : IGpu
{
    public int ID => 0;

    public bool IsMultiThreaded => false;

    public int MemorySize => 0;

    public string Name => Graphics.DeviceName;

    public int ShaderLevel => 33;

    public string Type => "OpenGL";

    public bool UvStartsAtTop => false;

    public string Vendor => Graphics.Vendor;

    public int VendorID => 0;

    public string Version => Graphics.DriverVersion;
}
