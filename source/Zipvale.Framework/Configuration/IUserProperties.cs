namespace Zipvale.Framework;

/// <summary>Receives user properties by name.</summary>
public interface IUserProperties
{
    string this[string key] { set; }
}
