using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The id of the player's account, which the account server assigns.</summary>
public sealed class CloudUserData : LoadUserData<CloudUserData>
{
    public const string PublicSaveKey = "CloudSaveId";

    /// <summary>Empty without an account.</summary>
    public string PublicId { get; private set; } = "";

    public void Load() => LoadData();

    public void SavePublicId(string value)
    {
        PublicId = value;
        UserDataManager.SaveString(PublicSaveKey, value);
    }

    /// <summary>Removes the saved id, but only in development builds.</summary>
    public static void RemovePublicId()
    {
        if (CloudSavingBuildInfo.IsDevelopmentBuild)
        {
            UserDataManager.Remove(PublicSaveKey);
        }
    }

    protected override void LoadData()
    {
        base.LoadData();
        if (PublicId.Length == 0)
        {
            PublicId = LoadString(PublicSaveKey);
        }

        Zazoriv.Log(
            nameof(CloudUserData),
            PublicId.Length > 0 ? "Loaded Public ID: " + PublicId : "No Public ID was located in User Data."
        );
    }
}
