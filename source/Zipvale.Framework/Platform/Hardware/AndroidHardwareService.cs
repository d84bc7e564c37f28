namespace Zipvale.Framework;

/// <summary>Uses Android's own speaker, storage and photo library.</summary>
public sealed class AndroidHardwareService(IPermissionsService permissions) : HardwareService(permissions)
{
    protected override List<ISpeaker?>? DetectSpeakers() => [new AndroidSpeaker()];

    protected override List<IStorage?>? DetectStorage() => [new AndroidStorage()];

    protected override List<IPhotoLibrary?>? DetectPhotoLibrary() => [new AndroidPhotoLibrary()];
}
