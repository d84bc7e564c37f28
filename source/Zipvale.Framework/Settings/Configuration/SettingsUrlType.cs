namespace Zipvale.Framework;

/// <summary>The web addresses that the settings can open.</summary>
public enum SettingsUrlType
{
    None = 0,
    Tavro = 1,
    Facebook = 2,
    MoreApps = 3,
    MoreFaq = 4,
    PrivacyPolicy = 5,
    UserAgreement = 6,
    Youtube = 7,
}
