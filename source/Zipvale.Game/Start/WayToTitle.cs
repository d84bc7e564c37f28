using Zipvale.Framework;
using static Zipvale.Game.GameConstants;

namespace Zipvale.Game;

/// <summary>
/// Adds the screens that only a server enables to the start-up flow. The flow graph itself leads straight to the title,
/// so that disabled screens do not flash by.
/// </summary>
public static class WayToTitle
{
    private const string LegalViewKey = "LEGAL";

    public static bool HasLandingPage =>
        CrossPromoDrawer.CurrentConfiguration != null && !CrossPromoView.ShouldSkipLandingPage();

    /// <summary>
    /// Whether the flow includes the advertisement warning. It does so even if no warning is due, because the title
    /// requests its first advertisement only after that screen or the landing page.
    /// </summary>
    private static bool HasAds =>
        AdvertisementHelper.AreAdvertisementsEnabled || AdvertisementHelper.Configuration.AdvertisementWarningEnabled;

    /// <summary>The key of the view that an action displays.</summary>
    public static string Redirect(ActionNode action) =>
        action.View switch
        {
            MAIN_MENU_VIEW_KEY when IsShown(LegalViewKey) && HasLandingPage => LANDING_PAGE,
            MAIN_MENU_VIEW_KEY when (IsShown(LegalViewKey) || IsShown(LANDING_PAGE)) && HasAds =>
                ADVERTISEMENT_WARNING_VIEW_KEY,
            _ => action.View,
        };

    /// <summary>Also true when the view is below a dialog that is about to close.</summary>
    private static bool IsShown(string viewKey) => FlowManager.Instance.IsViewOnTheStack(viewKey);
}
