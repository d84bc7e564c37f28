using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Media;

public class AudioManagerTests : SoundTest
{
    private readonly AudioClip _meadow = Tone("Meadow");
    private readonly AudioClip _castle = Tone("Castle");
    private readonly AudioClip _horn = Tone("Horn", 0.5f);

    [Fact]
    public void MusicCrossFadesAndTheSameMusicPlaysOn()
    {
        Audio.PlayMusic(_meadow);
        Assert.Equal(1, Hear(1.5f));
        Audio.PlayMusic(_castle, 0.5f);
        Hear(0.5f);
        Assert.True(Audio.MusicSource1.IsPlaying && Audio.MusicSource2.IsPlaying);
        Hear(1);
        Assert.Equal("Castle", Audio.PlayingMusicClipName);
        Assert.Null(Audio.MusicSource1.Clip);
        Assert.Equal(0.5f, Audio.MusicSource2.Volume);
        var time = Audio.MusicSource2.TimeSamples;
        Audio.PlayMusic(_castle);
        Assert.Equal(time, Audio.MusicSource2.TimeSamples);

        // Music requested during a cross-fade replaces the music that was fading in.
        Audio.PlayMusic(_meadow);
        Hear(0.2f);
        Audio.PlayMusic(_horn);
        Assert.Equal("Horn", Audio.MusicSource1.Clip!.Name);
        Assert.InRange(Audio.MusicSource2.Volume, 0, 0.5f);
        Hear(1.5f);
        Assert.Null(Audio.MusicSource2.Clip);
    }

    [Fact]
    public void MusicWhoseSourceWasPausedWhileItFadedInResumes()
    {
        Audio.PlayMusic(_meadow);
        Hear(1.5f);
        Audio.PlayMusic(_castle);
        Hear(0.3f);
        Audio.MusicSource2.Pause();
        Audio.PlayMusic();
        Assert.Equal(1, Hear(1.5f));
    }

    [Fact]
    public void MusicThatWasStoppedWhileItsSourceWasPausedDoesNotResume()
    {
        Audio.PlayMusic(_meadow);
        Hear(1.5f);
        Audio.PlayMusic(_castle);
        Hear(1.5f);
        Audio.MusicSource2.Pause();
        Audio.StopMusic();
        Audio.PlayMusic();
        Assert.Equal(0, Hear(0.5f));
    }

    [Fact]
    public void MusicAskedForWhileAFadeRunsIsNotSilencedByIt()
    {
        Audio.PlayMusic(_meadow);
        Hear(2);
        Audio.PlayMusic(_castle);
        Hear(0.3f);
        Audio.PlayMusic(_horn, crossFade: false);
        Audio.SetMusicAsLooping(true);
        Assert.Equal(1, Hear(2));

        // Leaving a menu and returning before its music has faded.
        Audio.StopMusic(false);
        Audio.PlayUIMusic(_meadow);
        Hear(2);
        Audio.StopUIMusic();
        Hear(0.5f);
        Audio.PlayUIMusic(_meadow);
        Assert.Equal(1, Hear(2));
        Audio.StopUIMusic();
        Hear(2);
        Audio.PlayUIMusic(_meadow, fadeIn: false);
        Assert.Equal(1, Hear(0.2f));
    }

    [Fact]
    public void MusicAskedForDuringAPauseBeginsWhenItGoesOn()
    {
        Audio.PlayMusic(_meadow);
        Hear(2);
        Audio.PauseMusic();
        Audio.PlayMusic(_castle);
        Assert.Equal(0, Hear(0.5f));
        Assert.Equal("Castle", Audio.MusicSource1.Clip!.Name);
        Assert.Null(Audio.MusicSource2.Clip);
        Audio.PlayMusic();
        Assert.Equal(1, Hear(0.2f));
    }

