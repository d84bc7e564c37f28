namespace Zipvale.Framework;

/// <summary>What the build says about the program.</summary>
public interface IApplicationService
{
    /// <summary>The number of the build, as text.</summary>
    string Revision { get; }

    IStreamingAssets StreamingAssets { get; }

    string Version { get; }
}
