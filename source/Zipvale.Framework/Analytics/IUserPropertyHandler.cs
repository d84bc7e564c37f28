namespace Zipvale.Framework;

/// <summary>Notified of changes to user properties.</summary>
public interface IUserPropertyHandler
{
    void OnUserPropertyUpdated(string name, string? value);

    /// <summary>Called when values were added or appended to a property.</summary>
    void OnUserPropertyUpdated(string name, IDictionary<string, string> parameters) { }
}
