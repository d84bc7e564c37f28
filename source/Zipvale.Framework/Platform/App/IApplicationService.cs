namespace Zipvale.Framework;

/// <summary>The program's build information.</summary>
public interface IApplicationService
{
    /// <summary>The number of the build, as text.</summary>
    string Revision { get; }

    IStreamingAssets StreamingAssets { get; }

    string Version { get; }
}
