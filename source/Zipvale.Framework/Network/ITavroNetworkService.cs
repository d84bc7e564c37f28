namespace Zipvale.Framework;

/// <summary>Loads and saves the player's data that the maker's games share.</summary>
public interface ITavroNetworkService
{
    void LoadProfile();

    void SaveUserData();

    void Initialize();
}
