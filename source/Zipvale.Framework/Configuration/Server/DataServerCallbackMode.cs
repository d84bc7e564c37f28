namespace Zipvale.Framework;

/// <summary>How a second request for the same document is handled.</summary>
public enum DataServerCallbackMode
{
    /// <summary>The second request fails as a duplicate.</summary>
    Single = 0,

    /// <summary>The second request gets the answer to the first.</summary>
    Additive = 1,
}
