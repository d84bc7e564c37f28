using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The badge below a rival. Its stars show the rival's level.</summary>
public sealed class MissionStarsContainer : Component
{
    internal TavroSprite _starsContainerSprite = null!;

    public TavroSprite StarsContainerSprite => _starsContainerSprite;
}
