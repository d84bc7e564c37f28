namespace Zipvale.Framework;

/// <summary>
/// Starts cloud saving. It runs after the configurations, and before the modules that need to know when the account
/// has been read.
/// </summary>
public sealed class CloudInitializer : ModuleInitializer<CloudSettings>
{
    protected override void InitializeModule()
    {
        var cloud = new CloudSaving();
        cloud.Initialize(
            () =>
            {
                CoreServices.Set<ICloudSaving>(cloud);
                OnSuccess();
            },
            OnFailure
        );
    }

    /// <summary>
    /// Always false, so no other module can depend on this one: all of them must work without the cloud.
    /// </summary>
    protected override bool IsModuleInitialized() => false;
}
