namespace Zipvale.Framework;

/// <summary>Base class of user data singletons, which load their data on first use.</summary>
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
