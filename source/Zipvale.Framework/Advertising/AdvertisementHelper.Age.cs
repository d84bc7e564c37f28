using Zipvale.Engine;

namespace Zipvale.Framework;

/// <content>Age and country checks for the ad views.</content>
public static partial class AdvertisementHelper
{
    private static string s_lastCountryInitialized = "";

    /// <summary>Without a saved birth year the player counts as a child.</summary>
    public static bool IsUnderage()
    {
        var year = Time.LocalNow.Year;
        return year - SaveManager.Instance.Load(BirthYearSaveKey, year) < AdulthoodAge();
    }

    public static int AdulthoodAge() => Configuration.AdulthoodAge;

    public static void UpdateUnderageStatus() => SaveManager.Instance.Save(UnderageSaveKey, IsUnderage());

    /// <summary>Whether the warning is due. Each call is counted while the warning is enabled.</summary>
    public static bool ShouldShowAdvertisementWarning()
    {
        if (!Configuration.AdvertisementWarningEnabled)
        {
            return false;
        }

        const string CountKey = AdvertisementHelperConfiguration.Keys.ADVERTISEMENT_WARNING_FREQUENCY;
        var (count, frequency) = (
            SaveManager.Instance.Load(CountKey, 0) + 1,
            Configuration.AdvertisementWarningFrequency
        );
        SaveManager.Instance.Save(CountKey, count);
        return Configuration.AdvertisementWarningShowOnce ? count == 1 : frequency > 0 && count % frequency == 0;
    }

    public static AdvertisementAdConfig.eWarningViewAction GetWarningViewAction() => Configuration.WarningViewAction;

    public static bool ShouldShowMessageBox() =>
        GetWarningViewAction() == AdvertisementAdConfig.eWarningViewAction.MESSAGE_BOX;

    public static bool ShouldShowAgeGateAfterMessageBox() =>
        GetWarningViewAction() == AdvertisementAdConfig.eWarningViewAction.MESSAGE_BOX_AGE_GATE;

    public static bool ShouldShowMessageBoxAfterAgeGate() =>
        GetWarningViewAction() == AdvertisementAdConfig.eWarningViewAction.AGE_GATE_MESSAGE_BOX;

    public static AgeGateChallengeType GetChallengeType() => Configuration.ChallengeType;

    public static string GetFlowAction() =>
        GetChallengeType() == AgeGateChallengeType.CustomMixedAudienceGate
            ? "GO_TO_MIXED_AUDIENCE_AGE_GATE"
            : "GO_TO_AGE_GATE";

    public static bool FullScreenCloseButtonEnabled() =>
        AgeGateInitializer.Configuration.OrNull()?.FullScreenCloseButtonEnabled ?? false;

    public static bool ShouldExitOnAgeGateFailure() => Configuration.ExitOnAdvertisementAgeGateFail;

    public static bool ShouldRemoveAdvertisementOnAgeGateFail() => Configuration.RemoveAdvertisementOnAgeGateFail;

    public static int IntroAdvertisementTimeOutTime() => Configuration.IntroAdvertisementTimeOutTime;

    /// <summary>If any countries are listed as enabled, the list of disabled ones is ignored.</summary>
    public static bool IsAdvertisementMixedAudienceGateEnabledByCountry()
    {
        var country = DataServerClient.ClientCountryCode;
        var enabled = CountriesFilteredByAction(FilterActionKeys.ENABLED_COUNTRIES_ACTION);
        return enabled.Count > 0
            ? enabled.Contains(country)
            : !CountriesFilteredByAction(FilterActionKeys.DISABLED_COUNTRIES_ACTION).Contains(country);
    }

    public static List<string> CountriesFilteredByAction(string action) =>
        Configuration.FilterActions.GetTable(action)?.GetTexts(FilterActionValues.COUNTRIES) ?? [];

    /// <summary>Resets the saved age if the country has changed, so that the player is asked for it again.</summary>
    public static void CheckCountryChange(string newCountry)
    {
        if (IsUnknownCountryCode(newCountry) || SaveManager.IsInstanceNull)
        {
            return;
        }

        var store = SaveManager.Instance;
        if (!IsUnknownCountryCode(s_lastCountryInitialized) && s_lastCountryInitialized != newCountry)
        {
            ResetAttemptCount();
            store.Remove(BirthYearSaveKey);
            store.Remove(UnderageSaveKey);
            store.Remove(AdvertisementHelperConfiguration.Keys.ADVERTISEMENT_WARNING_FREQUENCY);
        }

        s_lastCountryInitialized = newCountry;
        store.Save(LastCountryInitialized, newCountry);
    }

    public static bool IsUnknownCountryCode(string? countryCode) =>
        string.IsNullOrEmpty(countryCode) || DataServerClientLocale.IsUnknownCountryCode(countryCode);

    public static class FilterActionKeys
    {
        public const string ENABLED_COUNTRIES_ACTION = "EnabledMixedAudienceAgeGate";
        public const string DISABLED_COUNTRIES_ACTION = "DisabledMixedAudienceAgeGate";
    }

    public static class FilterActionValues
    {
        public const string COUNTRIES = "Countries";
    }
}
