using System.Globalization;

namespace Zipvale.Framework;

/// <summary>
/// The player's A/B test groups, as known to the configuration server and the device. The server assigns them; the
/// player stays in a group across runs.
/// </summary>
public sealed class ABTestConfiguration : FilterableConfiguration
{
    public const string Filename = "ABTest";
    public const string IsUserNewSaveKey = "ABTestIsUserNew";
    public const string IsUserEligibleSaveKey = "ABTestIsUserEligible";
    public const string NotApplicableForReinstall = "N/A";

    private readonly List<ABTestUserGroup> _userGroups = [];

    /// <summary>The user properties of the configurations that a test has changed in this run.</summary>
    private readonly HashSet<string> _affectedConfigurations = [];

    /// <summary>The group that was loaded at the start.</summary>
    private string _existingGroupName = "";

    /// <summary>Whether the server still assigns the player to the existing group.</summary>
    private bool _isInExistingGroup;

    /// <summary>Whether authentication has answered, which is after all other values are known.</summary>
    private bool _isInternalKnown;

    public override string Key => Filename;

    /// <summary>Only the server's current answer counts.</summary>
    public override bool IsCacheEnabled => false;

    public string StoreLocation
    {
        get;
        set => Report(TelemetryUserPropertyKeys.StoreLocation, field = value);
    } = Defaults.StoreLocation;

    public string Language
    {
        get;
        set => Report(TelemetryUserPropertyKeys.Language, field = value);
    } = Defaults.Language;

    public bool IsUserNew
    {
        get;
        set
        {
            SaveManager.Instance.Save(IsUserNewSaveKey, field = value);
            Report(TelemetryUserPropertyKeys.IsUserNew, value.ToString());
        }
    } = Defaults.IsUserNew;

    /// <summary>Whether the player may join a test.</summary>
    public bool IsUserEligible
    {
        get;
        set
        {
            SaveManager.Instance.Save(IsUserEligibleSaveKey, field = value);
            Report(TelemetryUserPropertyKeys.IsUserEligible, value.ToString());
        }
    } = Defaults.IsUserEligible;

    public bool IsInternal
    {
        get;
        set => Report(TelemetryUserPropertyKeys.IsInternal, (field = value).ToString());
    } = Defaults.IsInternal;

    public bool IsUserReinstall
    {
        get;
        set => Report(TelemetryUserPropertyKeys.IsUserReinstall, (field = value).ToString());
    } = Defaults.IsUserReinstall;

    /// <summary>At most one group, because the server assigns no more.</summary>
    public IReadOnlyList<ABTestUserGroup> UserGroups => _userGroups;

    public bool InitialDataServerRequestReceived => DidReceiveDataFromServer;

    /// <summary>Whether the launch has been reported; later changes are reported at once.</summary>
    public bool LaunchTelemetryWasTriggered { get; set; }

    /// <summary>Whether a change must be reported together with the launch.</summary>
    public bool DetailsUpdatedEventRequired { get; set; }

    public bool IsAbInformationAvailable() => _isInternalKnown;

    /// <summary>Whether a test has changed a configuration in this run.</summary>
    internal bool Affects(string key) => _affectedConfigurations.Contains(LocationProperty(key));

    /// <summary>Collects the values that the device has and requests the rest from the server.</summary>
    public void Start()
    {
        SetLocalValues();
        Load();
    }

    /// <summary>The player's data, under the server's names.</summary>
    public Hashtable GetFacts() =>
        new()
        {
            { Keys.StoreLocation, StoreLocation },
            { Keys.Language, Language },
            { Keys.IsUserNew, IsUserNew },
            { Keys.IsUserEligible, IsUserEligible },
            { Keys.IsInternal, IsInternal },
            { Keys.IsUserReinstall, IsUserReinstall },
        };

    public void ClearSavedData()
    {
        _userGroups.ForEach(static group => group.ClearSavedData());
        _userGroups.Clear();
        SaveManager.Instance.Remove(IsUserNewSaveKey);
        SaveManager.Instance.Remove(IsUserEligibleSaveKey);
    }

