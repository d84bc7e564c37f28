namespace Zipvale.Framework;

/// <summary>Hears of everything that becomes known about the player.</summary>
public interface IUserPropertyHandler
{
    void OnUserPropertyUpdated(string name, string? value);
}