    [Fact]
    public void MutedMusicStaysSilentWhateverFades()
    {
        var recorded = new List<bool>();
        Audio.OnMusicStatusChanged += recorded.Add;
        Audio.OnMusicStatusChanged += recorded.Add;
        Audio.PlayMusic(_meadow, 0.5f);
        Hear(0.3f);
        Audio.MuteMusic(true);
        Audio.MuteMusic(true);
        Assert.Equal(0, Hear(0.5f));
        Assert.Equal(0, Hear(2));
        Audio.MuteMusic(false);
        Assert.Equal(0.5f, Hear(0.2f));
        Assert.Equal(0.5f, Audio.UIMusicSource.Volume);
        Assert.Equal([true, false], recorded);
    }

    [Fact]
    public void ALoopThatIsStoppedWhileItFadesInOnlyGetsQuieter()
    {
        Audio.PlayLoopingSFX("wind", Tone("Wind"), 1, fadeIn: true);
        var volume = Hear(0.3f);
        Audio.StopLoopingSFX("wind", fadeOut: true);
        Assert.InRange(Hear(0.1f), 0.01f, volume);
    }

    [Fact]
    public void MusicMakesRoomAndComesBack()
    {
        Audio.PlayMusic(_meadow);
        Hear(2);
        Audio.DuckMusic(0.2f, 2, 2);
        Assert.Equal(0.2f, Hear(0.6f));
        // A second ducking begins while the first still lowers the music.
        Audio.PlaySFXWithMusicDucking(Tone("Long", 2), 0.2f, 2);
        Hear(0.6f);
        Assert.Equal(0.2f, Audio.PlayingMusicSource.Volume);
        Hear(3);
        Assert.Equal(1, Audio.PlayingMusicSource.Volume);

        // The next line cuts off the first, and the music is switched off and on.
        Audio.DuckMusic(0.2f, 2, 2);
        Hear(1);
        Audio.DuckMusic(0.2f, 2, 2);
        Assert.Equal(0.2f, Hear(0.1f));
        Hear(0.5f);
        Audio.MuteMusic(true);
        Audio.MuteMusic(false);
        Assert.Equal(0.2f, Hear(0.2f));
        Assert.Equal(1, Hear(2));

        Audio.DuckMusic(0.2f, 2, 0);
        Hear(0.5f);
        Assert.Equal(1, Audio.PlayingMusicSource.Volume);

        // Ducking during a cross-fade also lowers the new music, and ends at full volume.
        Audio.PlayMusic(_castle);
        Hear(2);
        Audio.PlayMusic(_meadow);
        Hear(0.4f);
        Audio.DuckMusic(0.2f, 2, 2);
        Assert.Equal(0.2f, Hear(1));
        Assert.Equal(1, Hear(3));
    }

    [Fact]
    public void TheOneMusicLeadsIntoTheOther()
    {
        Audio.SetMusicAsLooping(true);
        Audio.PlayTwoBackgroundMusic("Payoff", "ZVL2_Music_MainMenu");
        Assert.Equal("Payoff", Audio.PlayingMusicClipName);
        Hear(2);
        Audio.PauseMusic();
        Hear(AudioManager.FindMusic("Payoff")!.Length);
        Audio.PlayMusic();
        Hear(1);
        Assert.Equal("Payoff", Audio.PlayingMusicClipName);
        Hear(AudioManager.FindMusic("Payoff")!.Length - 1.5f);
        Assert.Equal("ZVL2_Music_MainMenu", Audio.PlayingMusicClipName);
        Audio.PlayTwoBackgroundMusic("Payoff", "ZVL2_Music_MainMenu");
        Hear(2);
        Audio.StopMusic(false);
        Hear(AudioManager.FindMusic("Payoff")!.Length + 1);
        Assert.False(Audio.IsPlayingMusic);
    }