    /// <summary>True when the table has a value under the key that differs from the default.</summary>
    public static bool GetValue<T>(Hashtable table, string key, out T value, T defaultValue)
    {
        value = defaultValue;
        if (!table.TryGetValue(key, out var found) || found is null)
        {
            return false;
        }

        try
        {
            var type = Nullable.GetUnderlyingType(typeof(T)) ?? typeof(T);
            value = found is T match ? match : (T)Convert.ChangeType(found, type, CultureInfo.InvariantCulture)!;
        }
        catch (Exception exception) when (exception is InvalidCastException or FormatException or OverflowException)
        {
            return false;
        }

        return !EqualityComparer<T>.Default.Equals(value, defaultValue);
    }

    public override void LoadFromJsonFile(JsonFile file)
    {
        if (file == null)
        {
            throw new ArgumentNullException("configuration");
        }

        var values = file.Values;
        if (values.Count == 0)
        {
            return;
        }

        Report(TelemetryUserPropertyKeys.DeviceLocation, DataServerClient.ClientCountryCode);
        var before = GetFacts();
        if (GetValue(values, Keys.StoreLocation, out var location, Defaults.StoreLocation))
        {
            StoreLocation = location;
        }

        if (values.ContainsKey(Keys.Language))
        {
            Language = values.GetValue(Keys.Language, Defaults.Language) ?? Defaults.Language;
        }

        if (values.ContainsKey(Keys.IsUserNew))
        {
            IsUserNew = values.GetValue(Keys.IsUserNew, Defaults.IsUserNew);
        }

        // The server can only make a player ineligible and only make a device internal, never the reverse.
        if (GetValue(values, Keys.IsUserEligible, out _, true))
        {
            IsUserEligible = false;
        }

        if (GetValue(values, Keys.IsInternal, out _, false))
        {
            IsInternal = true;
        }

        var hasJoined = values[Keys.UserGroups] is ArrayList groups && TakeGroups(groups);
        var isChanged = hasJoined || !before.SequenceEqual(GetFacts());
        if (isChanged && !_isInExistingGroup && _userGroups.Count > 0)
        {
            ReportDetailsUpdated();
        }

        if (!IsUserNew && _userGroups.Count == 0)
        {
            Array.ForEach(
                TelemetryUserPropertyKeys.ResetOnReinstall,
                static property => Report(property, NotApplicableForReinstall)
            );
        }
    }

    /// <summary>
    /// If the first request fails, the player can no longer join a test: playing without the test's settings at first
    /// would distort the results.
    /// </summary>
    protected override void OnServerResponseError(DataServerRequest request)
    {
        base.OnServerResponseError(request);
        // A duplicate only means that the answer to the first request is still awaited.
        if (!InitialDataServerRequestReceived && request.ErrorType != DataServerRequestError.Duplicate)
        {
            IsUserEligible = false;
        }
    }

    private static void Report(string property, string value) => TavroTelemetry.SetUserProperty(property, value);

    private void SetLocalValues()
    {
        var localization = CoreServices.Get<ILocalizationService>();
        StoreLocation = localization?.SystemLocale?.Region.GetTag() ?? Defaults.StoreLocation;
        if (localization?.Locale is { } locale)
        {
            Language = locale.Language.GetTag() ?? Defaults.Language;
        }

        var isNew = true;
        if (TavroNetworkService.UserTelemetry is { } player)
        {
            IsUserReinstall = player.TotalNbInstall > 1;
            isNew = player.TotalNbInstall < 2;
        }

        var store = SaveManager.Instance;
        store.AddEncryptedKey(IsUserNewSaveKey);
        IsUserNew = store.Load(IsUserNewSaveKey, isNew);
        store.AddEncryptedKey(IsUserEligibleSaveKey);
        IsUserEligible = store.Load(IsUserEligibleSaveKey, true);
        if (CoreServices.TryGet<IAuthenticationService>(out var authentication))
        {
            IsInternal |= authentication.IsAuthenticated;
            authentication.Updated -= OnAuthenticationUpdated;
            authentication.Updated += OnAuthenticationUpdated;
        }

        if (ABTestUserGroup.HasExistingData())
        {
            var group = new ABTestUserGroup();
            group.Load();
            _userGroups.Clear();
            _userGroups.Add(group);
            _existingGroupName = group.Name;
            Report(group);
        }
    }

