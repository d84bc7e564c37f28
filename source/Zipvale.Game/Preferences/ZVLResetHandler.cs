using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Lets a child begin anew: all progress goes, preferences and what was learnt stay.</summary>
public static class ZVLResetHandler
{
    public static void ResetData()
    {
        var services = ApplicationServices.Instance;
        services.CharactersService.CharacterDatas.ResetAllCharacterDatas();
        services.AudioService.Reset();
        services.AudioService.StopMusic();
        MissionMap.ResetAllProgression();
    }
}
