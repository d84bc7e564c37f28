using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The badge below a rival whose stars tell how strong it is.</summary>
public sealed class MissionStarsContainer : Component
{
    internal TavroSprite _starsContainerSprite = null!;

    public TavroSprite StarsContainerSprite => _starsContainerSprite;
}