    private void OnAuthenticationUpdated(IAuthenticationService service)
    {
        ArgumentNullException.ThrowIfNull(service);
        IsInternal |= service.IsAuthenticated;
        _isInternalKnown = true;
    }

    /// <summary>Stores the groups; returns whether the player was in no group before and is in one now.</summary>
    private bool TakeGroups(ArrayList groups)
    {
        var hadGroup = _userGroups.Count > 0;
        _userGroups.Clear();
        foreach (var table in groups.OfType<Hashtable>())
        {
            var group = new ABTestUserGroup(table);
            if (!group.IsComplete)
            {
                continue;
            }

            group.Save();
            _userGroups.Add(group);
            Report(group);
            foreach (var name in group.ConfigsAffected)
            {
                var property = LocationProperty(name);
                if (_affectedConfigurations.Add(property))
                {
                    Report(property, LocationMap[Location.AbTest]);
                }
            }
        }

        if (_userGroups.Count == 0 && ABTestUserGroup.HasExistingData())
        {
            // The test is over, so the next start must not report it again.
            new ABTestUserGroup().ClearSavedData();
        }

        _isInExistingGroup |= _userGroups.Exists(group => group.Name == _existingGroupName);
        if (hadGroup || _userGroups.Count == 0)
        {
            return false;
        }

        if (!IsUserEligible)
        {
            TavroTelemetry.LogEvent("ABTest_JoinedWhileNotEligible", ignoreWhitelist: true);
        }

        return true;
    }

    private static void Report(ABTestUserGroup group)
    {
        Report(TelemetryUserPropertyKeys.Name, group.Name);
        Report(TelemetryUserPropertyKeys.Variant, group.Variant);
        Report(TelemetryUserPropertyKeys.AffectedConfigs, group.JoinedConfigs);
    }

    private void ReportDetailsUpdated()
    {
        if (LaunchTelemetryWasTriggered)
        {
            TavroTelemetry.LogEvent("ABTest_DetailsUpdated", ignoreWhitelist: true);
        }
        else
        {
            DetailsUpdatedEventRequired = true;
        }
    }

    /// <summary>Names in the server's answers and in requests to it.</summary>
    public static class Keys
    {
        public const string StoreLocation = "StoreLocation";
        public const string Language = "Language";
        public const string IsUserNew = "IsUserNew";
        public const string IsUserEligible = "IsUserEligible";
        public const string IsUserReinstall = "IsUserReinstall";
        public const string IsInternal = "IsInternal";
        public const string UserGroups = "UserGroups";
    }

    /// <summary>Defaults until a value is known.</summary>
    public static class Defaults
    {
        public const string StoreLocation = CountryCodes.Unknown;
        public const string Language = CountryCodes.Unknown;
        public const bool IsUserNew = true;
        public const bool IsUserEligible = true;
        public const bool IsUserReinstall = false;
        public const bool IsInternal = false;
    }

    /// <summary>The names of the user properties about tests.</summary>
    public static class TelemetryUserPropertyKeys
    {
        public const string AbTestPrefix = "ABTEST_";
        public const string StoreLocation = AbTestPrefix + "STORE_LOCATION";
        public const string Language = AbTestPrefix + "LANGUAGE";
        public const string IsUserNew = AbTestPrefix + "IS_USER_NEW";
        public const string IsUserEligible = AbTestPrefix + "IS_USER_ELIGIBLE";
        public const string IsInternal = AbTestPrefix + "IS_INTERNAL";
        public const string IsUserReinstall = AbTestPrefix + "IS_USER_REINSTALL";
        public const string Name = AbTestPrefix + "NAME";
        public const string Variant = AbTestPrefix + "VARIANT";
        public const string AffectedConfigs = AbTestPrefix + "AFFECTED_CONFIGS";
        public const string DeviceLocation = AbTestPrefix + "DEVICE_LOCATION";

        /// <summary>The user properties to reset for a player who reinstalled and is in no test.</summary>
        public static readonly string[] ResetOnReinstall =
        [
            DeviceLocation,
            IsInternal,
            IsUserEligible,
            IsUserNew,
            IsUserReinstall,
            Language,
            Name,
            StoreLocation,
            Variant,
            AffectedConfigs,
        ];
    }
}
