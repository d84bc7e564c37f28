using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The package names and codes of the maker's apps.</summary>
public static class TavroStudiosAndroidPackageIds
{
    /// <summary>This app is detected, but its installation and removal are not reported.</summary>
    public const string InternalTool = "com.tavro.testerpass";

    /// <summary>App codes by package name.</summary>
    public static readonly IReadOnlyDictionary<string, string> DEFAULT_PACKAGE_MAPPING = new Dictionary<string, string>(
        StringComparer.OrdinalIgnoreCase
    )
    {
        [Application.Identifier] = "ZVL",
        ["com.tavro.honeyhurry"] = "BEE",
        ["com.tavro.cupcaketown"] = "CUP",
        ["com.tavro.dragonpost"] = "DRG",
        ["com.tavro.thelittlehouse"] = "HSE",
        ["com.tavro.eightarms"] = "OCT",
        ["com.tavro.paintpuddle"] = "PNT",
        ["com.tavro.robotgarage"] = "ROB",
        ["com.tavro.rocketpicnic"] = "RKT",
        ["com.tavro.snailexpress"] = "SNL",
        ["com.tavro.downtothedeep"] = "SUB",
        ["com.tavro.quiltmix"] = "QMX",
        ["com.tavro.acornattic"] = "ACN",
        ["com.tavro.bubblebarn"] = "BUB",
        ["com.tavro.cloudcobbler"] = "CLD",
        ["com.tavro.drumdune"] = "DRM",
        ["com.tavro.fernferry"] = "FRN",
        ["com.tavro.glowgarden"] = "GLW",
        ["com.tavro.igloopost"] = "IGL",
        ["com.tavro.jamjetty"] = "JAM",
        ["com.tavro.kitekitchen"] = "KIT",
        ["com.tavro.lanternlane"] = "LAN",
        ["com.tavro.mittenmill"] = "MIT",
        ["com.tavro.noodlenest"] = "NDL",
        ["com.tavro.owloffice"] = "OWL",
        ["com.tavro.teapottower"] = "TEA",
        ["com.tavro.yarnyard"] = "YRN",
        [InternalTool] = "TOOL",
    };
}
