/*
 * Keeps one row for each train in a private table, and derives the public lookups for names,
 * prefab paths, text keys, camera depth and boost from it when the class is initialised. Wagons,
 * boost icons and boost sounds have tables of their own, written by hand. To find the sound of a
 * train's boost, go from the train to its boost type and from there to the sound. NONE is in none
 * of these tables, so indexing them with it throws.
 */
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>
/// The tables and names that the whole game shares: what belongs to each train and track, and the keys of resources,
/// screens, sounds and saved values.
/// </summary>
public static partial class GameConstants
{
    public const string TEXT_COLLECTION_PATH = "SpriteAtlases/TrainNames/";
    /// <summary>
    /// A pattern for string.Format: the arguments a and b give
    /// SpriteAtlases/TrainNames/Localized/a/a_b/a_bData. It repeats the folder of the constant
    /// above, so both must change together if the folder moves.
    /// </summary>
    public const string LOCALIZED_TRAIN_NAMES_PATH = "SpriteAtlases/TrainNames/Localized/{0}/{0}_{1}/{0}_{1}Data";

    /// <summary>
    /// Depth for trains without a special need; the two rows with -43 lie 4 units further along
    /// negative z.
    /// </summary>
    private const float UsualDepth = -39;

    /// <summary>
    /// Must stay above the dictionaries, which read it while the static fields are set from top to
    /// bottom. A train may occur only once, or ToDictionary throws. The order of the rows does not
    /// follow the enum and does not matter to a lookup.
    /// </summary>
    private static readonly (eTrainIDs Train, string Name, eBoostTypes Boost, float Depth)[] s_trains =
    [
        (eTrainIDs.KROVEN, "Kroven", eBoostTypes.FLASH_FIRE, UsualDepth),
        (eTrainIDs.ROSKA, "Roska", eBoostTypes.WHIRLY_WIND, -43),
        (eTrainIDs.BRANNOK, "Brannok", eBoostTypes.WHIRLY_WIND, -43),
        (eTrainIDs.QUILLO, "Quillo", eBoostTypes.WHIRLY_WIND, UsualDepth),
        (eTrainIDs.PELDOR, "Peldor", eBoostTypes.FLASH_FIRE, UsualDepth),
        (eTrainIDs.OLKA, "Olka", eBoostTypes.WHEELIE_SURF, UsualDepth),
        (eTrainIDs.DUMLO, "Dumlo", eBoostTypes.WHEELIE_SURF, UsualDepth),
        (eTrainIDs.TULKA, "Tulka", eBoostTypes.THUNDER_DRIVE, UsualDepth),
        (eTrainIDs.WINSA, "Winsa", eBoostTypes.WHIRLY_WIND, UsualDepth),
        (eTrainIDs.TREVA, "Treva", eBoostTypes.FLASH_FIRE, UsualDepth),
        (eTrainIDs.DOMARINO, "Domarino", eBoostTypes.THUNDER_DRIVE, UsualDepth),
        (eTrainIDs.RENZU, "Renzu", eBoostTypes.WHIRLY_WIND, UsualDepth),
        (eTrainIDs.PLOX, "Plox", eBoostTypes.THUNDER_DRIVE, UsualDepth),
        (eTrainIDs.SORAKU, "Soraku", eBoostTypes.WHEELIE_SURF, UsualDepth),
        (eTrainIDs.ZIBB, "Zibb", eBoostTypes.SHOOTING_STAR, UsualDepth),
        (eTrainIDs.ORLETTE, "Orlette", eBoostTypes.SHOOTING_STAR, UsualDepth),
        (eTrainIDs.HALDO, "Haldo", eBoostTypes.FLASH_FIRE, UsualDepth),
        (eTrainIDs.VOREN, "Voren", eBoostTypes.SHOOTING_STAR, UsualDepth),
    ];

    /// <summary>Also the prefix of each train's saved progress.</summary>
    public static readonly IReadOnlyDictionary<eTrainIDs, string> TRAIN_IDS_TO_CHARACTER_NAME = s_trains.ToDictionary(
        static train => train.Train,
        static train => train.Name
    );

    /// <summary>
    /// Made from the enum member, so KROVEN gives TXT_CHAR_NAME_KROVEN; renaming the member would
    /// change the key.
    /// </summary>
    public static readonly IReadOnlyDictionary<eTrainIDs, string> TRAIN_IDS_TO_LOCALIZED_FULL_NAME_KEY =
        s_trains.ToDictionary(static train => train.Train, static train => $"TXT_CHAR_NAME_{train.Train}");

