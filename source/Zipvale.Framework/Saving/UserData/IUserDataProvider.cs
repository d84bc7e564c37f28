namespace Zipvale.Framework;

/// <summary>Keeps texts that belong to the person rather than to this installation.</summary>
public interface IUserDataProvider
{
    void SaveString(string key, string? value);

    /// <summary>Empty when there is none.</summary>
    string LoadString(string key);

    void Remove(string key);
}
