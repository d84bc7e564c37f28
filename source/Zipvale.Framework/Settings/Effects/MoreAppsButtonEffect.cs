using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// No longer supported: only logs an error after the age gate. The maker's other apps are in the hub.
/// </summary>
public sealed class MoreAppsButtonEffect : AgeGateButtonEffect
{
    protected override bool ArePreconditionsSatisfied() => IsOnline();

    protected override void OnAgeGateSuccess() =>
        Log.Exception(
            new NotImplementedException("MoreApps is no longer supported. Tavro Network code should be invoked here!")
        );
}
