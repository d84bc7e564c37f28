namespace Zipvale.Framework;

/// <summary>
/// A part of the settings screen. It receives the configuration when the screen is loaded and after every change.
/// </summary>
public interface ISettingsConfigurable
{
    SettingsConfiguration? Configuration { set; }
}
