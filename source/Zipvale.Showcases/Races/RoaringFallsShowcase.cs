/*
 * Runs the race of RaceShowcase on the Roaring Falls track, with Dumlo and Tulka in place of the
 * default trains. The reversed showcase inherits track and trains and changes only the direction.
 */
using Zipvale.Engine;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Showcases;

[SceneName("Showcase/RoaringFalls", About = "a race through a sleeping giant's ears and down his nose")]
internal class RoaringFallsShowcase : RaceShowcase
{
    protected override eTrackTypes Track => eTrackTypes.ROARING_FALLS;
    protected override (eTrainIDs One, eTrainIDs Two) Trains => (eTrainIDs.DUMLO, eTrainIDs.TULKA);
}

[SceneName("Showcase/RoaringFallsReversed", About = "a race up the giant's nose, which makes him sneeze")]
internal sealed class RoaringFallsReversedShowcase : RoaringFallsShowcase
{
    protected override bool IsReversed => true;
}
