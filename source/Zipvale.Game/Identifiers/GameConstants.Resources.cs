/*
 * Gathers resource paths, language codes, shader names, colours, layers and sprite suffixes. The
 * paths and names have to match assets, shaders and layers letter for letter, which the compiler
 * cannot check. The language table and the disabled colour are built during static initialisation,
 * whereas the layer properties look up their number by name whenever they are read.
 */
using Zipvale.Engine;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

public static partial class GameConstants
{
    /// <summary>
    /// The final slash lets a name follow directly: with BASIC_TRAIN_PREFAB this gives
    /// "Prefabs/Trains/BasicTrain".
    /// </summary>
    public const string TRAIN_PREFABS_PATH = "Prefabs/Trains/";
    public const string BASIC_TRAIN_PREFAB = "BasicTrain";
    public const string WAGONS_PREFABS_PATH = "Prefabs/Wagons/";
    public const string BASIC_WAGON_PREFAB = "BasicWagon";
    /// <summary>
    /// A complete path to one prefab, unlike the folder paths that end in a slash.
    /// </summary>
    public const string CHARACTER_CARD_PREFAB_PATH = "Prefabs/CharacterCard/CharacterCard";
    public const string EMPTY_COG_PREFAB_PATH = "Prefabs/CharacterCard/EmptyCog";
    public const string RACE_TRACKER_ICON_PREFIX = "RaceTrackerIcon_";
    public const string CHARACTER_COLOR_RAMP_COMMON_PATH = "Textures/ColorRamps_CharacterSpecific/";
    public const string SPRITE_ATLAS_COMMON_PATH = "SpriteAtlases/";
    public const string SPECIAL_TEXT_IMAGE_COMMON_NAME = "WinEvolveUpgradeAtlas_";

    /// <summary>
    /// Differs from the legacy code in its hyphen as well as its case, so a comparison that ignores
    /// case still does not match the two.
    /// </summary>
    public const string CHINESE_LANGUAGE_CODE = "zh-Hant";
    public const string LEGACY_CHINESE_LANGUAGE_CODE = "ZH_HANT";

    /// <summary>
    /// Traditional Chinese maps to the legacy form "ZH_HANT", not to "zh-Hant". The indexer throws
    /// KeyNotFoundException for a language without an entry, so a new language needs a line here
    /// before it is looked up that way.
    /// </summary>
    public static readonly IReadOnlyDictionary<eSupportedLanguages, string> LANGUAGE_TO_LANGUAGE_CODE = new Dictionary<
        eSupportedLanguages,
        string
    >
    {
        [eSupportedLanguages.ENGLISH] = "EN",
        [eSupportedLanguages.FRENCH] = "FR",
        [eSupportedLanguages.GERMAN] = "DE",
        [eSupportedLanguages.SPANISH] = "ES",
        [eSupportedLanguages.PORTUGUESE] = "PT",
        [eSupportedLanguages.DUTCH] = "NL",
        [eSupportedLanguages.ITALIAN] = "IT",
        [eSupportedLanguages.RUSSIAN] = "RU",
        [eSupportedLanguages.JAPANESE] = "JA",
        [eSupportedLanguages.CHINESE] = "ZH",
        [eSupportedLanguages.CHINESE_TRADITIONAL] = "ZH_HANT",
    };

    /// <summary>Names of shaders and of their properties.</summary>
    public static class ShaderRelated
    {
        public const string MAIN_TEXTURE = "_MainTexture";
        public const string CARD_COLOR_OVERRIDE_PROPERTY = "_ColorOverride";
        public const string CARD_COLOR_OVERRIDE_RATIO_PROPERTY = "_ColorOverrideAlpha";
        public const string CARD_TRANSPARENT_ALPHA_PROPERTY = "_Alpha";
        /// <summary>
        /// Not interchangeable with the card's ramp property below: this one is "_RampTex", that
        /// one "_RampTexture".
        /// </summary>
        public const string COLOR_RAMP_TEXTURE_PROPERTY = "_RampTex";
        public const string CHARACTER_CARD_COLOR_RAMP_TEXTURE_PROPERTY = "_RampTexture";
        public const string TINT_COLOR_PROPERTY = "_TintColor";
        public const string CLIP_ALPHA_POSITION_TOP_VERTICAL = "_PositionTopVertical";
        /// <summary>
        /// Lies as far above 0 as the bottom value lies below it, so the two span 800; moving only
        /// one shifts the centre.
        /// </summary>
        public const float CLIP_ALPHA_POSITION_TOP_VERTICAL_VALUE = 400;
        public const string CLIP_ALPHA_POSITION_BOTTOM_VERTICAL = "_PositionBottomVertical";
        public const float CLIP_ALPHA_POSITION_BOTTOM_VERTICAL_VALUE = -400;
        public const string CLIP_ALPHA_POSITION_TOP_HORIZONTAL = "_PositionTopHorizontal";
        public const string CLIP_ALPHA_POSITION_BOTTOM_HORIZONTAL = "_PositionBottomHorizontal";
        public const string CLIP_ALPHA_WORLD_TEXT_PATH = "Zipvale/Clip Alpha World Text";
        public const string COLOR = "_Color";
        public const string ZVL_SPRITE_SHADER_PATH = "Zipvale/SpriteBlendColor";
        /// <summary>
        /// Spelled with a capital S in "Scale", unlike "_GrayscaleTexture" below, so neither name
        /// can be derived from the other.
        /// </summary>
        public const string CARD_GRAY_SCALE_RATIO_PROPERTY = "_GrayScaleRatio";
        public const string RAINBOW_SATURATION_RATIO_PROPERTY = "_RainbowSaturationRatio";
        public const string RAINBOW_UV_SPEED_PROPERTY = "_UvSpeed";
        public const string CARD_GRAYSCALE_TEXTURE_PROPERTY = "_GrayscaleTexture";
        public const string CARD_HIGHLIGHT_TEXTURE_SCALE_PROPERTY = "_HighlightTextureScale";
    }

    public static class ColorRelated
    {
        public const float SCROLLER_ITEM_DISABLED_COLOR_RATIO = 0.65f;

        /// <summary>
        /// Not a const, because C# allows no constants of a type such as Color; being readonly, the
        /// field cannot be reassigned.
        /// </summary>
        public static readonly Color SCROLLER_ITEM_DISABLED_COLOR = new(0, 0.5f, 0.78f, 1);
    }

    public static class LayerRelated
    {
        public const string REFLECTION_REBOUND_LAYER_NAME = "ReflectionRebound";
        public const string UI_LAYER_NAME = "UI";
        public const string PAYOFF_TRAIN_LAYER_NAME = "PayoffTrain";

        /// <summary>
        /// The lookup is repeated at each read and nothing is cached, so code that needs the number
        /// in a loop can keep it in a local variable.
        /// </summary>
        public static int REFLECTION_REBOUND_LAYER => Layers.Find(REFLECTION_REBOUND_LAYER_NAME);
        public static int UI_LAYER => Layers.Find(UI_LAYER_NAME);
        public static int PAYOFF_TRAIN_LAYER => Layers.Find(PAYOFF_TRAIN_LAYER_NAME);
    }

    public static class TavroSpriteRelated
    {
        /// <summary>
        /// Goes after a base name, so that "Play", for example, gives "Play_Up" for the released
        /// button and "Play_Press" for the pressed one.
        /// </summary>
        public const string BUTTON_UP_SPRITE_SUFFIX = "_Up";
        public const string BUTTON_PRESS_SPRITE_SUFFIX = "_Press";
        public const string SPECIAL_TEXT_SPRITE_NAME_SUFFIX = "Data";
    }
}
