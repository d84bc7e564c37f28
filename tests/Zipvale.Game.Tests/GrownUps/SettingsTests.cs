/*
 * Plays the settings screen of the real game through simulated taps, keys, mouse and wheel, then
 * checks the screen, the saved preferences and the audio. Tests usually enter through
 * OpenSettings, which has TapTheCog start the game and bring up the age gate, and then passes that
 * gate. A test that must change or watch a preference before the settings appear calls TapTheCog
 * and PassGate itself and acts between the two. After QuitGame the same path can be taken again,
 * which is how a restart is tested.
 */
using System.Numerics;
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
        // Music starts switched on, so this single tap mutes it, and after the restart the switch
        // must still be off.
        Tap("List/Music");
        Tap("List/Side");
        Assert.True(AudioManager.Instance.IsMusicMuted);
        Tap("Language/Header");
        Play(0.5f);
        Tap("Languages/de");
        Assert.Equal("Für Erwachsene", TextOf("Header/Title"));
        Assert.Equal("1 SPIELER", Find("OnePlayer")!.GetComponentInChildren<TextMesh>()!.Text);
        Press(Key.Escape);
        WaitForView("MAIN_MENU", 2);
        QuitGame();

        OpenSettings();
        Assert.False(Find("List/Music")!.GetComponent<TUIToggleSwitch>()!.IsOn);
        Assert.True(ZVLUserPreferences.SwitchPlayerSideEnabled);
        Tap("Language/Header");
        Play(0.6f);
        // A row that is half off the screen must stay beneath the mouse.
        var row = ScrollHalfIntoView("List/Privacy");
        // Press and release use one point, 0.15 seconds apart. If the list moved the half-hidden
        // row in that time, the release would miss it and no dialog would open.
        PressMouse(row.X, row.Y);
        Play(0.15f);
        ReleaseMouse(row.X, row.Y);
        WaitForView("DIALOG_PROMPT", 2);
        Assert.StartsWith("Zipvale braucht kein Konto", TextOf("Long"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void StartingOverAsksFirstAndEndsAtATitleWithItsCameras()
    {
        // This camera outlives the scene change and is registered but switched off. Starting over
        // must bring back the main camera without also enabling this one.
        var unused = new SceneObject("Unused").AddComponent<Camera>();
        unused.SceneObject.KeepAcrossScenes();
        CameraManager.Instance.RegisterCamera("Unused", unused, applyAspect: false);
        unused.IsEnabled = false;
        OpenSettings();
        var progress = Services.CharactersService.CharacterDatas;
        // Ten pieces serve as the witness: they must survive Cancel and drop to 0 after Confirm.
        progress.GetData(GameEnums.eTrainIDs.VOREN)!.CogPiecesCollected = 10;
        Tap("Last/Reset");
        WaitForView("DIALOG_PROMPT", 2);
        Play(0.3f);
        Tap("Panel/Cancel");
        WaitForView("SETTINGS", 2);
        Assert.Equal(10, progress.GetData(GameEnums.eTrainIDs.VOREN)!.CogPiecesCollected);
        Tap("Last/Reset");
        WaitForView("DIALOG_PROMPT", 2);
        Play(0.3f);
        Tap("Panel/Confirm");
        WaitForView("SPLASH", 5);
        WaitForView("MAIN_MENU");
        Assert.Equal(0, progress.GetData(GameEnums.eTrainIDs.VOREN)!.CogPiecesCollected);
        Assert.Equal((true, false), (CameraManager.Instance.MainCamera!.IsEnabled, unused.IsEnabled));
        Assert.Empty(Errors);
    }

    [Fact]
    public void TwoWrongAnswersLeaveTheSettingsShut()
    {
        TapTheCog();
        TypeWrongAnswer();
        // The pause separates the two answers, so that the second counts as an attempt of its own.
        Play(1.1f);
        TypeWrongAnswer();
        Play(2);
        Assert.Equal("MAIN_MENU", CurrentViewKey);
    }

    [Fact]
    public void DoubleTapsAndAHeldKeyOpenOneGateAndAnswerNothing()
    {
        StartGame();
        WaitForView("MAIN_MENU");
        Play(2.5f);
        var cog = ScreenPointOf(Find("Settings")!);
        // The key goes down before the gate exists and comes up a second after it opened. The
        // gate's input must still be empty then.
        KeyDown(Key.Space);
        // Finger 1 is still on the cog while the tap lands on the same point, so two presses
        // overlap.
        FingerDown(cog.X, cog.Y, finger: 1);
        Tap(cog);
        FingerUp(cog.X, cog.Y, finger: 1);
        WaitForView("AGE_GATE", 1);
        Play(1);
        KeyUp(Key.Space);
        Assert.Empty(Gate.UserInput);
        Tap(cog);
        Tap(cog);
        Play(2);
        Assert.False(Flow.IsViewOnTheStack("SETTINGS"));
        // The bound allows for no gate as well as one; only a second gate fails the test.
        Assert.True(Scenes.FindComponents<AgeGateView>().Count <= 1);
        Assert.Empty(Errors);
    }

    [Fact]
    public void TheArrowKeysWalkDownEveryRowAndOutToTheBackArrow()
    {
        OpenSettings();
        var visited = new List<string>();
        for (var step = 0; step < 8; step++)
        {
            Press(Key.Down);
            // Names are recorded, not paths, so different rows whose selectable part is called
            // Header look alike here. The order of the eight entries is what tells them apart.
            visited.Add(EventSystem.Current!.Selected!.Name);
        }

        Assert.Equal(["Music", "Side", "Header", "Header", "Help", "Privacy", "Header", "Reset"], visited);
        Press(Key.Left);
        Press(Key.Enter);
        WaitForView("MAIN_MENU", 1);
    }

    [Fact]
    public void ARowOfTheGameAndOneThatIsEnabledLaterWorkLikeTheOthers()
    {
        // The language section is disabled before the screen opens and enabled again while it is
        // open, so its row has to appear later.
        SettingsConfiguration.CustomDisabledSectionIds.Add(SectionIds.Language);
        OpenSettings();
        var row = new SceneObject("Row01", typeof(RectTransform));
        row.AddComponent<TUIImage>();
        row.AddComponent<TUIButton>();
        row.AddComponent<TUILayoutElement>(static element => element.PreferredHeight = 66);
        var configuration = SettingsInitializer.Configuration!;
        configuration._customButtons.Add(row);
        configuration.LoadFromJsonString("""{"ShowESRB": false}""");
        SettingsConfiguration.CustomDisabledSectionIds.Clear();
        Play(0.1f);
        Press(Key.Down);
        Press(Key.Down);
        // The suffix shows that the list holds a copy of the row that was handed over, not that
        // object itself.
        Assert.Equal("Row01(Copy)", EventSystem.Current!.Selected!.Name);

        // A dialog covers the settings and closes again; the row that was added late must still
        // work after this return.
        new DialogBuilder { MessageText = "Hello" }.ShowDialog();
        WaitForView("DIALOG_PROMPT");
        DialogBuilder.CloseDialog();
        WaitForView("SETTINGS");
        Play(0.1f);
        Tap("Row03/Header");
        Play(0.5f);
        Tap("Languages/de");
        Assert.Equal("Für Erwachsene", TextOf("Header/Title"));
    }

    [Fact]
    public void ACopyOfTheLanguageRowOffersEachLanguageOnce()
    {
        OpenSettings();
        Tap("Language/Header");
        Play(0.5f);
        // The section is copied after its list of languages was opened. If setting the
        // configuration added buttons to ones the copy already had, the count would exceed the
        // number of supported locales.
        var copy = SceneObject.Copy(Find("Language")!.GetComponent<LanguageSection>()!);
        copy.Configuration = SettingsInitializer.Configuration;
        Assert.Equal(
            CoreServices.Get<ILocalizationService>()!.SupportedLocales!.Count,
            copy._toggleGroup.SceneObject.GetComponentsInChildren<LanguageToggleButton>().Count
        );
    }

    [Fact]
    public void OpenSwitchesFollowAResetThatPartlyFails()
    {
        OpenSettings();
        Tap("List/Music");
        var isRestarted = false;
        // The middle step throws on purpose. The flag set by the third step proves that the
        // remaining steps still run, and the first has already deleted the saved music value.
        SettingsConfiguration.ResetHandler = new ResetHandler([
            static () => UserPreferences.Delete(UserPreferences.MusicEnabledKey),
            static () => throw new InvalidOperationException("broken"),
            () => isRestarted = true,
        ]);
        Tap("Last/Reset");
        WaitForView("DIALOG_PROMPT", 2);
        Play(0.3f);
        Tap("Panel/Confirm");
        WaitForView("SETTINGS", 2);

        Assert.True(isRestarted);
        Assert.True(Find("List/Music")!.GetComponent<TUIToggleSwitch>()!.IsOn);
        // The switch has moved back to on, but that must not write the preference again, or the
        // reset would be undone.
        Assert.False(Preferences.Has(UserPreferences.MusicEnabledKey));
        UserPreferences.MusicEnabled = false;
        Assert.False(Find("List/Music")!.GetComponent<TUIToggleSwitch>()!.IsOn);
    }

    [Fact]
    public void TapsWorkWhereTheServerOverridesTheSavedValue()
    {
        TapTheCog();
        // The override is in place before the settings open, so the music switch starts off. The
        // taps must then give on, off and, after the loop, on again.
        SaveManager.Instance.Overrides[UserPreferences.MusicEnabledKey] = false;
        PassGate();
        WaitForView("SETTINGS", 2);
        Play(0.1f);
        foreach (var isOn in (bool[])[true, false])
        {
            Tap("List/Music");
            Play(0.5f);
            Assert.Equal(isOn, Find("List/Music")!.GetComponent<TUIToggleSwitch>()!.IsOn);
            Assert.Equal(!isOn, AudioManager.Instance.IsMusicMuted);
        }

        Tap("List/Music");
        // Changing a different preference must not pull the music switch back to the overridden
        // value.
        UserPreferences.SoundEffectsEnabled = false;
        Play(0.5f);
        Assert.True(Find("List/Music")!.GetComponent<TUIToggleSwitch>()!.IsOn);
    }

    [Fact]
    public void ASwitchThatAnAppLocksGoesBack()
    {
        TapTheCog();
        UserPreferences.PreferenceSaved += KeepMusicOn;
        PassGate();
        WaitForView("SETTINGS", 2);
        Play(0.1f);
        Tap("List/Music");
        // The event belongs to the type and not to this test, so the handler is removed once the
        // tap has been answered.
        UserPreferences.PreferenceSaved -= KeepMusicOn;
        Play(0.5f);
        Assert.True(Find("List/Music")!.GetComponent<TUIToggleSwitch>()!.IsOn);
        Assert.False(AudioManager.Instance.IsMusicMuted);

        static void KeepMusicOn(string key, object value)
        {
            // Reacting only to false keeps the assignment below from calling itself without end
            // when its own save of true is reported.
            if (key == UserPreferences.MusicEnabledKey && value is false)
            {
                UserPreferences.MusicEnabled = true;
            }
        }
    }

    [Fact]
    public void ADamagedDocumentLeavesTheWayBack()
    {
        const string Credits = "Configs/Credits";
        // A minus sign without digits is not valid JSON, so parsing this document fails. It is
        // registered before the game starts and withdrawn in the finally block, because later
        // tests share the registry.
        Resources.Register(Credits, static () => new TextAsset("""{"a": -}"""));
        try
        {
            OpenSettings();
            Press(Key.Escape);
            WaitForView("MAIN_MENU", 2);
        }
        finally
        {
            Resources.Withdraw(Credits);
        }
    }

    /// <summary>Turns the wheel until the middle of a row comes into view, and returns that point.</summary>
    private static Vector2 ScrollHalfIntoView(string path)
    {
        var row = Find(path)!;
        // The mouse rests on a row of the list so that the wheel turns over the list.
        var overList = ScreenPointOf(Find("Language/Header")!);
        MoveMouse(overList.X, overList.Y);
        // Stops at the first frame in which the row's middle has a screen point, which leaves the
        // row only partly in view. The limit of 100 frames prevents an endless loop.
        for (var frame = 0; frame < 100 && FindScreenPoint(row) is null; frame++)
        {
            TurnWheel(-0.1f);
            Play();
        }

        return ScreenPointOf(row);
    }

    /// <summary>
    /// Ends with the age gate open and unanswered, so that a caller can still change things before
    /// the settings appear.
    /// </summary>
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
        // The first wait ends when the gate is gone. The second allows just 0.3 seconds more, so
        // the settings must follow almost directly.
        WaitUntil(static () => CurrentViewKey != "AGE_GATE", 2);
        WaitForView("SETTINGS", 0.3f);
        Play(0.1f);
    }
}
