/*
 * Runs the race of RaceShowcase on the Chilly Castle track. The reversed showcase inherits that
 * choice and changes only the direction, so a change to the first affects both.
 */
using Zipvale.Engine;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Showcases;

[SceneName("Showcase/ChillyCastle", About = "a race out of a castle window and down an ice slide")]
internal class ChillyCastleShowcase : RaceShowcase
{
    protected override eTrackTypes Track => eTrackTypes.CHILLY_CASTLE;
}

[SceneName("Showcase/ChillyCastleReversed", About = "a race up the ice slide and in at the castle window")]
internal sealed class ChillyCastleReversedShowcase : ChillyCastleShowcase
{
    protected override bool IsReversed => true;
}
