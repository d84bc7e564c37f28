namespace Zipvale.Framework;

/// <summary>Takes what is true of the player, by name.</summary>
public interface IUserProperties
{
    string this[string key] { set; }
}