    [Theory]
    [InlineData(false, "")]
    [InlineData(true, "Castle")]
    public void TheOtherMusicDoesNotBeginWhileTheFirstFadesOut(bool isReplaced, string expected)
    {
        Audio.PlayTwoBackgroundMusic("Payoff", "ZVL2_Music_MainMenu");
        Hear(AudioManager.FindMusic("Payoff")!.Length - 0.5f);
        if (isReplaced)
        {
            Audio.PlayMusic(_castle);
        }
        else
        {
            Audio.StopMusic();
        }

        Hear(3);
        Assert.Equal(expected, Audio.PlayingMusicClipName);
    }

    [Theory]
    [InlineData("0.5", 0.5f)]
    [InlineData(" 1.5 ", 1)]
    [InlineData("0", 1)]
    [InlineData("(1)", 1)]
    public void AShareLowersBackgroundMusic(string share, float volume)
    {
        Audio.PlayBackgroundMusic("Payoff", share);
        Hear(1.5f);
        Assert.Equal(volume, Audio.PlayingMusicSource.Volume);
    }

    [Fact]
    public void TheEleventhEffectTakesThePlaceOfTheFirst()
    {
        Audio.PlaySFX(_horn);
        Hear(1);
        Audio.PlaySFX(_castle);
        Assert.Equal(0, Audio.CurrentSFXSource);
        for (var i = 1; i < 10; i++)
        {
            Audio.PlaySFX(_meadow);
        }

        Assert.True(Audio.IsSFXPlaying(_castle));
        Audio.PlaySFX(_horn);
        Assert.Equal(10, Audio.SFXSourceList.Count);
        Assert.False(Audio.IsSFXPlaying(_castle));
    }

