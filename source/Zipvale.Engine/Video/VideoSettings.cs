namespace Zipvale.Engine;

public enum VideoSource
{
    Clip = 0,
    Url = 1,
}

/// <summary>How a picture is fitted to a surface of another shape.</summary>
public enum ScalingMode
{
    NoScaling = 0,
    FitVertically = 1,
    FitHorizontally = 2,
    FitInside = 3,
    FitOutside = 4,
    Stretch = 5,
}

/// <summary>The clock that a video follows.</summary>
public enum VideoTimeUpdateMode
{
    AudioClock = 0,
    GameTime = 1,
    UnscaledGameTime = 2,
}

public enum VideoRenderMode
{
    CameraFarPlane = 0,
    CameraNearPlane = 1,
    RenderTexture = 2,
    MaterialOverride = 3,
}

public enum VideoAudioOutputMode
{
    None = 0,
    AudioSource = 1,
    Direct = 2,
}
