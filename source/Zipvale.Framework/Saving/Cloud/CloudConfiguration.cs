using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Whether cloud saving is enabled, where the accounts are, and how changes are batched. Cloud saving is disabled until
/// a server enables it.
/// </summary>
public sealed class CloudConfiguration : FilterableConfiguration
{
    public const string ConfigFilename = "CloudSaving";

    private const string DefaultAccountTable = "TavroAccountIDs";
    private const int DefaultBatchLimit = 5;
    private const float DefaultBatchTime = 30;

    // No host is built in: a configuration that enables cloud saving must also name the host.
    private const string DefaultStagingUrl = "https://accounts.invalid/staging/framework";
    private const string DefaultUrl = "https://accounts.invalid/live/login";

    private string _stagingUrl = DefaultStagingUrl;
    private string _url = DefaultUrl;

    public override string Key => ConfigFilename;

    public override bool IsCacheEnabled => false;

    public string AccountTable { get; private set; } = DefaultAccountTable;

    /// <summary>The number of waiting changes at which they are sent at once.</summary>
    public int BatchLimit { get; private set; } = DefaultBatchLimit;

    /// <summary>Seconds after which the waiting changes are sent even below <see cref="BatchLimit"/>.</summary>
    public float BatchTime { get; private set; } = DefaultBatchTime;

    public bool DebugLogging { get; private set; }

    /// <summary>Whether the server may open an account for a device that has none.</summary>
    public bool DistributeNewIDs { get; private set; }

    public bool Enabled { get; private set; }

    public string TargetUrl => CloudSavingBuildInfo.IsDevelopmentBuild ? _stagingUrl : _url;

    public override void LoadFromJsonFile(JsonFile file)
    {
        if (!ContainsContent(file))
        {
            return;
        }

        var values = file.Values;
        AccountTable = values.GetValue("AccountTable", DefaultAccountTable);
        BatchLimit = values.GetValue("BatchLimit", DefaultBatchLimit);
        BatchTime = values.GetValue("BatchTime", DefaultBatchTime);
        DebugLogging = values.GetValue("DebugLogging", false);
        DistributeNewIDs = values.GetValue("DistributeNewIDs", false);
        Enabled = values.GetValue("Enabled", false);
        _stagingUrl = values.GetValue("StagingUrl", DefaultStagingUrl);
        _url = values.GetValue("Url", DefaultUrl);
    }
}
