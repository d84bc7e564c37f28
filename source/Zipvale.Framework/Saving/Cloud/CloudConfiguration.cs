using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Whether there is cloud saving, where the accounts are, and how changes are batched. Off until a server says so.</summary>
public sealed class CloudConfiguration : FilterableConfiguration
{
    public const string ConfigFilename = "CloudSaving";

    private const string DefaultAccountTable = "TavroAccountIDs";
    private const int DefaultBatchLimit = 5;
    private const float DefaultBatchTime = 30;

    // No host is built in: a document that enables cloud saving names its own.
    private const string DefaultStagingUrl = "https://accounts.invalid/staging/framework";
    private const string DefaultUrl = "https://accounts.invalid/live/login";

    private string _stagingUrl = DefaultStagingUrl;
    private string _url = DefaultUrl;

    public override string Key => ConfigFilename;

    public override bool IsCacheEnabled => false;

    public string AccountTable { get; private set; } = DefaultAccountTable;

    /// <summary>The number of waiting changes at which they are sent at once.</summary>
    public int BatchLimit { get; private set; } = DefaultBatchLimit;

    /// <summary>Seconds after which fewer are sent too.</summary>
    public float BatchTime { get; private set; } = DefaultBatchTime;

    public bool DebugLogging { get; private set; }

    /// <summary>The server may open an account for a device that has none.</summary>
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
