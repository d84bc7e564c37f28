/*
 * Checks how reports from the device, the engine's network state and developer settings combine
 * into one answer about the internet, and how scene objects follow it. The tests change
 * Internet.Reachability or the shared instance, then read the result at once or after a frame.
 */
using Zipvale.Engine;
using Zipvale.Tests;

namespace Zipvale.Framework.Tests.Configuration;

public class InternetReachabilityTests : WorldTest
{
    [Fact]
    public void FollowsTheReportsOfTheDeviceAndTheStateOfItsNetwork()
    {
        Internet.Reachability = NetworkKind.None;
        var internet = TavroInternetReachability.Instance;
        var changes = new List<bool>();
        // This listener throws first, to show that the next one is still called.
        internet.ReachabilityChanged += static _ => throw new InvalidOperationException();
        internet.ReachabilityChanged += changes.Add;
        Assert.False(internet.IsInternetReachable);

        internet.InternetIsReachableCallback("TRUE");
        // Repeats the state in other letter case, so it must raise no second change.
        internet.InternetIsReachableCallback("true");
        Assert.True(internet.IsInternetReachable);

        Internet.Reachability = NetworkKind.LocalNetwork;
        internet.InternetIsReachableCallback("gone");
        // The report "gone" raises a change to false, yet the local network alone keeps the
        // internet reachable.
        Assert.True(internet.IsInternetReachable);
        Assert.Equal([true, false], changes);
    }

    [Fact]
    public void WhatNeedsTheInternetHidesWhileTheNetworkIsGone()
    {
        TavroInternetReachability.PrewarmInstance();
        var link = new SceneObject("Link", typeof(ToggleInternet));
        Frame();
        Assert.True(link.IsActive);

        Internet.Reachability = NetworkKind.None;
        Frame();
        Assert.False(link.IsActive);

        Internet.Reachability = NetworkKind.CarrierData;
        // The link is inactive by now, so its return shows that it is still being followed while
        // hidden.
        Frame();
        Assert.True(link.IsActive);
    }

    [Fact]
    public void DevelopersCanTakeTheInternetAway()
    {
        var internet = TavroInternetReachability.Instance;
        Frame();
        Assert.True(internet.IsInternetReachable);

        // At a rate of 1 the check fails although the network is there.
        TavroInternetReachability.FailRate = 1;
        Assert.False(internet.IsInternetReachable);

        TavroInternetReachability.FailRate = 0;
        // This value decides by itself: Internet.Reachability is left as it was.
        internet.NetworkReachability = (int)NetworkKind.None;
        Assert.False(internet.IsInternetReachable);

        internet.NetworkReachability = (int)NetworkKind.CarrierData;
        Assert.True(internet.IsInternetReachable);
    }
}
