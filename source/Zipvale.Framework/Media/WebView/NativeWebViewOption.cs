namespace Zipvale.Framework;

/// <summary>A wish about how a page is shown.</summary>
public sealed record NativeWebViewOption(string Script)
{
    /// <summary>Runs a script in the page.</summary>
    public static NativeWebViewOption Javascript(string script) => new(script);
}
