/*
 * Names the strings by which screens, dialogs, scenes and button places are identified. An action
 * string goes to the FlowManager, if needed with a dictionary of parameters under the keys below;
 * GenericFunctions does this for yes/no boxes and for the splash and close actions. Constants are
 * copied into the code that uses them at compile time, so after a change every assembly that uses
 * the value must be rebuilt.
 */
namespace Zipvale.Game;

public static partial class GameConstants
{
    /// <summary>
    /// The actions below are written out in full, yet several equal this prefix plus a view key:
    /// "GO_TO_" and "CARD_COLLECTION" give "GO_TO_CARD_COLLECTION".
    /// </summary>
    public const string GO_TO_PREFIX = "GO_TO_";

    // Actions that open screens
    public const string GO_TO_MAIN_MENU = "GO_TO_MAIN_MENU";
    /// <summary>
    /// Prefix plus view key does not give this action, because the view key is spelled
    /// "GAME_SCENE", with an underscore.
    /// </summary>
    public const string GO_TO_GAMESCENE = "GO_TO_GAMESCENE";
    public const string GO_TO_SETTINGS = "GO_TO_SETTINGS";
    public const string GO_TO_RETURNING_USERS_POPUP = "GO_TO_RETURNING_USERS_POPUP";
    public const string GO_TO_PLAYER_SELECTION = "GO_TO_PLAYER_SELECTION";
    public const string GO_TO_TWO_PLAYER_SELECTION = "GO_TO_TWO_PLAYER_SELECTION";
    public const string GO_TO_CARD_COLLECTION = "GO_TO_CARD_COLLECTION";
    public const string GO_TO_MISSION_SELECTION = "GO_TO_MISSION_SELECTION";
    public const string GO_TO_TRACK_SELECTION = "GO_TO_TRACK_SELECTION";
    public const string GO_TO_CARD_EVOLUTION = "GO_TO_CARD_EVOLUTION";
    public const string GO_TO_ADVERTISEMENT_WARNING = "GO_TO_ADVERTISEMENT_WARNING";
    public const string GO_TO_SPLASH = "GO_TO_SPLASH";
    public const string GO_TO_CONTENT_RELEASE_POPUP = "GO_TO_CONTENT_RELEASE_POPUP";
    public const string AGE_GATE_POPUP_KEY = "GO_TO_AGE_GATE";
    /// <summary>
    /// Despite its name, this is the prefix plus DIALOG_PROMPT_VIEW_KEY.
    /// </summary>
    public const string MESSAGE_BOX_POPUP_KEY = "GO_TO_DIALOG_PROMPT";
    public const string YES_NO_POPUP_KEY = "GO_TO_YES_NO_DIALOG_PROMPT";
    /// <summary>
    /// Carries no prefix. GenericFunctions.TriggerCloseFlowAction sends it, which is also what a
    /// message box's confirm button does when it is given no action.
    /// </summary>
    public const string FLOW_CLOSE_KEY = "CLOSE";
    public const string FLOW_CARD_EVOLUTION = "CARD_EVOLUTION";
    public const string LANDING_PAGE = "LANDING_PAGE";

    // Screens
    public const string MAIN_MENU_VIEW_KEY = "MAIN_MENU";
    public const string GAME_SCENE_VIEW_KEY = "GAME_SCENE";
    public const string CARD_COLLECTION_VIEW_KEY = "CARD_COLLECTION";
    public const string CARD_EVOLUTION_VIEW_KEY = "CARD_EVOLUTION";
    public const string MISSION_SELECTION_VIEW_KEY = "MISSION_SELECTION";
    public const string PLAYER_SELECTION_VIEW_KEY = "PLAYER_SELECTION";
    public const string TWO_PLAYER_SELECTION_VIEW_KEY = "TWO_PLAYER_SELECTION";
    public const string TRACK_SELECTION_VIEW_KEY = "TRACK_SELECTION";
    public const string ADVERTISEMENT_WARNING_VIEW_KEY = "ADVERTISEMENT_WARNING";
    public const string DIALOG_PROMPT_VIEW_KEY = "DIALOG_PROMPT";
    public const string INITIALIZER_VIEW_KEY = "GAME_RELATED_INITIALIZER";
    public const string CROSS_PROMO_DRAWER_VIEW_KEY = "LANDING_PAGE";

    // Parameters passed between screens
    public const string MESSAGE_BOX_TEXT_KEY = "MESSAGE";
    /// <summary>
    /// Same text as MESSAGE_BOX_TEXT_KEY, so one dictionary cannot hold both. ShowYesNoMessageBox
    /// inserts the message with Add, so a caller's dictionary that already has this key causes an
    /// ArgumentException.
    /// </summary>
    public const string YES_NO_MESSAGE_BOX_TEXT_KEY = "MESSAGE";
    public const string TITLE_MESSAGE_BOX_KEY = "TITLE";
    public const string YES_BUTTON_KEY = "YES_BUTTON";
    public const string NO_BUTTON_KEY = "NO_BUTTON";
    /// <summary>
    /// A key of the string tables, not the text on the button: ShowYesNoMessageBox looks it up and
    /// passes the result under YES_BUTTON_KEY.
    /// </summary>
    public const string YES_BUTTON_MSG = "CONFIRM_BUTTON_MSG";
    public const string NO_BUTTON_MSG = "CANCEL_BUTTON_MSG";
    public const string YES_BUTTON_ACTION = "CONFIRMED_ACTION";
    public const string NO_BUTTON_ACTION = "CANCELLED_ACTION";
    public const string CLOSED_BUTTON_ACTION = "CLOSED_ACTION";
    public const string FLOW_ON_CLOSE_EVENT = "ON_CLOSE_EVENT";
    public const string FLOW_VIDEO_RESOURCE = "VIDEO_RESOURCE";
    public const string FLOW_VO = "FLOW_VO";

    // Scenes
    public const string CARD_COLLECTION_NAME = "CardCollection";
    /// <summary>
    /// ZVLMenuCheckmarkHint compares the current view's name with the same text, written there as a
    /// literal, so a change here must be repeated there.
    /// </summary>
    public const string TRACK_SELECTION_NAME = "TrackSelection";
    public const string BENCHMARK_SCENE_NAME = "Benchmark";

    // Places of the hub button and of advertisements
    public const string MAIN_MENU_HUB_BUTTON_LOCATION = "MainMenu";
    public const string CARD_COLLECTION_HUB_BUTTON_LOCATION = "CardCollection";
    public const string CHARACTER_SELECT_HUB_BUTTON_LOCATION = "CharacterSelection";
    public const string PAUSE_MENU_HUB_BUTTON_LOCATION = "PauseMenu";
    /// <summary>
    /// Same text as CHARACTER_SELECT_HUB_BUTTON_LOCATION, so the string alone does not tell an
    /// advertisement from a hub button.
    /// </summary>
    public const string AD_LOCATION_CHARACTER_SELECTION = "CharacterSelection";
    public const string AD_LOCATION_END_RACE_MENU = "EndRaceMenu";
    public const string AD_LOCATION_RACE_PAYOFF = "RacePayoff";
}
