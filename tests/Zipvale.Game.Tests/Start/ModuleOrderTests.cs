/*
 * Checks which modules start, in which order, and that the title opens even when some cannot. The
 * first test gathers the listed modules and those nested in the cross promotion module, subscribes
 * to their results and plays until the last expected name is reported. The second gives the
 * localization a dependency that is never started. Both read the modules from the AppInitializer
 * in the scene, so the game must be started first.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Start;

public class ModuleOrderTests : PlayTest
{
    /// <summary>The order in which the modules report. A module that starts others reports after them.</summary>
    private const string Order = """
        Initialization Saving Permissions Hardware Platforms Authentication Configurations Cloud Localization Storage
        Amplitude Analytics TavroNetwork ABTesting Cameras Flow Audio Voiceovers WebViews Settings Legal
        Ratings Tween TUIModule CrossPromo TavroNetworkHub AdvertisementHelper TavroNetworkCrossPromotion
        TavroNetworkHubButton
        """;

    [Fact]
    public void WithAServerEveryModuleOfTheFrameworkStartsInItsTurn()
    {
        using var server = new TestServer();
        StartGame();
        var listed = Scenes.FindComponent<AppInitializer>()!._moduleInitializers.OfType<ModuleInitializer>().ToList();
        var chain = listed.OfType<TavroNetworkCrossPromotionInitializer>().Single();
        var mediator = (AdvertisementHelperInitializer)chain._advertisementHelperInitializer;
        // Nested modules are not in the AppInitializer's own list. They are collected here so that
        // their reports are heard too and the comparison of types below is complete.
        ModuleInitializer[] modules =
        [
            .. listed,
            chain._crossPromoInitializer!,
            mediator,
            .. mediator._adServices.OfType<ModuleInitializer>(),
            .. chain._crossPromoInitializers,
        ];

        // The first frame has run already, so some modules have reported before the test listens.
        var reports = listed.Where(static module => module.IsInitialized).Select(NameOf).ToList();
        // A failure is recorded under a different name, so it shows up as a difference in the
        // order instead of as a mere timeout.
        foreach (var module in modules)
        {
            module.Succeeded += module => reports.Add(NameOf(module));
            module.Failed += module => reports.Add(NameOf(module) + " failed");
        }

        Await(() =>
        {
            Play();
            return reports.Contains("TavroNetworkHubButton");
        });

        // The module TavroNetwork reports again when the mediator's document arrives.
        Assert.Equal(Order.Split([' ', '\r', '\n'], StringSplitOptions.RemoveEmptyEntries), reports.Distinct());
        // Compares without regard to order, but strictly: a new concrete module class in the
        // framework fails this test until the game starts it.
        Assert.Equivalent(
            typeof(ModuleInitializer)
                .Assembly.GetTypes()
                .Where(static type => type.IsSubclassOf(typeof(ModuleInitializer)) && !type.IsAbstract)
                .Select(static type => type.Name),
            modules.Select(static module => module.GetType().Name),
            strict: true
        );
        Assert.Empty(Errors);
    }

    /// <summary>The localization cannot start here, and so neither can sound, voices and settings.</summary>
    [Fact]
    public void TheTitleOpensWithoutTheModulesThatItCanDoWithout()
    {
        StartGame();
        var modules = Scenes.FindComponent<AppInitializer>()!._moduleInitializers;
        // This initializer is a new asset outside the module list, so the list does not start it
        // and the localization waits for it in vain.
        var missing = DataAsset.Create<TweenInitializer>();
        modules.OfType<LocalizationInitializer>().Single().Dependencies.Add(missing);
        WaitForView("MAIN_MENU");
        Assert.False(modules.OfType<SettingsInitializer>().Single().IsInitialized);
        Assert.Empty(Errors);
    }

    /// <summary>
    /// Cuts 11 characters from the end, so TweenInitializer becomes Tween. The class name must end
    /// in "Initializer", or the wrong letters are lost.
    /// </summary>
    private static string NameOf(ScriptableInitializer module) => module.GetType().Name[..^"Initializer".Length];
}
