namespace Zipvale.Framework;

/// <summary>User data of which there is one set, loaded when it is first used.</summary>
public abstract class LoadUserData<T> : Singleton<T>
    where T : LoadUserData<T>, new()
{
    protected override void Initialize()
    {
        base.Initialize();
        LoadData();
    }

    protected virtual void LoadData() { }

    protected static string LoadString(string key) => UserDataManager.LoadString(key);
}
