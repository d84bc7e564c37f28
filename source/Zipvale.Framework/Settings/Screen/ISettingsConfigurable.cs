namespace Zipvale.Framework;

/// <summary>A part of the settings screen that receives the configuration, again after every change.</summary>
public interface ISettingsConfigurable
{
    SettingsConfiguration? Configuration { set; }
}
