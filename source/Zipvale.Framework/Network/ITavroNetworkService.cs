namespace Zipvale.Framework;

/// <summary>Connects the game with the maker's other games.</summary>
public interface ITavroNetworkService
{
    void LoadProfile();

    void SaveUserData();

    void Initialize();
}
