using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Texts mixed into what the save store signs and enciphers. They stay the same for every installation and version:
/// whatever was kept with others counts as damaged.
/// </summary>
public sealed class SavingSettings : ModuleSettings
{
    internal string SignaturePrefix = "k2VtR8wQz4LmX7bD";
    internal string SignatureSuffix = "Hn5sJ9cPy3GfU6aE";
    internal string KeyPrefix = "w7NqB4xTe9KdM2rZ";
    internal string KeySuffix = "Lp6vC8hSj3YgA5uF";

    private static readonly SavingSettings s_defaults = Create<SavingSettings>();

    public static SavingSettings Current
    {
        get
        {
            var settings = FrameworkSettings.Instance.OrNull()?.Get<SavingSettings>();
            return settings == null ? s_defaults : settings;
        }
    }
}
