namespace Zipvale.Game;

/// <summary>
/// The game's enumerations: trains, tracks, modes and the like. Values are saved, and member names are part of save
/// keys and of analytics, so neither ever changes.
/// </summary>
public static class GameEnums
{
    /// <summary>The trains. Their numbers have gaps.</summary>
    public enum eTrainIDs
    {
        NONE = 0,
        VOREN = 1,
        PELDOR = 2,
        DUMLO = 3,
        ROSKA = 4,
        TULKA = 5,
        BRANNOK = 6,
        QUILLO = 7,
        WINSA = 8,
        TREVA = 9,
        DOMARINO = 10,
        RENZU = 11,
        PLOX = 12,
        SORAKU = 13,
        ZIBB = 15,
        KROVEN = 16,
        ORLETTE = 17,
        OLKA = 18,
        HALDO = 25,
    }

    public enum eTrackTypes
    {
        NONE = 0,
        FUNNEL_TUNNEL = 1,
        DARING_DOCKS = 2,
        CHILLY_CASTLE = 3,
        ROARING_FALLS = 4,
    }

    public enum eGameModes
    {
        NONE = 0,
        SINGLE_PLAYER = 1,
        TWO_PLAYERS = 2,
        CARD_COLLECTION = 3,
    }

    public enum eBoostTypes
    {
        NONE = 0,
        FLASH_FIRE = 1,
        THUNDER_DRIVE = 2,
        WHEELIE_SURF = 3,
        WHIRLY_WIND = 4,
        SHOOTING_STAR = 5,
    }

    public enum eAutoPilotTypes
    {
        NONE = 0,
        JUMP = 1,
        DROP = 2,
        TRACK_DROP = 3,
    }

    public enum eDeviceType
    {
        NONE = 0,
        IPAD = 1,
        IPHONE = 2,
    }

    /// <summary>Shapes of screens, named after the devices that first had them.</summary>
    public enum eScreenRatio
    {
        iPhone_16_9 = 0,
        ratio_16_10 = 1,
        iPhone_3_2 = 2,
        iPad_4_3 = 3,
        iPhone_X = 4,
    }

    public enum eTrackPreviewBorderColors
    {
        NONE = 0,
        RED = 1,
        YELLOW = 2,
        ORANGE = 3,
        BLUE = 4,
        GREEN = 5,
    }

    /// <summary>Steps of a child's first race, reported to analytics once each.</summary>
    public enum eTelemetryFtuxSteps
    {
        CHARACTER_SELECTED = 0,
        MISSION_MAP_ACCESSED = 1,
        RIVAL_SELECTED = 2,
        RACE_INTRO = 3,
        RACE_STARTED = 4,
        RACE_COMPLETED = 5,
        PAYOFF_STARTED = 6,
        PAYOFF_COMPLETED = 7,
        RETURN_TO_MISSION_MAP = 8,
    }

    public enum eSupportedLanguages
    {
        ENGLISH = 0,
        FRENCH = 1,
        GERMAN = 2,
        SPANISH = 3,
        PORTUGUESE = 4,
        DUTCH = 5,
        ITALIAN = 6,
        RUSSIAN = 7,
        JAPANESE = 8,
        CHINESE = 9,
        CHINESE_TRADITIONAL = 10,
    }
}
