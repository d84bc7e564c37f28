namespace Zipvale.Framework;

/// <summary>The devices on iOS, which have no native implementation yet. Kept for other games.</summary>
public sealed class iOSHardwareService(IPermissionsService permissions) : HardwareService(permissions)
{
    protected override List<ISpeaker?>? DetectSpeakers() => [new iOSSpeaker()];

    protected override List<IStorage?>? DetectStorage() => [new iOSStorage()];

    protected override List<IPhotoLibrary?>? DetectPhotoLibrary() => [new iOSPhotoLibrary()];
}
