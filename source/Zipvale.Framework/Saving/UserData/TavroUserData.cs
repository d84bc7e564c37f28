using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The player's random id, and nothing else about the person. An installation that restores a backup takes over its id.
/// </summary>
public sealed class TavroUserData : LoadUserData<TavroUserData>
{
    public const string PrivateIdKey = "TAVRO_UNIQUE_USER_ID";

    public string PrivateId { get; private set; } = "";

    /// <summary>Whether the id was created in this run.</summary>
    public bool NewPrivateId { get; private set; }

    public void Load() => LoadData();

    /// <summary>Removes the saved id. This run continues to use it; the next run creates a new one.</summary>
    public static void RemovePrivateId() => UserDataManager.Remove(PrivateIdKey);

    protected override void LoadData()
    {
        base.LoadData();
        if (PrivateId.Length > 0)
        {
            return;
        }

        LegacyDataConverter.ConvertOldUserIdToNewFormat();
        PrivateId = LoadString(PrivateIdKey);
        if (PrivateId.Length == 0)
        {
            NewPrivateId = true;
            PrivateId = Guid.NewGuid().ToString();
            UserDataManager.SaveString(PrivateIdKey, PrivateId);
        }

        Zazoriv.Log(nameof(TavroUserData), NewPrivateId ? "New private id created." : "Private id loaded.");
    }
}
