using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.CharacterCard;
using static Zipvale.Game.GameConstants;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>Provides every train's progress, the values derived from it, and the look of its card.</summary>
public sealed class CharactersService : ZVLService
{
    private const string DataAssetPath = "DataAssets/CharactersDataAsset";

    /// <summary>In ascending order.</summary>
    public static readonly IReadOnlyDictionary<eCharacterEvolution, int> CARD_EVOLUTION_TO_COG_PIECES_REQUIRED =
        new Dictionary<eCharacterEvolution, int>
        {
            [eCharacterEvolution.COPPER] = 0,
            [eCharacterEvolution.SILVER] = 12,
            [eCharacterEvolution.GOLD] = 36,
            [eCharacterEvolution.FOIL] = 72,
        };

    internal List<CardEvolutionTextureMap> _cardEvolutionTextureMap = [];

    private CharactersDataAsset? _characterDataAsset;

    public CharacterDatas CharacterDatas { get; private set; } = new();

    /// <summary>Loaded on first access.</summary>
    public CharactersDataAsset CharacterDataAsset
    {
        get
        {
            if (_characterDataAsset == null)
            {
                _characterDataAsset = Resources.Require<CharactersDataAsset>(DataAssetPath);
                _characterDataAsset.Init();
            }

            return _characterDataAsset;
        }
    }

    public override void Init()
    {
        base.Init();
        CharacterDatas = new CharacterDatas();
        CharacterDatas.Init();
    }

    /// <summary>Releases the asset with its textures; the next access loads it again.</summary>
    public void CleanUpCharacterDataAsset() => _characterDataAsset = null;

    public string? GetEvolutionRampTexturePath(eCharacterEvolution evolution) =>
        _cardEvolutionTextureMap.Find(map => map.Evolution == evolution)?.EvolutionRampTexturePath;

    /// <summary>Returns the level of the train's rivals, from 1 to 7.</summary>
    public int GetRivalLevel(eTrainIDs train)
    {
        var pieces = CharacterDatas.GetData(train)!.CogPiecesCollected;
        var level = 1;
        while (RivalDataService.RIVAL_LEVEL_TO_COG_PIECES_REQUIRED.TryGetValue(level + 1, out var needed))
        {
            if (pieces < needed)
            {
                break;
            }

            level++;
        }

        return level;
    }

    public static eCharacterEvolution GetCharacterEvolution(int cogPiecesCollected)
    {
        var reached = eCharacterEvolution.COPPER;
        foreach (var (evolution, needed) in CARD_EVOLUTION_TO_COG_PIECES_REQUIRED)
        {
            if (cogPiecesCollected >= needed)
            {
                reached = evolution;
            }
        }

        return reached;
    }

    /// <summary>Returns the pieces still needed for the card's next look, or 0 if it has the last one.</summary>
    public static int GetCogsToNextTier(int cogPiecesCollected)
    {
        foreach (var needed in CARD_EVOLUTION_TO_COG_PIECES_REQUIRED.Values)
        {
            if (cogPiecesCollected < needed)
            {
                return needed - cogPiecesCollected;
            }
        }

        return 0;
    }

    /// <summary>Whether the train's card still lies face down. The first train's card is always face up.</summary>
    public static bool IsCharacterFlippable(eTrainIDs train) =>
        train != eTrainIDs.VOREN
        && !SaveManager.Instance.Load(
            TRAIN_IDS_TO_CHARACTER_NAME[train] + SavingManagerRelated.CARD_HAS_FLIPPED,
            false
        );

    /// <summary>The train whose card has just reached its last look; empty when there is none.</summary>
    public static string GetFoilUpSellCharacterName() =>
        SaveManager.Instance.Load(SavingManagerRelated.FOIL_UPSELL_CHARACTER_NAME, "");

    public sealed record CardEvolutionTextureMap(eCharacterEvolution Evolution, string EvolutionRampTexturePath);
}
