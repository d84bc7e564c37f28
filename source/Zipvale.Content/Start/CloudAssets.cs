using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Content.Start;

/// <summary>
/// The keys that are synchronised between devices: progress and settings, no personal data. Maps are left out,
/// since they are rebuilt from the cog pieces.
/// </summary>
internal sealed class CloudAssets : AssetGroup
{
    public const string Table = "Zipvale";

    public override void Register() =>
        Resources.Register(
            CloudSaving.SaveKeysPath,
            static () =>
                DataAsset.Create<CloudKeys>(static keys =>
                {
                    keys._tableKeys = [new TableKey(Table, [.. Trains(), .. Hints(), .. Settings()])];
                    keys.DeriveFlags();
                })
        );

    private static IEnumerable<KeyValue> Trains() =>
        GameConstants.TRAIN_IDS_TO_CHARACTER_NAME.SelectMany(static train =>
            (KeyValue[])
                [
                    Key(train.Value + CharacterData.COG_PIECES_COLLECTED_SAVE_KEY),
                    Key(train.Value + CharacterData.COG_PROGRESSION_SAVE_KEY),
                    Key(train.Value + CharacterData.CURRENT_STARTING_SPEED_STAT_SAVE_KEY),
                    Key(train.Value + CharacterData.CURRENT_ACCELERATION_STAT_SAVE_KEY),
                    Key(train.Value + CharacterData.CURRENT_BOOST_STAT_SAVE_KEY),
                    Key(train.Value + GameConstants.SavingManagerRelated.CARD_HAS_FLIPPED),
                    Key(train.Key + AIDifficultyService.DifferentialKey),
                ]
        );

    private static KeyValue[] Hints() =>
        [
            Key(MissionMap.FtuxCompletedKey),
            Key(FTUXUtilities.PAUSE_MENU_FTUX_KEY),
            Key(FTUXUtilities.PERFORMED_JUMP_KEY),
            Key(FTUXUtilities.PLAYED_FTUX_JUMP_TRICK_LAND_HINT),
        ];

    private static KeyValue[] Settings() =>
        [
            Key("MusicEnabled"),
            Key("SoundEffectsEnabled"),
            Key("VoiceoversEnabled"),
            Key(ZVLUserPreferences.SwitchPlayerSideEnabledKey),
            Key(LocalizationUserPreferences.PreferredLocaleKey, KeyValueType.String),
        ];

    /// <summary>
    /// Creates a key whose change does not cancel the first read of the account. Otherwise, a race played before the
    /// server answers would cost the player the cogs of all other trains.
    /// </summary>
    private static KeyValue Key(string name, KeyValueType type = KeyValueType.Int) =>
        new(name, type) { CancelRead = false };
}
