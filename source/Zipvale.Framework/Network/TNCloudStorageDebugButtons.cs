using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Marks the object with the cloud storage's buttons in the developers' menu. It does nothing itself.
/// </summary>
public sealed class TNCloudStorageDebugButtons : Component;
