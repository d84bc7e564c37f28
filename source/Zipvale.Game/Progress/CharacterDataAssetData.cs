using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>One train's card.</summary>
public sealed class CharacterDataAssetData
{
    public string CharacterName { get; init; } = "";
    public GameEnums.eTrainIDs CharacterID { get; init; }
    public Texture2D? MainColorRampTexture { get; init; }
    public Texture2D? OffColoRampTexture { get; init; }
    public Texture2D? NameColorRampTexture { get; init; }
    public Texture2D? CharacterImageTexture { get; init; }
    public Texture2D? CharacterFullFaceImageTexture { get; init; }

    /// <summary>The highest level that cogs can bring, as in the next two.</summary>
    public int MaximumStartingSpeedStat { get; init; }
    public int MaximumAccelerationStat { get; init; }
    public int MaximumBoostStat { get; init; }
}
