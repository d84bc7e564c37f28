using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Shows in a train's face and in its moving parts what happens to it.</summary>
public class TrainMood : Component
{
    /// <summary>Seconds after which a lasting mood is shown again, so that it does not end.</summary>
    private const float Renewal = 0.5f;

    internal TrainVisual _visual = null!;
    internal TrainFace _face = null!;
    internal VehicleMotion _motion = null!;

    private float _untilRenewal;
    private float _cheerLeft;

    /// <summary>Reacts to a touch: the train laughs and moves all its movable parts for a while.</summary>
    public void Cheer(float seconds)
    {
        _cheerLeft = seconds;
        _face.Show(Mood.Laugh, seconds);
    }

    protected override void Update()
    {
        FindRival();
        var isBoosting = _visual.TrainVFXController?.CurrentBoostVFX is { IsActive: true };
        var isJumping =
            _visual.TrainAnimationController?.BodyAnimationController is
            { CurrentStuntType: not TrainBodyAnimationController.eStuntType.NONE };
        (_motion.IsBoosting, _motion.IsJumping) = (isBoosting, isJumping);
        _cheerLeft -= Time.DeltaTime;
        _motion.IsHappy = isBoosting || isJumping || _cheerLeft > 0;
        _motion.Eagerness = Interpolation.MoveTowards(_motion.Eagerness, _cheerLeft > 0 ? 1 : 0, Time.DeltaTime * 3);
        _untilRenewal -= Time.DeltaTime;
        if ((isBoosting || isJumping) && _untilRenewal <= 0)
        {
            _untilRenewal = Renewal;
            _face.Show(isJumping ? Mood.Surprise : Mood.Laugh, Renewal * 2);
        }
    }

    /// <summary>In a race, everyone on the train and its wagons who can turn their head looks at the rival.</summary>
    private void FindRival()
    {
        if (_motion.Target != null || _visual.TrainController is not { } train)
        {
            return;
        }

        _motion.Target = train.GetOpponentTrainController().OrNull()?.Transform;
        foreach (var wagon in train.Wagons)
        {
            wagon.TrainVisual?.GetComponentInChildren<VehicleMotion>().OrNull()?.Target = _motion.Target;
        }
    }
}
