using Zipvale.Content.Start;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Progress;

/// <summary>The real game with an account on the development server.</summary>
public sealed class AccountTests : PlayTest
{
    private const string PiecesKey = "Voren_COG_PIECES_COLLECTED";

    private static CharacterData Voren => Services.CharactersService.CharacterDatas.GetData(GameEnums.eTrainIDs.VOREN)!;

    [Fact]
    public void CogsAndSettingsComeBackWithTheBackupButNotAfterStartingAllOver()
    {
        using var served = new TestServer();
        StartWithAccount();
        (Voren.CogPiecesCollected, Voren.CurrentBoostStat, UserPreferences.MusicEnabled) = (14, 2, false);
        Voren.SaveAll();
        PlayOnline(() => Saved(PiecesKey) == "14" && Saved("Voren_CURRENT_BOOST_STAT") == "2");

        MoveToAnotherComputer();
        Assert.Equal((14, 2), (Voren.CogPiecesCollected, Voren.CurrentBoostStat));
        Assert.False(UserPreferences.MusicEnabled);

        // No request is answered before the game ends, so the next run has to send the reset.
        HttpRequest.Exchange = static (_, _) => new TaskCompletionSource<HttpResponseMessage>().Task;
        ZVLResetHandler.ResetData();
        QuitGame();
        HttpRequest.Exchange = HttpRequest.AskServer;
        StartWithAccount();
        PlayOnline(() => Saved(PiecesKey) == "0");

        MoveToAnotherComputer();
        Assert.Equal((0, 0), (Voren.CogPiecesCollected, Voren.CurrentBoostStat));
        Assert.Empty(Errors);
        Assert.DoesNotContain(TavroUserData.Instance.PrivateId, string.Concat([.. served.Printed, .. Logged]));

        string? Saved(string key) =>
            served.Server.Accounts.Find(CloudUserData.Instance.PublicId, CloudAssets.Table, key);
    }

    private static void MoveToAnotherComputer()
    {
        QuitGame();
        KeepOnly(DeviceBackup.FileName);
        Preferences.Open(DataFolder);
        StartWithAccount();
    }

    private static void StartWithAccount()
    {
        StartGame();
        PlayOnline(static () =>
            !ApplicationServices.IsInstanceNull
            && CoreServices.Get<ICloudSaving>() is CloudSaving { IsUserValidated: true, IsReading: false }
            && CloudSaving.IsReadComplete
        );
    }

    /// <summary>
    /// Plays until the condition holds. Time is stopped while a request runs or its response is read, because the
    /// request could otherwise time out on a busy machine.
    /// </summary>
    private static void PlayOnline(Func<bool> until)
    {
        for (var end = Time.UnscaledNow + 600; !until(); Frame())
        {
            Assert.True(Time.UnscaledNow < end, "The account server was waited for in vain.");
            Await(static () => !HttpRequest.IsAnyRunning && !DataServerClient.IsReadingAnswer);
        }
    }
}
