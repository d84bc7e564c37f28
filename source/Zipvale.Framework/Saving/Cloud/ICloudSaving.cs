namespace Zipvale.Framework;

/// <summary>Keeps declared keys of the save store in step with the player's account.</summary>
public interface ICloudSaving
{
    /// <summary>
    /// Raised when the account's values are in the save store, or when a new account has none. A handler that is added
    /// later is called at once. Without a connection or an account it is not raised, so nothing must depend on it.
    /// </summary>
    event Action? ReadComplete;

    void Save(string key, int value, bool isEncrypted);

    void Save(string key, float value, bool isEncrypted);

    void Save(string key, string value, bool isEncrypted);

    void ValidateUser(Action<bool>? onComplete);
}
