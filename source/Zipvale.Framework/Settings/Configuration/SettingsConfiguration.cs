/*
 * Combines the settings' own JSON document with separate configurations for credits, help and
 * legal texts. Load runs the base load, creates the credits and help parts if needed, subscribes
 * to each part and loads it, and then copies the preference keys to UserPreferences.
 * LoadFromJsonFile stores the addresses, flags and disabled sections that the properties, GetUrl
 * and IsSectionEnabled give out. The reset handler and the custom disabled ids are static, so all
 * instances share them.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>What the settings offer, where their links lead, and under which keys the preferences are saved.</summary>
public sealed class SettingsConfiguration : FilterableConfiguration
{
    /// <summary>
    /// Applies before a file is loaded, and again when "ESRB" is missing or cannot be parsed.
    /// </summary>
    private static readonly ExternalLogo s_defaultLogo = new(Show: true, CanTap: true, Url: "", UseAgeGate: false);

    internal string _ageGateFlowAction = AgeGateBuilder.DefaultFlowAction;
    internal string _homeButtonFlowAction = "CLOSE";
    internal string _facebookUrl = "";
    internal string _youtubeUrl = "";
    internal string _mobileDataPreferenceKey = "MobileDataEnabled";
    internal string _musicPreferenceKey = "MusicEnabled";
    internal string _soundEffectsPreferenceKey = "SoundEffectsEnabled";
    internal string _voiceoversPreferenceKey = "VoiceoversEnabled";
    internal List<SceneObject> _customButtons = [];
    internal CreditsConfiguration? _creditsConfiguration;
    internal HelpConfiguration? _helpConfiguration;
    /// <summary>
    /// Load does not create this part or the two below it. While one is null, its title and text
    /// are "".
    /// </summary>
    internal PrivacyPolicyConfiguration? _privacyPolicyConfiguration;
    internal UserAgreementConfiguration? _userAgreementConfiguration;
    internal HelpAndFaqConfiguration? _helpAndFaqConfiguration;

    private readonly PlatformSpecificUrl _moreAppsUrl = new();
    private readonly PlatformSpecificUrl _tavroUrl = new();
    private readonly LocalizedUrl _privacyPolicyUrl = new();
    private readonly LocalizedUrl _userAgreementUrl = new();
    private HashSet<string> _disabledSectionIds = [];

    /// <summary>
    /// The set is static and outlives a single configuration, so it is emptied with the world;
    /// otherwise, ids added by code would stay disabled afterwards. A static constructor runs once,
    /// which keeps this to one subscription.
    /// </summary>
    static SettingsConfiguration() => Application.WorldEmptied += CustomDisabledSectionIds.Clear;

    /// <summary>
    /// Resets the game's progress. It is set by the game; if it is null, the settings have no reset section.
    /// </summary>
    public static ResetHandler? ResetHandler { get; set; }

    /// <summary>Sections that code disables, in addition to those that the configuration file disables.</summary>
    public static HashSet<string> CustomDisabledSectionIds { get; } = [];

    public override string Key => "Settings";

    public ExternalLogo ESRBLogo { get; private set; } = s_defaultLogo;

    public bool ShouldUseAgeGate { get; private set; } = true;

    public bool ShowESRB { get; private set; } = true;

    public string AgeGateFlowAction => _ageGateFlowAction;

    public string HomeButtonFlowAction => _homeButtonFlowAction;

    /// <summary>
    /// Templates of further rows. They must be on the layer "GUI", and outlive the scene that has built them.
    /// </summary>
    public IReadOnlyList<SceneObject> CustomButtons => _customButtons;

    public string Credits => _creditsConfiguration.OrNull()?.Content ?? "";

    public OrderedDictionary<string, string> HowToPlay => _helpConfiguration.OrNull()?.HowToPlay ?? [];

    public string PrivacyPolicyTitle => _privacyPolicyConfiguration.OrNull()?.Title ?? "";

    public string UserAgreementTitle => _userAgreementConfiguration.OrNull()?.Title ?? "";

    public string HelpAndFaqTitle => _helpAndFaqConfiguration.OrNull()?.Title ?? "";

    public string PrivacyPolicy => _privacyPolicyConfiguration.OrNull()?.Text ?? "";

    public string UserAgreement => _userAgreementConfiguration.OrNull()?.Text ?? "";

    /// <summary>
    /// Each line of Text ends with a line break, so the appended address stands on a line of its
    /// own.
    /// </summary>
    public string HelpAndFaq => _helpAndFaqConfiguration != null ? _helpAndFaqConfiguration.Text + GetMoreFaqUrl() : "";

    /// <summary>
    /// Builds a new array on each read and leaves out null parts. Load must therefore create its
    /// parts before it reads this.
    /// </summary>
    private IEnumerable<DynamicConfiguration> Parts =>
        new DynamicConfiguration?[]
        {
            _creditsConfiguration,
            _helpConfiguration,
            _privacyPolicyConfiguration,
            _userAgreementConfiguration,
            _helpAndFaqConfiguration,
        }.Where(static part => part != null)!;

    public override void Load()
    {
        base.Load();
        // An existing part is kept, so that a repeated Load does not replace it.
        _creditsConfiguration = _creditsConfiguration.OrNull() ?? Create<CreditsConfiguration>();
        _helpConfiguration = _helpConfiguration.OrNull() ?? Create<HelpConfiguration>();
        foreach (var part in Parts)
        {
            // Removing the handler first keeps one subscription when Load runs again; removing one
            // that is absent does nothing. The part is loaded only afterwards, so an update raised
            // during its loading is heard, too.
            part.Updated -= InvokeUpdatedEvent;
            part.Updated += InvokeUpdatedEvent;
            part.Load();
        }

        UserPreferences.MobileDataEnabledKey = _mobileDataPreferenceKey;
        UserPreferences.MusicEnabledKey = _musicPreferenceKey;
        UserPreferences.SoundEffectsEnabledKey = _soundEffectsPreferenceKey;
        UserPreferences.VoiceoversEnabledKey = _voiceoversPreferenceKey;
    }

    public override void LoadFromJsonFile(JsonFile file)
    {
        // Without a file, all values from the previous load or the defaults stay in place.
        if (file == null)
        {
            return;
        }

        var values = file.Values;
        LoadAddresses(_privacyPolicyUrl, "PrivacyPolicyUrl");
        LoadAddresses(_userAgreementUrl, "UserAgreementUrl");
        LoadAddresses(_tavroUrl, "TavroUrl");
        LoadAddresses(_moreAppsUrl, "MoreAppsUrl");
        // A missing address keeps its earlier value, whereas the flags and the logo below return
        // to their defaults.
        _facebookUrl = values["FacebookUrl"] as string ?? _facebookUrl;
        _youtubeUrl = values["YoutubeUrl"] as string ?? _youtubeUrl;
        ShouldUseAgeGate = values.GetValue("ShouldUseAgeGate", true);
        ShowESRB = values.GetValue("ShowESRB", true);
        ESRBLogo = ExternalLogo.Parse(values["ESRB"] as string) ?? s_defaultLogo;
        // Replaces the whole set, so ids from an earlier file do not linger. Entries that are not
        // strings are dropped, and a missing list disables nothing.
        _disabledSectionIds = [.. (values["DisabledSections"] as ArrayList ?? []).OfType<string>()];

        void LoadAddresses(UrlMap map, string key)
        {
            // If the key is missing or holds something other than a table, the map keeps what it
            // has.
            if (values[key] is Hashtable table)
            {
                map.Load(table);
            }
        }
    }

    /// <summary>A section without an id is always enabled.</summary>
    public bool IsSectionEnabled(string? id) =>
        string.IsNullOrEmpty(id) || !_disabledSectionIds.Contains(id) && !CustomDisabledSectionIds.Contains(id);

    /// <summary>
    /// None has no case of its own and gives "", which OpenUrlButtonEffect treats as nothing to
    /// open.
    /// </summary>
    public string GetUrl(SettingsUrlType type) =>
        type switch
        {
            SettingsUrlType.Tavro => _tavroUrl.Url,
            SettingsUrlType.Facebook => _facebookUrl,
            SettingsUrlType.MoreApps => _moreAppsUrl.Url,
            SettingsUrlType.MoreFaq => GetMoreFaqUrl(),
            SettingsUrlType.PrivacyPolicy => _privacyPolicyUrl.Url,
            SettingsUrlType.UserAgreement => _userAgreementUrl.Url,
            SettingsUrlType.Youtube => _youtubeUrl,
            _ => "",
        };

    public string GetMoreFaqUrl() => _helpConfiguration.OrNull()?.HelpAndFaqUrl.Url ?? "";

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        // Undoes the subscriptions made in Load, so that parts no longer call a deactivated
        // configuration. Another Load restores them.
        foreach (var part in Parts)
        {
            part.Updated -= InvokeUpdatedEvent;
        }
    }
}
