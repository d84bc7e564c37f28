/*
 * Tests a registry that holds a service under a type, both through the static CoreServices and
 * through separate ServiceLocator instances.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Foundation;

public class CoreServicesTests
{
    private interface IHorn;

    private class Horn : IHorn;

    private class Whistle : DataAsset, IHorn;

    [Fact]
    public void AServiceIsFoundOnlyUnderTheTypeItWasRegisteredWith()
    {
        var horn = new Horn();
        CoreServices.Set<IHorn>(horn);
        Assert.True(CoreServices.TryGet<IHorn>(out var found));
        Assert.Same(horn, found);
        // The object is a Horn, but the lookup goes by the registered type and not by the object's
        // own.
        Assert.Null(CoreServices.Get<Horn>());

        CoreServices.Set<IHorn>(null);
        Assert.False(CoreServices.TryGet<IHorn>(out _));
    }

    [Fact]
    public void AServiceOfTheWrongTypeChangesNothing()
    {
        var services = new ServiceLocator();
        var horn = new Horn();
        services.Set(typeof(IHorn), horn);
        // This overload takes any object, so the compiler cannot catch the mismatch; the earlier
        // service stays.
        services.Set(typeof(IHorn), "no horn");
        Assert.Same(horn, services.Get<IHorn>());
    }

    [Fact]
    public void ADestroyedServiceCountsAsNone()
    {
        var services = new ServiceLocator();
        var whistle = DataAsset.Create<Whistle>();
        services.Set<IHorn>(whistle);
        Assert.Same(whistle, services.Get<IHorn>());
        EngineObject.DestroyNow(whistle);
        // Through an interface, a plain null test compares references only, so the locator has to
        // recognise a destroyed object itself.
        Assert.Null(services.Get<IHorn>());
    }
}
