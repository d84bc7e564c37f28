namespace Zipvale.Engine.Java;

/// <summary>
/// Reports only this app and those listed in `installed-packages.txt` as installed. The computer itself is never
/// searched.
/// </summary>
[JavaClass("com.tavro.analytics.AndroidAppSecurity")]
internal static class AndroidAppSecurity
{
    private const string FileName = "installed-packages.txt";

    /// <summary>Null when the file is there but cannot be read.</summary>
    public static string[]? getInstalledPackageNames()
    {
        var path = Path.Combine(Application.DataFolder, FileName);
        if (!Path.Exists(path))
        {
            return [Application.Identifier];
        }

        try
        {
            var lines = System
                .IO.File.ReadAllLines(path)
                .Select(static line => line.Trim())
                .Where(static line => line.Length > 0)
                .ToArray();
            var names = Array.FindAll(lines, IsPackageName);
            if (names.Length < lines.Length)
            {
                Log.Warning($"Lines of {path} that are no package names were skipped: {lines.Length - names.Length}.");
            }

            return [.. names.Prepend(Application.Identifier).Distinct()];
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The list {path} cannot be read: {exception.Message}");
            return null;
        }
    }

    private static bool IsPackageName(string line) =>
        line.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter is '.' or '_' or '-');
}
