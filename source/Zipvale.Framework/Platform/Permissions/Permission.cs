namespace Zipvale.Framework;

/// <summary>A permission of the operating system. Two with the same id are equal.</summary>
public sealed record Permission
{
    public Permission(string id) => ID = id ?? throw new ArgumentNullException(nameof(id));

    public string ID { get; }
}

/// <summary>The numbers are fixed: the device's permissions plug-in uses them.</summary>
public enum PermissionMediaType
{
    Camera = 0,
    Mic = 1,
    Contacts = 2,
    Location = 3,
    Phone = 4,
    Sensors = 5,
    Sms = 6,
    Storage = 7,
    Photo = 8,
}

public enum PermissionStatusType
{
    Unrestricted = -1,
    Unknown = 0,
    Granted = 1,
    Denied = 2,
    Restricted = 3,
}
