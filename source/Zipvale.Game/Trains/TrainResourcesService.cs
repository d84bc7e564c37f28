using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Keeps the trains' looks at hand and gives out copies.</summary>
public sealed class TrainResourcesService : ZVLService
{
    internal Shader? _trainVisualUnlitShader;

    /// <summary>For trains in menus.</summary>
    public Shader? TrainVisualUnlitShader => _trainVisualUnlitShader;
}
