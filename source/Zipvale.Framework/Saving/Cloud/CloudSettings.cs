namespace Zipvale.Framework;

/// <summary>Switches the cloud-saving module on or off; the rest is in <see cref="CloudConfiguration"/>.</summary>
public sealed class CloudSettings : ModuleSettings;
