/*
 * Adds a ComputerDriver to normal racing and forwards the state's begin, update, end and
 * boost-ready calls to it.
 */
namespace Zipvale.Game;

/// <summary>Normal racing, with the computer tapping and boosting.</summary>
public class AITapState : TrainTapState
{
    private ComputerDriver _driver = null!;

    public override void InitializeState()
    {
        base.InitializeState();
        _driver = new ComputerDriver(this);
    }

    public override void OnBegin()
    {
        // Started first, so that an OnEnd during the base call would still stop the tap timer.
        _driver.Begin();
        base.OnBegin();
    }

    public override void UpdateState()
    {
        base.UpdateState();
        _driver.Update();
    }

    public override void OnEnd()
    {
        base.OnEnd();
        _driver.End();
    }

    protected override void OnBoostReady() => _driver.OnBoostReady();
}
