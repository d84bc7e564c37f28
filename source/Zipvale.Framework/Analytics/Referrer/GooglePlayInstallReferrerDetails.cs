using System.Text.Json;

namespace Zipvale.Framework;

/// <summary>The install referrer: the link that led to this installation. The times are Unix seconds.</summary>
public sealed record GooglePlayInstallReferrerDetails(
    bool GooglePlayInstant,
    long InstallBeginTimestampSeconds,
    string? InstallReferrer,
    long ReferrerClickTimestampSeconds
)
{
    private static readonly JsonSerializerOptions s_anyCase = new() { PropertyNameCaseInsensitive = true };

    /// <summary>Returns null if the text is empty, or damaged; the latter is logged as a warning.</summary>
    public static GooglePlayInstallReferrerDetails? Parse(string? json)
    {
        try
        {
            return string.IsNullOrEmpty(json)
                ? null
                : JsonSerializer.Deserialize<GooglePlayInstallReferrerDetails>(json, s_anyCase);
        }
        catch (JsonException)
        {
            Zazoriv.LogWarning("The install referrer cannot be read and is ignored.");
            return null;
        }
    }

    public override string ToString() =>
        $"\"{nameof(GooglePlayInstallReferrerDetails)}\" (GooglePlayInstant=\"{GooglePlayInstant}\" "
        + $"InstallBeginTimestampSeconds=\"{InstallBeginTimestampSeconds}\" InstallReferrer=\"{InstallReferrer}\" "
        + $"ReferrerClickTimestampSeconds=\"{ReferrerClickTimestampSeconds}\")";
}
