using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.GrownUps;

public sealed class SettingsTests : GateTest
{
    [Fact]
    public void ChoicesHoldAtOnceAndAfterARestart()
    {
        OpenSettings();
        Assert.All(["Terms", "Rate", "Social", "MoreApps", "Rating"], static row => Assert.Null(Find("List/" + row)));
        Tap("List/Music");
        Tap("List/Side");
        Assert.True(AudioManager.Instance.IsMusicMuted);
        Tap("Language/Header");
        Play(0.5f);
        Tap("Languages/de");
        Assert.Equal("Für Erwachsene", TextOf("Header/Title"));
        Press(Key.Escape);
        WaitForView("MAIN_MENU", 2);
        QuitGame();

        OpenSettings();
        Assert.False(Find("List/Music")!.GetComponent<TUIToggleSwitch>()!.IsOn);
        Assert.True(ZVLUserPreferences.SwitchPlayerSideEnabled);
        Tap("List/Privacy");
        WaitForView("DIALOG_PROMPT", 2);
        Assert.StartsWith("Zipvale braucht kein Konto", TextOf("Long"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void StartingOverAsksFirstAndEndsAtATitleWithItsCameras()
    {
        OpenSettings();
        Tap("Last/Reset");
        WaitForView("DIALOG_PROMPT", 2);
        Play(0.3f);
        Tap("Panel/Cancel");
        WaitForView("SETTINGS", 2);
        Tap("Last/Reset");
        WaitForView("DIALOG_PROMPT", 2);
        Play(0.3f);
        Tap("Panel/Confirm");
        WaitForView("SPLASH", 5);
        WaitForView("MAIN_MENU");
        Assert.True(CameraManager.Instance.MainCamera!.IsEnabled);
        Assert.Empty(Errors);
    }

    [Fact]
    public void TwoWrongAnswersLeaveTheSettingsShut()
    {
        TapTheCog();
        TypeWrongAnswer();
        Play(1.1f);
        TypeWrongAnswer();
        Play(2);
        Assert.Equal("MAIN_MENU", CurrentViewKey);
    }

    private void TapTheCog()
    {
        StartGame();
        WaitForView("MAIN_MENU");
        Play(2.5f);
        Tap("Settings");
        WaitForView("AGE_GATE", 1);
        Play(0.3f);
    }

    private void OpenSettings()
    {
        TapTheCog();
        PassGate();
        WaitUntil(static () => CurrentViewKey != "AGE_GATE", 2);
        WaitForView("SETTINGS", 0.3f);
        Play(0.1f);
    }
}
