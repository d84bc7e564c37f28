/*
 * Resets a running game from the main menu and checks what goes and what stays. Cog pieces and the
 * map's wins are already gone while the prompt waits, preferences and hints survive, and only then
 * does Confirm lead to the splash view.
 */
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Progress;

public sealed class ResetTests : PlayTest
{
    [Fact]
    public void AResetKeepsPreferencesAndHintsAndStartsAnewOnlyWhenConfirmed()
    {
        const string WinsOnTheMap = "VorenUI_DEFEATED_RIVALS";
        StartGame();
        WaitForView("MAIN_MENU");
        Voren().CogPiecesCollected = 5;
        SaveManager.Instance.Save(WinsOnTheMap, 2);
        (ZVLUserPreferences.SwitchPlayerSideEnabled, FTUXUtilities.PlayedPauseMenuFTUX) = (true, true);

        new ZVLResetHandler().InvokeActions();
        WaitForView("DIALOG_PROMPT");
        // Nothing is confirmed during these two seconds; had the prompt closed by itself, the tap
        // on Confirm below would wait in vain.
        Play(2);

        Assert.Equal(0, Voren().CogPiecesCollected);
        Assert.False(SaveManager.Instance.ContainsKey(WinsOnTheMap));
        Assert.True(ZVLUserPreferences.SwitchPlayerSideEnabled && FTUXUtilities.PlayedPauseMenuFTUX);
        Tap("Confirm");
        WaitForView("SPLASH");
        Assert.Empty(Errors);

        static CharacterData Voren() => Services.CharactersService.CharacterDatas.GetData(GameEnums.eTrainIDs.VOREN)!;
    }
}
