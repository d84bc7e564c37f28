using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The looks of one train's card, and the limits of the train's stats.</summary>
public sealed class CharacterDataAssetData
{
    public string CharacterName { get; init; } = "";
    public GameEnums.eTrainIDs CharacterID { get; init; }
    public Texture2D? MainColorRampTexture { get; init; }
    public Texture2D? OffColoRampTexture { get; init; }
    public Texture2D? NameColorRampTexture { get; init; }
    public string CharacterImagePath { get; init; } = "";
    public string CharacterFullFaceImagePath { get; init; } = "";

    /// <summary>
    /// The two large pictures are loaded on demand and not held here, so that they are released with the last card.
    /// </summary>
    public Texture2D? CharacterImageTexture => Resources.Load<Texture2D>(CharacterImagePath);
    public Texture2D? CharacterFullFaceImageTexture => Resources.Load<Texture2D>(CharacterFullFaceImagePath);

    /// <summary>The highest number of cogs in this stat; likewise for the next two.</summary>
    public int MaximumStartingSpeedStat { get; init; }
    public int MaximumAccelerationStat { get; init; }
    public int MaximumBoostStat { get; init; }
}
