using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Matches some versions of the operating system.</summary>
public sealed class OSVersionFilter : ConfigurationFilter
{
    private static readonly string[] s_applePrefixes = ["Mac OS X ", "iOS ", "iPhone OS "];

    /// <summary>Every condition that the entry names must hold.</summary>
    protected override bool AreRequirementsMet(Hashtable content)
    {
        var text = VersionText(Device.OperatingSystem);
        var version = Parse(text, "Unable to parse Hardware Manager OS version: {0}");
        return (!content.ContainsKey("AnyOSVersion") || IsAny(content["AnyOSVersion"] as ArrayList, text))
            && Holds("GreaterThan", static order => order > 0)
            && Holds("GreaterThanOrEqual", static order => order >= 0)
            && Holds("LessThan", static order => order < 0)
            && Holds("LessThanOrEqual", static order => order <= 0);

        bool Holds(string key, Func<int, bool> test) =>
            !content.ContainsKey(key)
            || version is not null
                && content.GetValue(key, "") is { Length: > 0 } target
                && Parse(target, "Unable to parse target OS version: {0}") is { } other
                && test(version.CompareTo(other));
    }

    /// <summary>The version in the system's description of itself, such as "Android OS 13.0 / ...".</summary>
    internal static string VersionText(string system)
    {
        const string AndroidPrefix = "Android OS ";
        return system.StartsWith(AndroidPrefix, StringComparison.Ordinal)
            ? system[AndroidPrefix.Length..].Split(' ')[0]
            : system[(s_applePrefixes.FirstOrDefault(system.StartsWith)?.Length ?? 0)..];
    }

    private static bool IsAny(ArrayList? versions, string text) => versions?.Contains(text) ?? false;

    private static Version? Parse(string text, string complaint)
    {
        if (Version.TryParse(text.Contains('.') ? text : text + ".0", out var version))
        {
            return version;
        }

        Zazoriv.LogErrorFormat(nameof(OSVersionFilter), complaint, text);
        return null;
    }
}
