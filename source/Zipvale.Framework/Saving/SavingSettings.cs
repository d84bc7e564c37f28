using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Salts for the save store's signatures and hashed keys. They must be the same in every installation and version: data
/// that was saved with other salts counts as damaged.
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