    /// <summary>
    /// The same dictionary object as the full names, so both lookups give the same key. It must
    /// stay below that field, or it would be set to null.
    /// </summary>
    public static readonly IReadOnlyDictionary<eTrainIDs, string> TRAIN_IDS_TO_LOCALIZED_ABBEVIATED_NAME_KEY =
        TRAIN_IDS_TO_LOCALIZED_FULL_NAME_KEY;

    /// <summary>
    /// Uses the name in the row, as in Prefabs/Trains/Visuals/Kroven, so the prefab must be called
    /// exactly that.
    /// </summary>
    public static readonly IReadOnlyDictionary<eTrainIDs, string> TRAIN_IDS_TO_TRAIN_VISUALS_PREFAB_PATH =
        s_trains.ToDictionary(static train => train.Train, static train => $"Prefabs/Trains/Visuals/{train.Name}");

    /// <summary>Local z of the camera that shows the train in a menu.</summary>
    public static readonly IReadOnlyDictionary<eTrainIDs, float> TRAIN_IDS_TO_TRAIN_PREVIEW_DEPTH_OFFSET =
        s_trains.ToDictionary(static train => train.Train, static train => train.Depth);

    public static readonly IReadOnlyDictionary<eTrainIDs, eBoostTypes> TRAIN_IDS_TO_BOOST_TYPE = s_trains.ToDictionary(
        static train => train.Train,
        static train => train.Boost
    );

    /// <summary>
    /// The sprite bears the enum member's name, such as KROVEN, while the path of its collection
    /// below is built with the name Kroven.
    /// </summary>
    public static readonly IReadOnlyDictionary<eTrainIDs, string> TRAIN_IDS_TO_CHARACTER_TEXT_SPRITE =
        s_trains.ToDictionary(static train => train.Train, static train => train.Train.ToString());

    /// <summary>
    /// For Kroven this gives SpriteAtlases/TrainNames/KrovenName/KrovenNameData. The slash before
    /// the name comes from the end of TEXT_COLLECTION_PATH.
    /// </summary>
    public static readonly IReadOnlyDictionary<eTrainIDs, string> TRAIN_IDS_TO_CHARACTER_TEXT_COLLECTION_PATH =
        s_trains.ToDictionary(
            static train => train.Train,
            static train => $"{TEXT_COLLECTION_PATH}{train.Name}Name/{train.Name}NameData"
        );

    /// <summary>Only the trains that pull something have an entry.</summary>
    public static readonly IReadOnlyDictionary<eTrainIDs, IReadOnlyList<string>> TRAIN_IDS_TO_WAGON_PREFAB_PATH =
        new Dictionary<eTrainIDs, IReadOnlyList<string>>
        {
            [eTrainIDs.ROSKA] = ["Prefabs/Wagons/Visuals/RoskaWagon"],
            [eTrainIDs.PELDOR] = ["Prefabs/Wagons/Visuals/PeldorWagon"],
            [eTrainIDs.BRANNOK] = ["Prefabs/Wagons/Visuals/BrannokWagon"],
            [eTrainIDs.RENZU] = ["Prefabs/Wagons/Visuals/RenzuWagon"],
        };

    /// <summary>Names of the icons.</summary>
    public static readonly IReadOnlyDictionary<eBoostTypes, string> BOOST_TYPE_ASSET_NAME = new Dictionary<
        eBoostTypes,
        string
    >
    {
        [eBoostTypes.FLASH_FIRE] = "FlashFireIcon",
        [eBoostTypes.THUNDER_DRIVE] = "ThunderDriveIcon",
        [eBoostTypes.WHEELIE_SURF] = "WheelieSurfIcon",
        [eBoostTypes.WHIRLY_WIND] = "WhirlyWindIcon",
        [eBoostTypes.SHOOTING_STAR] = "ShootingStarIcon",
    };

    /// <summary>
    /// A new boost type needs an entry here and one in the table of icons, since neither is derived
    /// from the enum.
    /// </summary>
    public static readonly IReadOnlyDictionary<eBoostTypes, string> BOOST_TYPE_SFX = new Dictionary<eBoostTypes, string>
    {
        [eBoostTypes.FLASH_FIRE] = "ZVL2_IG_FlashFire",
        [eBoostTypes.THUNDER_DRIVE] = "ZVL2_IG_ThunderDrive",
        [eBoostTypes.WHEELIE_SURF] = "ZVL2_IG_WheelieSurf",
        [eBoostTypes.WHIRLY_WIND] = "ZVL2_IG_WhirlyWind",
        [eBoostTypes.SHOOTING_STAR] = "ZVL2_IG_ShootingStar",
    };
}
