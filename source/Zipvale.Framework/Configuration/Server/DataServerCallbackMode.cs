namespace Zipvale.Framework;

/// <summary>How a second request for the same document is handled.</summary>
public enum DataServerCallbackMode
{
    /// <summary>It fails as a duplicate.</summary>
    Single = 0,

    /// <summary>It waits for the answer to the first.</summary>
    Additive = 1,
}
