namespace Zipvale.Framework;

/// <summary>Speaker, storage and photos come from the device's own side.</summary>
public sealed class AndroidHardwareService(IPermissionsService permissions) : HardwareService(permissions)
{
    protected override List<ISpeaker?>? DetectSpeakers() => [new AndroidSpeaker()];

    protected override List<IStorage?>? DetectStorage() => [new AndroidStorage()];

    protected override List<IPhotoLibrary?>? DetectPhotoLibrary() => [new AndroidPhotoLibrary()];
}
