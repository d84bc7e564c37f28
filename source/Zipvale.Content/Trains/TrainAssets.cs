/*
 * Registers three data assets by path: the character cards, the rivals and the computer's
 * difficulty levels. Register hands over factory methods, not finished assets. Cards are assembled
 * from the table of train names, while the difficulty levels are read from a JSON text resource.
 */
using System.Text.Json;
using Zipvale.Engine;
using Zipvale.Game;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Content.Trains;

/// <summary>The tables of the trains: their cards, their rivals, and how well the computer drives.</summary>
internal sealed class TrainAssets : AssetGroup
{
    /// <summary>The maximum of each stat. The twelve cogs that can be won with a train fill all three stats.</summary>
    private const int HighestStat = 4;

    public override void Register()
    {
        Resources.Register("DataAssets/CharactersDataAsset", Characters);
        Resources.Register("DataAssets/RivalDataAsset", Rivals.Asset);
        Resources.Register("DataAssets/AIDifficultyDataAsset", Difficulty);
    }

    /// <summary>
    /// Makes one card for each entry in the table of names, so a train added there gets its card
    /// without a change here.
    /// </summary>
    private static CharactersDataAsset Characters() =>
        DataAsset.Create<CharactersDataAsset>(static asset =>
            asset._characterDatas = [
                .. GameConstants.TRAIN_IDS_TO_CHARACTER_NAME.Select(static train => Card(train.Key, train.Value)),
            ]
        );

    /// <summary>
    /// The name selects all five pictures. The three colour ramps are loaded at once and may be
    /// null, whereas the two portraits are stored as paths only.
    /// </summary>
    private static CharacterDataAssetData Card(eTrainIDs train, string name) =>
        new()
        {
            CharacterName = name,
            CharacterID = train,
            MainColorRampTexture = Picture("ColorRamps_CharacterSpecific/" + name),
            OffColoRampTexture = Picture("ColorRamps_CharacterOff/" + name),
            NameColorRampTexture = Picture("ColorRamps_CharacterName/" + name),
            CharacterImagePath = "Textures/Characters/" + name,
            CharacterFullFaceImagePath = "Textures/CharacterFaces/" + name,
            MaximumStartingSpeedStat = HighestStat,
            MaximumAccelerationStat = HighestStat,
            MaximumBoostStat = HighestStat,
        };

    private static Texture2D? Picture(string name) => Resources.Load<Texture2D>("Textures/" + name);

    private static AIDifficultyDataAsset Difficulty() =>
        DataAsset.Create<AIDifficultyDataAsset>(static asset =>
        {
            const string Path = "DataAssets/Difficulty";

            try
            {
                var table = Resources.Require<TextAsset>(Path);
                asset._difficultyLevelDatas = JsonSerializer.Deserialize<List<DifficultyLevelData>>(table.Text)!;
            }
            catch (JsonException)
            {
                // Malformed JSON is reported like an absent resource, under the same path, so
                // callers have one kind of failure to handle for both.
                throw new MissingResourceException(Path);
            }
        });
}
