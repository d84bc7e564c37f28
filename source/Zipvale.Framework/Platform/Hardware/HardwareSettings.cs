namespace Zipvale.Framework;

/// <summary>The allowed aspect ratios of the content, and the allowed orientations.</summary>
public sealed class HardwareSettings : ModuleSettings
{
    internal float _minAspectRatio = 0;
    internal float _maxAspectRatio = float.MaxValue;
    internal List<ScreenAspectProfile?> _screenAspectProfiles = [];
    internal ScreenAspectProfile? _splitScreenAspectProfile = new();

    public float MinAspectRatio => _minAspectRatio;

    public float MaxAspectRatio => _maxAspectRatio;

    public IReadOnlyList<IScreenAspectProfile?> ScreenAspectProfiles => _screenAspectProfiles;

    /// <summary>Accepts only a <see cref="ScreenAspectProfile"/>; any other implementation sets it to null.</summary>
    public IScreenAspectProfile? SplitScreenAspectProfile
    {
        get => _splitScreenAspectProfile;
        set => _splitScreenAspectProfile = value as ScreenAspectProfile;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _screenAspectProfiles.ForEach(static profile => profile?.OnBeforeStore());
    }
}
