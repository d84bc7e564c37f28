/*
 * Names the sections for SettingsConfiguration.IsSectionEnabled, which looks an id up in the sets
 * of disabled ids.
 */
namespace Zipvale.Framework;

/// <summary>The ids by which the configuration can disable sections of the settings.</summary>
public static class SectionIds
{
    public const string Audio = "AUDIO";
    /// <summary>
    /// The lookup compares whole strings and respects case: disabling "AUDIO" does not make
    /// IsSectionEnabled return false for "AUDIO_MUSIC", although the ids share a prefix. Both must
    /// be listed to disable both.
    /// </summary>
    public const string Music = "AUDIO_MUSIC";
    public const string Voiceovers = "AUDIO_VOICEOVERS";
    public const string Credits = "CREDITS";
    public const string HelpAndFaq = "HELP_AND_FAQ";
    public const string HowToPlay = "HOW_TO_PLAY";
    public const string Language = "LANGUAGE";
    public const string MoreTavro = "MORE_TAVRO";
    public const string PrivacyPolicy = "PRIVACY_POLICY";
    public const string RateThisApp = "RATE_THIS_APP";
    public const string Reset = "RESET";
    public const string Social = "SOCIAL";
    public const string SocialNetworking = "SOCIAL_NETWORKING";
    public const string Facebook = "SOCIAL_FACEBOOK";
    public const string Website = "SOCIAL_WEBSITE";
    public const string Youtube = "SOCIAL_YOUTUBE";
    public const string UserAgreement = "USER_AGREEMENT";
    public const string Version = "VERSION";
}
