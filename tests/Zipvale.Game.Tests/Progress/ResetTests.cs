namespace Zipvale.Game.Tests.Progress;

public sealed class ResetTests : PlayTest
{
    [Fact]
    public void AResetKeepsPreferencesAndHintsAndStartsAnewOnlyWhenConfirmed()
    {
        StartGame();
        WaitForView("MAIN_MENU");
        Voren().CogPiecesCollected = 5;
        (ZVLUserPreferences.SwitchPlayerSideEnabled, FTUXUtilities.PlayedPauseMenuFTUX) = (true, true);

        new ZVLResetHandler().InvokeActions();
        WaitForView("DIALOG_PROMPT");
        Play(2);

        Assert.Equal(0, Voren().CogPiecesCollected);
        Assert.True(ZVLUserPreferences.SwitchPlayerSideEnabled && FTUXUtilities.PlayedPauseMenuFTUX);
        Tap("Confirm");
        WaitForView("SPLASH");
        Assert.Empty(Errors);

        static CharacterData Voren() => Services.CharactersService.CharacterDatas.GetData(GameEnums.eTrainIDs.VOREN)!;
    }
}
