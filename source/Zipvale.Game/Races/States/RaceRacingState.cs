namespace Zipvale.Game;

/// <summary>The race itself. It lasts until the race controller has a winner and a loser.</summary>
public class RaceRacingState : RaceBaseState
{
    public override void OnBegin()
    {
        base.OnBegin();
        Hud.ShowRaceMeter();
        SetBothTrains(eTrainStateID.INITIAL_BOOST);
        if (Left.IsHuman && Right.IsHuman)
        {
            Race.RubberbandController?.Activate();
        }
    }
}
