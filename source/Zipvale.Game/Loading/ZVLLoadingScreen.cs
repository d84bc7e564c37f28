/*
 * Runs the versus screen as a chain of tweens in which the end of each stage starts the next. Show
 * resets the parts and calls AnimateTrains; when the trains meet, AnimateTrainSecondStage settles
 * them, and then SecondStageAnimations throws out the signs and rewards. Finished ends the chain
 * by telling LoadingScreenService, which raises its shown event. If a train is missing, the chain
 * is cut short but Finished is still called. Cogs, light rays and reward pieces turn independently
 * of the stages.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>
/// The versus screen. Both trains roll in and meet; then signs, stars and the pieces to be won fly out, and the
/// narrator names the trains. The animation continues while the race loads.
/// </summary>
public class ZVLLoadingScreen : Component
{
    private const float TRAIN_ANIMATION_DURATION1_IPAD = 0.5f;
    private const float TRAIN_ANIMATION_DURATION1_IPHONE = 0.7f;
    private const float TRAIN_ANIMATION_DURATION2 = 0.35f;
    private const float SECOND_STAGE_ANIMATION_DURATION = 0.5f;
    private const float THIRD_STAGE_ANIMATION_DURATION = 0.1f;
    /// <summary>
    /// Counted from the end of the logo's shake. On an iPad the stages take 0.5 + 0.35 + 0.6 + 2 =
    /// 3.45 seconds from the trains' start to Finished, on other devices 3.65.
    /// </summary>
    private const float DELAY_LOADING_GAMESCENE_AFTER_DURATION = 2;
    private const float RAY_ROTATION_DURATION = 10;
    private const float PieceRotationDuration = 5;

    /// <summary>Degrees a second.</summary>
    private const float GEAR_ROTATION_SPEED = 70;

    /// <summary>
    /// A whole turn ends where it began, so a repeated turn shows no jump.
    /// </summary>
    private static readonly Vector3 FULL_Z_ROTATION = new(0, 0, 360);
    /// <summary>
    /// Overshoot on the way to the final place. Reward pieces use it as it is, the signs and the
    /// rival's stars use it negated.
    /// </summary>
    private static readonly Vector3 EXPLOSION_PIECE_BOUNCE = new(0, 35, 0);

    /// <summary>How far to the right of their anchor the pieces land, for rewards of one, two and three.</summary>
    private static readonly float[][] s_piecePlaces =
    [
        [0],
        [100, -100],
        [0, 150, -150],
    ];

    /// <summary>
    /// Trains without an entry are placed without a correction.
    /// </summary>
    internal List<TrainAnchor> _trainAnchors = [];
    /// <summary>
    /// The order counts: the position in the array decides which way a cog turns.
    /// </summary>
    internal Transform[] _spinningCogs = [];
    internal Transform _vsLogo = null!;
    internal Transform _leftIndicator = null!;
    internal Transform _rightIndicator = null!;
    internal Transform _leftIndicatorAnchor = null!;
    internal Transform _rightIndicatorAnchor = null!;
    internal Transform _cogPieceAnchor = null!;

    // Marks where the nose of each train starts, meets the other, and stays. The trains also take the scale of the
    // first mark.
    internal Transform _leftTrainOutViewPosition = null!;
    /// <summary>
    /// Only the position of this mark is used; the nose keeps the rotation of its starting mark
    /// until it settles.
    /// </summary>
    internal Transform _leftTrainInViewPosition = null!;
    /// <summary>
    /// Gives both the position and the rotation in which the train stays.
    /// </summary>
    internal Transform _leftTrainFinalViewPosition = null!;
    internal Transform _rightTrainOutViewPosition = null!;
    internal Transform _rightTrainInViewPosition = null!;
    internal Transform _rightTrainFinalViewPosition = null!;

    /// <summary>The trains' names, on the two signs.</summary>
    internal LocalizedText? _leftName;
    internal LocalizedText? _rightName;

    internal Renderer _rayOfLightWhite = null!;
    internal ZVLLoadingScreenLaser _laser = null!;
    internal ZVLLoadingExplosionParticlesVFX _explosionParticle = null!;
    internal ZVLLoadingScreenRivalStars _rightStars = null!;
    /// <summary>
    /// Needs at least as many pieces as the longest row of s_piecePlaces, because ThrowCogPieces
    /// uses the same index for both.
    /// </summary>
    internal Transform[] _cogPieces = [];
    internal AudioClip? _showCharactersSFX;

    /// <summary>
    /// Both are set by AnimateTrains. The second stage starts only if neither is null, and so uses
    /// them without a check.
    /// </summary>
    private TrainVisual? _trainLeftVisual;
    private TrainVisual? _trainRightVisual;

    private static GameStatusService Status => ApplicationServices.Instance.GameStatusService;

    public void Show()
    {
        _vsLogo.SceneObject.SetActive(false);
        _leftIndicator.SceneObject.SetActive(false);
        _rightStars.SceneObject.SetActive(false);
        _laser.Init();
        _laser.StartLaser();
        AnimateTrains();
    }

    /// <summary>
    /// Scaling by the frame time keeps the speed the same at any frame rate: a frame of 0.02
    /// seconds turns a cog by 70 * 0.02 = 1.4 degrees.
    /// </summary>
    protected override void Update()
    {
        for (var i = 0; i < _spinningCogs.Length; i++)
        {
            // Neighbours turn in opposite directions.
            _spinningCogs[i].Rotate(new Vector3(0, 0, (i % 2 == 0 ? 1 : -1) * GEAR_ROTATION_SPEED * Time.DeltaTime));
        }
    }

    /// <summary>Endless rotations need no clean-up: they end with the objects that they turn.</summary>
    public void CleanUp()
    {
        _laser.CleanUp();
        _explosionParticle.CleanUp();
    }

    /// <summary>
    /// Stops what is being said, then lets the first name, the start line and the second name
    /// follow each other. If both trains are the same, the first name is played directly after the
    /// default wait, so that this name goes through PlayVoiceOverQueuedOnce a single time.
    /// </summary>
    public static void PlayVO(eTrainIDs player1, eTrainIDs player2)
    {
        var first = VOUtilities.TRAIN_IDS_TO_VO_NAME.GetValueOrDefault(player1, "");
        CustomVOController.StopAllVoiceOvers();
        if (player1 == player2)
        {
            CustomVOController.PlayVoiceOver(first, timerDelay: CustomVOController.DEFAULT_VO_WAIT_TIME);
        }
        else
        {
            CustomVOController.PlayVoiceOverQueuedOnce(first);
        }

        CustomVOController.PlayVoiceOverQueuedOnce("RACESTART_LOADING_SCREEN_ACCESSED");
        CustomVOController.PlayVoiceOverQueuedOnce(VOUtilities.TRAIN_IDS_TO_VO_NAME.GetValueOrDefault(player2, ""));
    }

    private void AnimateTrains()
    {
        _trainLeftVisual = BringTrain(Status.TrainData1, _leftTrainOutViewPosition, _leftName, 1);
        _trainRightVisual = BringTrain(Status.TrainData2, _rightTrainOutViewPosition, _rightName, -1);
        // The later stages need both trains. Finished is called all the same, because the race
        // waits for the event that it leads to.
        if (_trainLeftVisual == null || _trainRightVisual == null)
        {
            Zazoriv.LogError("A train is missing on the versus screen.");
            Tweens.Delay(0, Finished, this);
            return;
        }

        var duration =
            GenericFunctions.DeviceType == eDeviceType.IPAD
                ? TRAIN_ANIMATION_DURATION1_IPAD
                : TRAIN_ANIMATION_DURATION1_IPHONE;
        AudioManager.Instance.PlaySFX(_showCharactersSFX);
        NoseOf(_trainLeftVisual).MoveTo(_leftTrainInViewPosition.Position, duration).SetEase(Ease.InOutQuad);
        // Both moves last equally long, so the right train alone carries the callback; a second
        // one would start the next stage twice.
        NoseOf(_trainRightVisual)
            .MoveTo(_rightTrainInViewPosition.Position, duration)
            .SetEase(Ease.InOutQuad)
            .OnComplete(AnimateTrainSecondStage);
    }

    /// <summary>Attaches a train's nose to a new object, at which trains of any length meet and turn.</summary>
    private TrainVisual? BringTrain(ZVLTrainDataItem? train, Transform mark, LocalizedText? sign, float facing)
    {
        var trains = ApplicationServices.Instance.TrainResourcesService;
        // Null tells the caller that there is no train data or no visual for it.
        if (train is null || trains.GetTrainVisualInstance(train.TrainID).OrNull() is not { } visual)
        {
            return null;
        }

        // The mark's local values are copied to a child of this screen, so the nose lands on the
        // mark only if both share the same parent space.
        var nose = new SceneObject("Nose", Transform).Transform;
        (nose.LocalPosition, nose.LocalRotation, nose.LocalScale) = (
            mark.LocalPosition,
            mark.LocalRotation,
            mark.LocalScale
        );
        visual.Transform.AttachTo(nose);
        visual.Init(null);
        visual.SetToUnlit();
        visual.SceneObject.SetLayerOfTree(SceneObject.Layer);
        var correction = _trainAnchors.Find(anchor => anchor.TrainId == train.TrainID)?.Offset ?? Vector3.Zero;
        var front = visual.TrainVisualAnchorsDictionary[TrainVisual.eTrainVisualAnchors.FRONT]!;
        // Shifts the whole train until its front lies on the nose. With the nose at x 10 and the
        // front at 4, it moves by 6; an offset of 2 makes that 8 on the left and 4 on the right,
        // where facing is -1. This must follow the attachment, which can change where the front
        // lies.
        visual.Transform.Position += nose.Position - front.Position + correction with { X = correction.X * facing };
        // Without a sign nothing is assigned, and the name is not looked up either.
        sign.OrNull()?.LocalizedKey = GameConstants.TRAIN_IDS_TO_LOCALIZED_ABBEVIATED_NAME_KEY[train.TrainID];
        return visual;
    }

    /// <summary>
    /// Works only for trains from BringTrain, which attached them to their nose. Tweens act on the
    /// nose, so the train turns about its front.
    /// </summary>
    private static Transform NoseOf(TrainVisual visual) => visual.Transform.Parent!;

    private void AnimateTrainSecondStage()
    {
        _explosionParticle.Play();
        PlayVO(_trainLeftVisual!.TrainID, _trainRightVisual!.TrainID);
        Settle(NoseOf(_trainLeftVisual), _leftTrainFinalViewPosition);
        Settle(NoseOf(_trainRightVisual), _rightTrainFinalViewPosition).OnComplete(SecondStageAnimations);

        // Moves and turns at the same time, and returns the sequence so that the caller can attach
        // what comes next.
        static Tween Settle(Transform nose, Transform mark) =>
            new Sequence(nose)
                .Append(nose.MoveTo(mark.Position, TRAIN_ANIMATION_DURATION2))
                .Join(nose.TurnTo(mark.Rotation, TRAIN_ANIMATION_DURATION2));
    }

    /// <summary>
    /// The game status is read only now. With two players the right side gets a sign; otherwise it
    /// gets the rival's stars, and the reward pieces fly out.
    /// </summary>
    private void SecondStageAnimations()
    {
        BigBangPiecesAnimations(_leftIndicator, _leftIndicatorAnchor, 150, -EXPLOSION_PIECE_BOUNCE, false);
        if (Status.IsTwoPlayers)
        {
            BigBangPiecesAnimations(_rightIndicator, _rightIndicatorAnchor, -150, -EXPLOSION_PIECE_BOUNCE, false);
        }
        else
        {
            _rightStars.InitRivalStars(Status.RivalLevel);
            BigBangPiecesAnimations(_rightStars.Transform, _rightIndicatorAnchor, 0, -EXPLOSION_PIECE_BOUNCE, false);
            ThrowCogPieces(Status.CurrentMissionReward);
        }

        _vsLogo.SceneObject.SetActive(true);
        // The shake lasts as long as the flight of the pieces, 0.5 + 0.1 seconds, so these have
        // landed before the pause begins.
        new Sequence(this)
            .Append(_vsLogo.ShakeScale(0.6f, new Vector3(2), 10, 100))
            .AppendInterval(DELAY_LOADING_GAMESCENE_AFTER_DURATION)
            .OnComplete(Finished);
        RotateLightRays();
    }

    /// <summary>
    /// A reward of 2 picks the second row, and two pieces land 100 to either side of the anchor.
    /// For a reward below 1 or above 3 ElementAtOrDefault returns null, and no piece is thrown.
    /// </summary>
    private void ThrowCogPieces(int reward)
    {
        var places = s_piecePlaces.ElementAtOrDefault(reward - 1) ?? [];
        for (var i = 0; i < places.Length; i++)
        {
            BigBangPiecesAnimations(_cogPieces[i], _cogPieceAnchor, places[i], EXPLOSION_PIECE_BOUNCE, true);
        }
    }

    /// <summary>
    /// Flies past the target and then snaps back to it: with the anchor at y 200 and a bounce of
    /// 35, the piece reaches 235 after 0.5 seconds and 200 after another 0.1. Meanwhile it takes on
    /// the anchor's scale.
    /// </summary>
    private static void BigBangPiecesAnimations(
        Transform piece,
        Transform anchor,
        float adjustment,
        Vector3 bounce,
        bool afterBounce
    )
    {
        var place = anchor.Position + Vector3.UnitX * adjustment;
        piece.SceneObject.SetActive(true);
        new Sequence(piece)
            .Append(piece.MoveTo(place + bounce, SECOND_STAGE_ANIMATION_DURATION))
            .Join(piece.ScaleTo(anchor.LocalScale, SECOND_STAGE_ANIMATION_DURATION))
            .Append(piece.MoveTo(place, THIRD_STAGE_ANIMATION_DURATION))
            .SetEase(Ease.OutExpo)
            .OnComplete(() => AfterBounce(piece, afterBounce));
    }

    /// <summary>
    /// Only the reward pieces pass true, and they start to turn once they have landed.
    /// </summary>
    private static void AfterBounce(Transform target, bool afterBounce)
    {
        if (afterBounce)
        {
            Spin(target, PieceRotationDuration);
        }
    }

    private void RotateLightRays()
    {
        _rayOfLightWhite.SceneObject.SetActive(true);
        Spin(_rayOfLightWhite.Transform, RAY_ROTATION_DURATION);
    }

    /// <summary>
    /// Linear easing keeps the speed even from one turn to the next, and -1 repeats without end.
    /// Five seconds a turn are 72 degrees a second.
    /// </summary>
    private static void Spin(Transform target, float seconds) =>
        target.TurnBy(FULL_Z_ROTATION, seconds).SetEase(Ease.Linear).SetLoops(-1);

    /// <summary>
    /// The music stops before the event is raised, so that music started by a handler of the event
    /// is not cut off.
    /// </summary>
    private static void Finished()
    {
        ApplicationServices.Instance.AudioService.StopMusic();
        ApplicationServices.Instance.LoadingScreenService.ShowFinished();
    }

    /// <summary>Corrects the position of one train. The offset's x is positive towards the train's front.</summary>
    [Serializable]
    public sealed record TrainAnchor(eTrainIDs TrainId, Vector3 Offset);
}
