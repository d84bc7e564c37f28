namespace Zipvale.Framework;

/// <summary>Hears of everything that becomes known about the player.</summary>
public interface IUserPropertyHandler
{
    void OnUserPropertyUpdated(string name, string? value);

    /// <summary>Something was added or appended to a property.</summary>
    void OnUserPropertyUpdated(string name, IDictionary<string, string> parameters) { }
}
