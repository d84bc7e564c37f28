using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Start;

/// <summary>
/// Polls a development server every few seconds, so that the running game shows what is changed there. Players' games
/// contact no such server.
/// </summary>
internal sealed class FollowedServer : Component
{
    private const float Interval = 3;

    private float _nextTime = Interval;

    protected override void Update()
    {
        base.Update();
        if (Time.UnscaledNow < _nextTime)
        {
            return;
        }

        _nextTime = Time.UnscaledNow + Interval;
        DataServerClient.AskForChanges();
    }
}
