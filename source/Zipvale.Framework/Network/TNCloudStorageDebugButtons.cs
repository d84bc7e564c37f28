using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Marks the object of the developers' menu that holds the cloud storage's buttons. It does nothing itself.</summary>
public sealed class TNCloudStorageDebugButtons : Component;
