namespace Zipvale.Framework;

/// <summary>Pages whose opening is logged.</summary>
public static class NativeWebViewTelemetry
{
    public static string? PrivacyPolicyUrl { get; set; }
}
