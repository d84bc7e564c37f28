using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.AudioManager3D;

namespace Zipvale.Game.Tests.Audio;

public class AudioManager3DTests : GameTest
{
    private readonly SceneObject _owner;
    private readonly AudioClip _clip;

    public AudioManager3DTests() => (_owner, _clip) = (new SceneObject("Train"), AudioManager.FindSFX("Tunnel_LOOP")!);

    private static AudioManager3D Pool => AudioManager3D.Instance;

    [Fact]
    public void FiftySoundsPlayAtOnceAndThoseLostWithTheirSceneAreReplaced()
    {
        var played = Enumerable.Range(0, 51).Select(_ => PlayOnce()).ToList();
        Assert.Equal(50, played.Count(static sound => sound != null));

        EngineObject.DestroyNow(_owner);

        Assert.NotNull(Pool.Play3DSFXAtPosition(new SceneObject("Other"), eSfxType.SFX, default, _clip, null));
    }

    [Fact]
    public void TheSwitchSilencesLoopsAndOneMutedByNameStaysSo()
    {
        var (engine, wind) = (PlayLoop("Engine")!, PlayLoop("Wind")!);
        AudioManager.Instance.PlayLoopingSFX("Bell", _clip, 1, fadeIn: false);
        Pool.SetMuteLoopingSFX("Wind", _owner, true);

        AudioManager.Instance.MuteSFX(true);
        Frame();
        Pool.SetVolumeLoopingSFX("Engine", _owner, 1);
        Pool.SetVolumeLoopingSFX("Wind", _owner, 1);
        CustomAudioManager.Instance.ChangeLoopingSFXVolume("Bell", 0.5f);
        Assert.Equal(0, CustomAudioManager.Instance.GetLoopingSFXVolume("Bell"));
        Assert.Equal((0, null, null), (engine.LoopingAudioSource.Volume, PlayOnce(), PlayLoop("Late")));

        AudioManager.Instance.MuteSFX(false);
        Frame();
        Assert.Equal((1, 0), (engine.LoopingAudioSource.Volume, wind.LoopingAudioSource.Volume));
    }

    [Fact]
    public void ALoopKeepsItsVolumeOverAPauseOfTheRace()
    {
        var race = new SceneObject("Race").AddComponent<GameSceneAudioService>();
        var (engine, wind) = (Play("Engine"), Play("Wind"));
        Pool.SetVolumeLoopingSFX("Engine", _owner, 0.3f);
        Pool.SetMuteLoopingSFX("Wind", _owner, true);

        race.OnPause();
        Assert.Equal(0, engine.LoopingAudioSource.Volume);
        race.OnResume();
        Assert.Equal((0.3f, 0), (engine.LoopingAudioSource.Volume, wind.LoopingAudioSource.Volume));

        LoopingSFX3DHandler Play(string name) =>
            race.Play3DLoopingSFXUnderTransform(_owner, eSfxType.SFX, _owner.Transform, null, _clip, null, name)!;
    }

    [Fact]
    public void SoundsOfAPauseBeginAfterIt()
    {
        PlayOnce();
        PauseManager.Instance.Pause();
        Frame();
        AudioSource[] late = [PlayOnce()!.AudioSource, PlayOnce()!.AudioSource, PlayLoop("Late")!.LoopingAudioSource];
        Assert.All(late, static source => Assert.True(source.IsPaused));

        PauseManager.Instance.Resume();
        Frame();
        Assert.All(late, static source => Assert.True(source.IsPlaying));
    }

    [Fact]
    public void AnEffectThatIsStoppedDuringAPauseDoesNotContinueAfterIt()
    {
        AudioManager.Instance.PlaySFX(_clip);
        PauseManager.Instance.Pause();
        Frame();
        CustomAudioManager.Instance.StopSFX(_clip.Name);
        PauseManager.Instance.Resume();
        Frame();
        Assert.DoesNotContain(AudioManager.Instance.SFXSourceList, static source => source.IsPlaying);
    }

    [Fact]
    public void AStoppedLoopKeepsItsHandlerUntilItsEndHasBeenPlayed()
    {
        var first = PlayLoop("Engine");

        Pool.StopLooping3DSFX("Engine", new SceneObject("Another train"));
        Assert.True(Pool.IsLooping3DSFXPlaying("Engine", _owner));
        Pool.StopLooping3DSFX("Engine", _owner);
        Assert.False(Pool.IsLooping3DSFXPlaying("Engine", _owner));
        Assert.NotSame(first, PlayLoop("Wind"));

        Pool.SetPauseAllLoopingSFX3D(true);
        Assert.NotSame(first, PlayLoop("Rain"));
        Pool.SetPauseAllLoopingSFX3D(false);

        for (var left = _clip.Length + 0.1f; left > 0; left -= Time.LongestStep)
        {
            SoundOutput.Advance(Time.LongestStep);
        }

        Assert.Same(first, PlayLoop("Engine"));
    }

    [Fact]
    public void ASoundWithoutSettingsInheritsNoneFromTheLastOne()
    {
        var settings = new AudioSourceData(IsLooping: true, 0.2f, SpatialBlend: 1, 2, 5);
        var first = PlayOnce(settings)!;
        first.AudioSource.Pitch = 2;
        Pool.Stop3DSFX(_clip.Name, _owner);

        Assert.Same(first, PlayOnce());
        Assert.Equal(new AudioSourceData(false, 1, 0, 1, 500), AudioSourceData.Of(first.AudioSource));
        Assert.Equal(1, first.AudioSource.Pitch);
    }

    private AudioSourceHandler? PlayOnce(AudioSourceData? settings = null) =>
        Pool.Play3DSFXUnderTransform(_owner, eSfxType.SFX, _owner.Transform, _clip, settings);

    private LoopingSFX3DHandler? PlayLoop(string name) =>
        Pool.Play3DLoopingSFXUnderTransform(_owner, eSfxType.SFX, _owner.Transform, null, _clip, _clip, name, null);
}
