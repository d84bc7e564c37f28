using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// Resets the cogs and the maps of all trains. Everything else stays, such as preferences, learnt hints, cards that
/// were turned over, and the adapted difficulty.
/// </summary>
public class ZVLResetHandler() : ResetHandler([Reset])
{
    public static void Reset()
    {
        ResetData();
        ShowResetCompletePopup();
    }

    public static void ResetData()
    {
        var services = ApplicationServices.Instance;
        services.CharactersService.CharacterDatas.ResetAllCharacterDatas();
        services.AudioService.Reset();
        services.AudioService.StopMusic();
        MissionMap.ResetAllProgression();
    }

    public static void ShowResetCompletePopup()
    {
        var dialog = new DialogBuilder
        {
            IsLocalized = true,
            MessageText = "RESET_ALL_COMPLETE",
            ConfirmButtonText = GenericFunctions.CONFIRM_BUTTON_MSG_KEY,
        };
        dialog.Confirmed += OnResetPopupClosed;
        dialog.ShowDialog();
    }

    private static void OnResetPopupClosed() => GenericFunctions.GoToSplashVideo();
}
