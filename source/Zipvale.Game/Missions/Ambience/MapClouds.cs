/*
 * Builds one endless sequence at creation: a round waits 15 seconds, then moves the clouds to the
 * anchor's position in 60 at even speed, 75 seconds in all.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Clouds that drift across the map, again and again.</summary>
public sealed class MapClouds : Component
{
    public const float DURATION = 60;
    public const float DELAY = 15;

    internal Transform _clouds = null!;
    internal Transform _targetAnchor = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        new Sequence(this)
            .AppendInterval(DELAY)
            .Append(_clouds.MoveTo(_targetAnchor.Position, DURATION).SetEase(Ease.Linear))
            .SetLoops(-1);
    }
}
