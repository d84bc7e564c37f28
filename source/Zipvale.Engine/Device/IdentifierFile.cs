namespace Zipvale.Engine;

/// <summary>
/// Stores the device's identifier twice, so that either copy restores the other: all secure values depend on it.
/// </summary>
internal static class IdentifierFile
{
    /// <summary>The identifier that is stored in a folder; a new one if there is none.</summary>
    public static string Read(string folder)
    {
        string[] paths = [Path.Combine(folder, "device"), Path.Combine(folder, "device.backup")];
        var copies = Array.ConvertAll(paths, TryRead);
        var known = copies[0] ?? copies[1];
        var identifier = known ?? Guid.NewGuid().ToString("N");
        try
        {
            foreach (var path in paths.Where((_, i) => copies[i] != identifier))
            {
                if (File.Exists(path))
                {
                    var outcome = known is null ? "secure values are lost with it" : "its copy takes its place";
                    Log.Error(
                        $"The device's identifier was damaged, and {outcome}; it is now in {SafeFile.SetAside(path)}."
                    );
                }

                SafeFile.WriteText(path, identifier);
            }
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The device's identifier cannot be written: {exception.Message}");
        }

        return identifier;
    }

    private static string? TryRead(string path)
    {
        try
        {
            return File.Exists(path) && Guid.TryParseExact(File.ReadAllText(path).Trim(), "N", out var identifier)
                ? identifier.ToString("N")
                : null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
