using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>The real title, as it is when a server promotes the other games.</summary>
[SceneName("Showcase/HubButton", About = "the hub button on the title, and on the screens that it leads to")]
internal sealed class HubButtonShowcase : GameShowcase
{
    protected override bool IsServed => true;

    protected override void Open() => FlowManager.Instance.Launch(null, null, "MAIN_MENU", useLoading: false);
}
