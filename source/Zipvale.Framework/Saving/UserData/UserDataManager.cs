namespace Zipvale.Framework;

/// <summary>
/// The program's access to user data. The device's backup lacks values whose key contains a comma or was declared secure
/// with <see cref="SaveManager.AddEncryptedKey"/>.
/// </summary>
public static class UserDataManager
{
    private static readonly IUserDataProvider s_provider = new AndroidUserDataProvider();

    public static void SaveString(string key, string? value) => s_provider.SaveString(key, value);

    public static string LoadString(string key) => s_provider.LoadString(key);

    public static void Remove(string key) => s_provider.Remove(key);
}
