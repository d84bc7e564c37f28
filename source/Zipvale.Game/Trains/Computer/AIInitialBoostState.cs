namespace Zipvale.Game;

/// <summary>The boost at the start and after a jump, with the computer tapping and boosting.</summary>
public class AIInitialBoostState : TrainInitialBoostState
{
    private ComputerDriver _driver = null!;

    public override void InitializeState()
    {
        base.InitializeState();
        _driver = new ComputerDriver(this);
    }

    public override void OnBegin()
    {
        // Before the base call, which may end the state at once.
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
