namespace Zipvale.Framework;

/// <summary>Opens the game's page in the store.</summary>
public sealed class RateThisAppButtonEffect : AgeGateButtonEffect
{
    protected override bool ArePreconditionsSatisfied() => IsOnline();

    protected override void OnAgeGateSuccess() => RateThisAppManager.Instance.HandleRateItPressed();
}
