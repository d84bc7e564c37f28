using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The badge below a rival whose stars show its level.</summary>
public sealed class MissionStarsContainer : Component
{
    internal TavroSprite _starsContainerSprite = null!;

    public TavroSprite StarsContainerSprite => _starsContainerSprite;
}
