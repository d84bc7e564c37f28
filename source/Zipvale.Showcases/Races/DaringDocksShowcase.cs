/*
 * Runs the race of RaceShowcase on the Daring Docks track, with the default mode, direction and
 * trains.
 */
using Zipvale.Engine;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Showcases;

[SceneName("Showcase/DaringDocks", About = "a race round the harbour, under a bathtub and over a tugboat")]
internal sealed class DaringDocksShowcase : RaceShowcase
{
    protected override eTrackTypes Track => eTrackTypes.DARING_DOCKS;
}
