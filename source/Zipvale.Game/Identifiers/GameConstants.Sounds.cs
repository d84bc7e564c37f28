/*
 * Names the sounds of the menu and the races, and holds the filter and distance settings that go
 * with them. A sound with a start, a loop and an end is either three separate constants or one
 * LoopingSFXHelper. The static fields are set in the order in which they stand, which matters
 * where one is built from another.
 */
using static Zipvale.Game.AudioManager3D;
using static Zipvale.Game.CustomAudioManager;

namespace Zipvale.Game;

public static partial class GameConstants
{
    public const string MAIN_MENU_MUSIC = "ZVL2_Music_MainMenu";

    public const string TRAIN_NORMAL_SPEED_LOOPING_SFX = "ZVL2_IG_TrainNormalSpeed";
    public const string TRAIN_NORMAL_WIND_START_SFX = "ZVL2_IG_NormalWind_START";
    public const string TRAIN_NORMAL_WIND_LOOPING_SFX = "ZVL2_IG_NormalWind_LOOP";
    public const string TRAIN_NORMAL_WIND_END_SFX = "ZVL2_IG_NormalWind_END";
    public const string TRAIN_INITIAL_BOOST_START_SFX = "ZVL2_IG_SpeedBoost_START";
    public const string TRAIN_INITIAL_BOOST_LOOPING_SFX = "ZVL2_IG_SpeedBoost_LOOP";
    public const string TRAIN_INITIAL_BOOST_END_SFX = "ZVL2_IG_SpeedBoost_END";
    public const string RACE_END_SFX = "ZVL2_IG_EndOfRaceWin";
    public const string CHARACTER_WINS_TEXT_SFX = "ZVL2_IG_CharWins";
    public const string BOOST_READY_SFX = "ZVL2_IG_BoostReady";

    /// <summary>Cut-off frequencies in Hz; the first lets everything through.</summary>
    public const float DEFAULT_LOW_PASS_FILTER_FREQUENCY = 22000;
    /// <summary>
    /// A low-pass filter dampens what lies above its cut-off, so 1500 Hz muffles more than the 3000
    /// Hz of the next constant.
    /// </summary>
    public const float JUMP_LOW_PASS_FILTER_FREQUENCY = 1500;
    public const float RF_FLY_BY_LOW_PASS_FILTER_FREQUENCY = 3000;

    public static readonly IReadOnlyList<string> FLIPS_SFX_LIST =
    [
        "ZVL2_IG_FlipWhoosh_1",
        "ZVL2_IG_FlipWhoosh_2",
        "ZVL2_IG_FlipWhoosh_3",
    ];

    /// <summary>
    /// The arguments are the start, loop and end sounds and then a tag, the same order that
    /// Ambience uses for the tracks.
    /// </summary>
    public static readonly LoopingSFXHelper TRAIN_IDLE_LOOPING_SFX = new(
        "ZVL2_IG_IddleTrain_START",
        "ZVL2_IG_IddleTrain_LOOP",
        "ZVL2_IG_IddleTrain_END",
        "CountdownIdleTrainLoopingSFX"
    );

    public static readonly AudioSourceData DEFAULT_3D_AUDIO_SOURCE_DATA = new(
        IsLooping: false,
        Volume: 1,
        SpatialBlend: 1,
        MinDistance: 0.01f,
        MaxDistance: 350
    );

    /// <summary>
    /// Copies the default and changes only the distance, from 350 to 500. It must stay below the
    /// default, which would not be set yet if this ran first.
    /// </summary>
    public static readonly AudioSourceData TRAIN_IDLE_AUDIO_SOURCE_DATA = DEFAULT_3D_AUDIO_SOURCE_DATA with
    {
        MaxDistance = 500,
    };

    /// <summary>Lines that are spoken only once in the life of a save file.</summary>
    public static readonly IReadOnlyList<string> VO_SAVE_KEYS = [];
}