    [Fact]
    public void OnlyTheLastDelayedEffectPlays()
    {
        Audio.PlaySFX(_castle, 0.3f);
        Audio.PlaySFX(_meadow, 0.5f);
        Hear(1);
        Assert.True(Audio.IsSFXPlaying(_meadow));
        Assert.False(Audio.IsSFXPlaying(_castle));
        Audio.PauseSFX();
        Audio.PlaySFX(_castle);
        Assert.False(Audio.IsSFXPlaying(_castle));
        Audio.ResumeSFX();
        Assert.True(Audio.IsSFXPlaying(_meadow));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ADelayedEffectIsHeardDuringAPause(bool isGamePaused)
    {
        Audio.PlaySFX(_castle);
        Audio.PlaySFX(_horn, 0.3f);
        Action pause = isGamePaused ? PauseManager.Instance.Pause : Audio.PauseSFX;
        pause();
        Assert.Equal(0, Hear(0.2f));
        Assert.Equal(1, Hear(0.5f));
        Assert.Equal(0, Hear(0.5f));
    }

    [Fact]
    public void ALoopLeadsInGoesOnThroughPausesAndRoundsOff()
    {
        Audio.PlayLoopingSFX("engine", _horn, Tone("Loop", 0.2f), _horn, 0.5f, fadeIn: false);
        Hear(0.2f);
        Audio.PauseAllLoopingSFX();
        Assert.Equal(0, Hear(1));
        Audio.ResumeAllLoopingSFX();
        Hear(0.5f);
        Assert.True(Audio.LoopingSFXs["engine"].LoopSource!.TimeSamples > 0);
        Assert.Equal(0.5f, Hear(2));
        Audio.StopLoopingSFX("engine", fadeOut: false);
        Assert.Equal(0.5f, Hear(0.3f));
        Hear(0.5f);
        Assert.False(Audio.IsLoopingSFXPlaying("engine"));
        var sources = new List<AudioSource>();
        Audio.SceneObject.GetComponents(sources);
        Assert.Equal(4, sources.Count);
    }

    [Fact]
    public void ALoopThatStartsAgainWhileItFadesCanStillBeStopped()
    {
        Audio.PlayLoopingSFX("wind", _meadow, 1, fadeIn: true);
        Hear(2);
        Audio.StopLoopingSFX("wind", fadeOut: true);
        Hear(0.5f);
        Audio.PlayLoopingSFX("wind", _meadow, 1, fadeIn: true);
        Assert.Equal(1, Hear(2));
        Assert.Contains("Warning: Can't play the looping SFX, \"wind\" already exists in the AudioManager.", Logged);
        Audio.StopLoopingSFX("wind", fadeOut: true);
        Hear(1.5f);
        Assert.Empty(Audio.LoopingSFXs);
    }

    [Fact]
    public void ALineReportsItsEnd()
    {
        var ends = 0;
        Audio.VOSFXComplete += () => ends++;
        Audio.PlayVOSFX(_horn);
        Assert.Equal(1, ends);
        Audio.EnableVO(false);
        Assert.Equal(2, ends);
        Audio.EnableVO(true);
        Assert.False(Audio.IsVOSFXPlaying());

        SyncAddressableAssets.Initialize();
        Frame();
        Audio.UseAddressableVO = true;
        Audio.PlayVOSFX("ZVL2_Music_MainMenu");
        Audio.PlayVOSFX("Audio/SFX/Button_Down");
        ends = 0;
        Hear(1);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void TheNextLineMayBePlayedWhenOneEnds()
    {
        var ends = 0;
        Audio.VOSFXComplete += () =>
        {
            ends++;
            Audio.PlayVOSFX(_castle);
        };
        Audio.PlayVOSFX(_horn);
        Assert.Equal((1, _horn), (ends, Audio.VOSFXSource.Clip));
        Audio.StopVOSFX();
        Assert.Equal((2, _castle), (ends, Audio.VOSFXSource.Clip));
        Assert.True(Audio.IsVOSFXPlaying());
    }

    [Fact]
    public void SettingsMuteWhatWouldSoundAndTheGamePauseHoldsEffects()
    {
        var audio = Audio;
        EngineObject.DestroyNow(audio.SceneObject);
        Assert.Null(AudioManager.Instance);
        Application.Restart();

        var initializer = DataAsset.Create<AudioInitializer>();
        initializer.Settings._isMusicEnabled = false;
        initializer.Initialize();
        Audio.PlayMusic(_meadow);
        Assert.Equal(0, Hear(0.5f));
        Audio.MuteMusic(false);
        Assert.Equal(1, Hear(0.5f));
        Audio.PlayLoopingSFX("wind", _castle, 1, fadeIn: false);
        PauseManager.Instance.Pause();
        Assert.Equal(1, Hear(0.5f));
        Assert.True(Audio.LoopingSFXs["wind"].LoopSource!.IsPaused);
        PauseManager.Instance.Resume();
        Assert.True(Audio.LoopingSFXs["wind"].LoopSource!.IsPlaying);
    }

    [Fact]
    public void FocusHoldsEverythingAndBringsItBack()
    {
        Audio.PlayMusic(_meadow);
        Hear(0.3f);
        Audio.PlayMusic(_castle);
        Hear(0.3f);
        Focus(false);
        Audio.PlayMusic();
        Assert.Equal(0, Hear(0.5f));
        Audio.ShouldHandleFocusChange = false;
        Focus(true);
        Assert.Equal(0, Hear(0.5f));
        Audio.ShouldHandleFocusChange = true;
        Assert.Equal(1, Hear(1.5f));
        Assert.Equal("Castle", Audio.PlayingMusicClipName);
    }

    [Theory]
    [InlineData("music")]
    [InlineData("music source")]
    [InlineData("menu music")]
    [InlineData("effect")]
    [InlineData("menu effect")]
    [InlineData("line")]
    [InlineData("loop")]
    public void WhatIsPausedOrResumedWithoutTheFocusIsSoWhenItReturns(string kind)
    {
        (Action play, Action pause, Action resume) = kind switch
        {
            "music" => (() => Audio.PlayMusic(_meadow, crossFade: false), Audio.PauseMusic, Audio.PlayMusic),
            "music source" => (
                () => Audio.PlayMusic(_meadow, crossFade: false),
                Audio.MusicSource1.Pause,
                Audio.PlayMusic
            ),
            "menu music" => (() => Audio.PlayUIMusic(_meadow, fadeIn: false), Audio.PauseUIMusic, Audio.PlayUIMusic),
            "effect" => (() => Audio.PlaySFX(_meadow), Audio.PauseSFX, Audio.ResumeSFX),
            "menu effect" => (() => Audio.PlayUISFX(_meadow, true), Audio.PauseUISFX, Audio.ResumeUISFX),
            "line" => (() => Audio.PlayVOSFX(_meadow), Audio.PauseVOSFX, Audio.ResumeVOSFX),
            _ => (
                (Action)(() => Audio.PlayLoopingSFX("wind", _meadow, 1, fadeIn: false)),
                (Action)Audio.PauseAllLoopingSFX,
                (Action)Audio.ResumeAllLoopingSFX
            ),
        };
        play();
        Assert.Equal(1, Hear(0.2f));
        foreach (var (change, volume) in new[] { (pause, 0), (resume, 1) })
        {
            Focus(false);
            change();
            Assert.Equal(0, Hear(0.2f));
            Focus(true);
            Assert.Equal(volume, Hear(0.2f));
        }
    }

    [Fact]
    public void AMenuThatOpensWithoutTheFocusAndIgnoresItsReturnStillClicks()
    {
        Audio.PlayMusic(_meadow, crossFade: false);
        Focus(false);
        Audio.ShouldHandleFocusChange = false;
        Focus(true);
        Assert.Equal(0, Hear(0.2f));
        Audio.PlayUISFX(_castle, playOneShot: true);
        Assert.Equal(1, Hear(0.2f));
    }

    [Fact]
    public void AMenuThatOpensWithoutTheFocusAndIgnoresItsReturnHasItsMusic()
    {
        Focus(false);
        Audio.ShouldHandleFocusChange = false;
        Audio.PlayUIMusic(_meadow, fadeIn: false);
        Focus(true);
        Assert.Equal(1, Hear(0.2f));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AGameThatOpensBehindOtherWindowsIsSilentUntilItHasTheFocus(bool speaks)
    {
        Focus(false);
        if (speaks)
        {
            VoiceoverManager.Instance.Play(DataAsset.Create<Voiceover>(line => line._clip = _meadow));
        }
        else
        {
            Audio.PlayMusic(_meadow, crossFade: false);
        }

        Assert.Equal(0, Hear(0.3f));
        Focus(true);
        Assert.Equal(1, Hear(0.3f));
    }

    [Fact]
    public void MenuMusicThatHasEndedDoesNotReturnWithTheFocus()
    {
        Audio.PlayUIMusic(_horn, fadeIn: false);
        Audio.UIMusicSource.IsLooping = false;
        Hear(1);
        Focus(false);
        Focus(true);
        Assert.Equal(0, Hear(0.2f));
    }

    [Fact]
    public void WhatWasPausedByItselfStaysSoWhenAllIsResumed()
    {
        Audio.PlayUIMusic(_meadow, fadeIn: false);
        Audio.PlayLoopingSFX("wind", _castle, 1, fadeIn: false);
        Audio.PlaySFX(_castle);
        Hear(0.2f);
        Audio.PauseUIMusic();
        Audio.LoopingSFXs["wind"].Pause();
        Audio.PauseSFX();

        Focus(false);
        Focus(true);
        PauseManager.Instance.Pause();
        Audio.ResumeLoopingSFX("wind");
        Assert.Equal(0, Hear(0.2f));
        Audio.PauseLoopingSFX("wind");
        PauseManager.Instance.Resume();
        Audio.StopSFX();
        Assert.Equal(0, Hear(0.2f));
        Audio.ResumeLoopingSFX("wind");
        Assert.Equal(1, Hear(1));
    }

    [Fact]
    public void MusicMakesNoRoomForASilentEffect()
    {
        Audio.PlayMusic(_meadow, crossFade: false);
        Audio.MuteSFX(true);
        Audio.PlaySFXWithMusicDucking(_castle, 0.2f, 2);
        Assert.Equal(1, Hear(1));
    }
}
