namespace Zipvale.Framework;

/// <summary>Checks at start-up that there is enough disk space, and shows a permanent dialog if there is not.</summary>
public sealed class StorageInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        if (!CoreServices.TryGet<IHardwareService>(out var hardware))
        {
            OnFailure();
        }
        else if (hardware.GetDevice<IStorage>() is { HasDiskSpace: false })
        {
            ShowInsufficientFreeSpaceDialog();
        }
        else
        {
            OnSuccess();
        }
    }

    protected override bool IsModuleInitialized() => CoreServices.TryGet<IHardwareService>(out _);

    private void ShowInsufficientFreeSpaceDialog()
    {
        if (CoreServices.Get<IPlatformService>()?.CreateNativeDialog() is { } dialog)
        {
            dialog.IsLocalized = true;
            dialog.Title = "ERROR_STORAGE_01";
            dialog.Message = "ERROR_STORAGE_02";
            dialog.IsCancellable = false;
            dialog.Show();
        }

        Fail("Insufficient disk space.");
    }
}
