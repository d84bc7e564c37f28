using Zipvale.Content;
using Zipvale.Engine;
using Zipvale.Tests;

namespace Zipvale.Game.Tests;

/// <summary>A test in a world where the game has started, as on a new device.</summary>
public abstract class GameTest : WorldTest
{
    protected GameTest() => StartServices();

    protected static ApplicationServices Services => ApplicationServices.Instance;

    protected static void UseTier(TierService.eDeviceTier tier)
    {
        Quality.ForcedTier = (QualityTier)tier;
        Services.TierService.Init();
    }

    /// <summary>Starts new services, which read what was saved, as at the next start of the program.</summary>
    protected static void StartServices()
    {
        if (!ApplicationServices.IsInstanceNull)
        {
            EngineObject.DestroyNow(Services.SceneObject);
        }

        SceneObject.Copy(Resources.Load<ApplicationServices>("Prefabs/Start/ApplicationServices")!).Init();
    }
}
