using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A film, as screens load it. None exists before the engine has a video player.</summary>
public class VideoResource : DataAsset;
