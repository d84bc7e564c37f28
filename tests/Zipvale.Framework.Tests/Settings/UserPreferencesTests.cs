/*
 * Checks that the user's preferences drive the sound managers at once, survive a failing listener,
 * take over values from old keys, and store only supported types. The tests set values through
 * UserPreferences and then look at the audio managers, the raw Preferences store or the log.
 * PreferenceSaved is a static event, so a test that adds a listener takes it off again.
 */
using Zipvale.Engine;
using Zipvale.Tests;

namespace Zipvale.Framework.Tests.Settings;

public class UserPreferencesTests : WorldTest
{
    [Fact]
    public void SoundFollowsThePreferencesAtOnce()
    {
        // With nothing stored, loading gives the defaults: music on and mobile data off.
        UserPreferences.Load();
        Assert.True(UserPreferences.MusicEnabled);
        Assert.False(UserPreferences.MobileDataEnabled);
        Assert.Equal(1, Preferences.GetInt("AdvertisementPromoKey"));
        Assert.False(AudioManager.Instance.IsMusicMuted);

        UserPreferences.MusicEnabled = false;
        UserPreferences.SoundEffectsEnabled = false;
        UserPreferences.VoiceoversEnabled = false;
        Assert.True(AudioManager.Instance.IsMusicMuted);
        Assert.True(AudioManager.Instance.IsSFXMuted);
        Assert.False(AudioManager.Instance.IsVOEnabled);
        Assert.False(VoiceoverManager.Instance.IsEnabled);
        // The fallback of 5 would come back if the key were missing, so 0 proves that false was
        // really written.
        Assert.Equal(0, Preferences.GetInt("MusicEnabled", 5));

        // Without saving, only the sound changes: the music plays again while the preference still
        // reads false.
        UserPreferences.SetMusicEnabled(true, saveState: false);
        Assert.False(AudioManager.Instance.IsMusicMuted);
        Assert.False(UserPreferences.MusicEnabled);
    }

    [Fact]
    public void SoundFollowsAlthoughAListenerFails()
    {
        // The listener throws on the save. The exception must not escape from the setter, and the
        // music must be muted all the same.
        UserPreferences.PreferenceSaved += Fail;
        UserPreferences.MusicEnabled = false;
        UserPreferences.PreferenceSaved -= Fail;
        Assert.True(AudioManager.Instance.IsMusicMuted);

        static void Fail(string key, object value) => throw new InvalidOperationException(key);
    }

    [Fact]
    public void OldPreferencesMoveOnceAndWin()
    {
        // The old key says off and the new one says on. The old one wins and is deleted, so the
        // second load below finds nothing to move and keeps the newer choice.
        Preferences.SetInt("isMusicOn", 0);
        Preferences.SetInt("MusicEnabled", 1);
        UserPreferences.Load();
        Assert.False(UserPreferences.MusicEnabled);
        Assert.False(Preferences.Has("isMusicOn"));

        UserPreferences.MusicEnabled = true;
        UserPreferences.Load();
        Assert.True(UserPreferences.MusicEnabled);
    }

    [Fact]
    public void KeepsWhatHasAKnownTypeAndSaysWhyNot()
    {
        var saved = new List<string>();
        UserPreferences.PreferenceSaved += Note;
        UserPreferences.Save("flag", true);
        UserPreferences.Save("number", 7);
        UserPreferences.Save("share", 0.25f);
        UserPreferences.Save("text", "so");
        // These three are refused for an empty key, a null value and an unsupported type. They
        // raise no event, so they are missing from the saved list, and each leaves its own message
        // in the log.
        UserPreferences.Save("", 1);
        UserPreferences.Save("nothing", null);
        UserPreferences.Save("day", DateTime.UnixEpoch);
        UserPreferences.PreferenceSaved -= Note;

        Assert.Equal(["flag", "number", "share", "text"], saved);
        // A bool is stored as a number, so true reads back as the int 1.
        Assert.Equal(1, UserPreferences.Load<int>("flag"));
        Assert.Equal(0.25f, UserPreferences.Load<float>("share"));
        Assert.Equal("so", UserPreferences.Load<string>("text"));
        // An unknown key gives the fallback passed in, or else the default of the type: false for
        // bool and null for string.
        Assert.Equal(1, UserPreferences.Load<float>("unknown", 1));
        Assert.False(UserPreferences.Load<bool>("unknown"));
        Assert.Null(UserPreferences.Load<string>("unknown"));
        Assert.Contains(Logged, static line => line.Contains("Settings: Key is null or empty."));
        Assert.Contains(Logged, static line => line.Contains("Value for key \"nothing\" is null."));
        Assert.Contains(Logged, static line => line.Contains("Unable to save object of type \"DateTime\"."));

        void Note(string key, object value) => saved.Add(key);
    }
}
