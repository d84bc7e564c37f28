namespace Zipvale.Framework;

/// <summary>
/// A part of the settings screen. It receives the configuration when the screen is loaded, and when the settings' own
/// document changes. New credits, help and legal texts are not announced.
/// </summary>
public interface ISettingsConfigurable
{
    SettingsConfiguration? Configuration { set; }
}
