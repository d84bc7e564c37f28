using Zipvale.Content.Voices;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Audio;

public sealed class CustomVOControllerTests : WorldTest
{
    private readonly float[] _sound = new float[Mixer.Frequency / 10 * 2];

    public CustomVOControllerTests()
    {
        new Lines().Register();
        DataAsset.Create<LocalizationInitializer>().Initialize();
    }

    private static string Speaking =>
        AudioManager.Instance.NarratorSource is { IsPlaying: true } mouth ? mouth.Clip!.Name : "";

    private void Hear(float seconds)
    {
        for (var left = seconds; left > 0.01f; left -= 0.1f)
        {
            Frame();
            Mixer.Render(_sound);
        }
    }

    [Fact]
    public void ALineRestsUnderItsNameOrUnderAnother()
    {
        CustomVOController.PlayVoiceOver("TRACK_NAME_DARING_DOCKS", timerDelay: 30);
        Hear(2);
        CustomVOController.PlayVoiceOver("TRACK_NAME_DARING_DOCKS", timerDelay: 30);
        Hear(0.1f);
        Assert.Equal("", Speaking);
        Hear(28);
        CustomVOController.PlayVoiceOver("TRACK_NAME_DARING_DOCKS", timerDelay: 30, overridenTimerName: "track");
        Hear(0.1f);
        Assert.Equal("TRACK_NAME_DARING_DOCKS", Speaking);
        CustomVOController.StopAllVoiceOvers();
        CustomVOController.PlayVoiceOver("TRACK_NAME_CHILLY_CASTLE", timerDelay: 30, overridenTimerName: "track");
        CustomVOController.PlayVoiceOver("NO_SUCH_LINE", timerDelay: 30);
        Hear(0.1f);
        Assert.Equal("", Speaking);
        Assert.True(CustomVOController.IsTimerReady("NO_SUCH_LINE"));
    }

    [Fact]
    public void LinesWaitForEachOtherOnlyWhenAskedTo()
    {
        var ends = new List<string>();
        CustomVOController.PlayVoiceOver("CHAR_NAME_VOREN", line => ends.Add(line!.Name));
        CustomVOController.PlayVoiceOverQueuedOnce("RACESTART_LOADING_SCREEN_ACCESSED", line => ends.Add(line!.Name));
        CustomVOController.PlayVoiceOverQueuedOnce("CHAR_NAME_PELDOR", line => ends.Add(line!.Name));
        Hear(0.2f);
        Assert.Equal("CHAR_NAME_VOREN", Speaking);
        Assert.Equal("CHAR_NAME_VOREN", CustomVOController.CurrentVoiceOver);
        Hear(5);
        Assert.Equal(["CHAR_NAME_VOREN", "RACESTART_LOADING_SCREEN_ACCESSED", "CHAR_NAME_PELDOR"], ends);

        CustomVOController.PlayVoiceOver("WORLD_MAP_ACCESSED");
        CustomVOController.PlayVoiceOver("CHAR_NAME_PELDOR", line => ends.Add("ignored"));
        Hear(0.2f);
        Assert.Equal("ignored", ends[^1]);
        CustomVOController.PlayVoiceOver("RACESTART_COUNTDOWN_3");
        Hear(0.2f);
        Assert.Equal("RACESTART_COUNTDOWN_3", Speaking);
    }

    [Fact]
    public void CancellingALineStopsItOrTakesItOutOfTheQueue()
    {
        CustomVOController.PlayVoiceOverQueuedOnce("CHAR_NAME_VOREN");
        CustomVOController.PlayVoiceOverQueuedOnce("CHAR_NAME_PELDOR");
        Hear(0.2f);
        Assert.Equal("CHAR_NAME_VOREN", Speaking);

        CustomVOController.CancelVO("CHAR_NAME_PELDOR");
        CustomVOController.CancelVO("CHAR_NAME_VOREN");
        Hear(0.2f);
        Assert.Equal("", Speaking);
        Hear(2);
        Assert.Equal("", Speaking);
    }

    [Fact]
    public void EveryTrainAndTrackHasItsLine()
    {
        string[] names =
        [
            .. VOUtilities.TRAIN_IDS_TO_VO_NAME.Values,
            .. VOUtilities.TRACK_TYPE_TO_TRACK_NAME_VO.Values,
            .. VOUtilities.TRACK_TYPE_TO_PRESENTATION_VO.Values,
        ];
        Assert.All(names, static name => Assert.True(CustomVOController.GetClipLength(name) > 0, name));
    }
}
