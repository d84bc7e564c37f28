/*
 * Parks the train visual under an anchor of its own, films its glide in front of a white backdrop,
 * and keeps the race's ambient light in force across a scene change. Init comes first, because it
 * takes the train and the light and sets up the cogs. StartInitialMovement then shows the backdrop
 * and runs the glide, OnSceneSwitch puts the captured ambient light back, and OnCardPayoffReady
 * fades the backdrop out and stops the cogs. Destroying the rig brings back the light from before
 * the race, if a race handed it over.
 */
using System.Collections;
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>
/// A camera rig that outlives the race scene. It carries the winning train, with the race's light and a white backdrop,
/// from the finish to the payoff.
/// </summary>
public class PayoffTrainCamera : Component
{
    public const string TemplatePath = "Prefabs/Payoff/PayoffTrainCamera";

    /// <summary>In degrees a second.</summary>
    public const float GEAR_ROTATION_SPEED = 70;
    /// <summary>
    /// The glide and the turn share this time, so the train stops moving and turning together.
    /// </summary>
    public const float TRAIN_MOVEMENT_DURATION = 0.75f;

    public static readonly Vector3 TRAIN_STARTING_ROTATION = new(0, 90, 0);
    public static readonly Vector3 TRAIN_END_ROTATION = new(0, 135, 0);
    public static readonly Vector3 TRAIN_SCALE = new(25);

    /// <summary>
    /// A train without an entry here gets TRAIN_SCALE: HALDO is scaled to 18, an unlisted train to
    /// 25.
    /// </summary>
    public static readonly IReadOnlyDictionary<eTrainIDs, Vector3> CUSTOM_TRAIN_SCALE = new Dictionary<
        eTrainIDs,
        Vector3
    >
    {
        [eTrainIDs.HALDO] = new(18),
        [eTrainIDs.WINSA] = new(20),
    };

    internal Camera _camera = null!;
    internal Transform _trainVisualAnchor = null!;
    internal Transform _movementEndAnchor = null!;
    internal WhiteScreenController _whiteScreenController = null!;
    internal Light _light = null!;
    internal SceneObject _spinningCogsContainer = null!;
    internal Transform? _spinningCog1;
    internal Transform? _spinningCog2;
    internal Transform? _spinningCog3;

    private Tween? _trainMovementTweener;
    private AmbientLightController.AmbientLight? _payoffAmbientLight;
    /// <summary>
    /// Stays null if TakeLight finds no race, and OnDestroyed then restores nothing.
    /// </summary>
    private AmbientLightController.AmbientLight? _previousAmbientLight;
    private StoppableRoutine? _spinningCogs;

    public Camera Camera => _camera;
    public Transform TrainVisualAnchor => _trainVisualAnchor;
    public WhiteScreenController WhiteScreenController => _whiteScreenController;
    public TrainVisual? TrainVisual { get; private set; }

    /// <summary>Reparents a train's visual to this rig, which serves this train only.</summary>
    public void Init(TrainVisual trainVisual)
    {
        // Only a rig without a parent asks to be kept across scenes; one under a parent shares
        // that parent's fate.
        if (Transform.Parent == null)
        {
            SceneObject.KeepAcrossScenes();
        }

        TakeTrain(trainVisual);
        TakeLight();
        _whiteScreenController.Init();
        // The spinning cogs are optional, but only as a set: if one is missing, no routine is made
        // and the others stand still.
        if (_spinningCog1 != null && _spinningCog2 != null && _spinningCog3 != null)
        {
            _spinningCogs = new StoppableRoutine(this, SpinCogs(_spinningCog1, _spinningCog2, _spinningCog3));
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _trainMovementTweener?.Kill();
        // TakeLight told the race not to restore this light itself, so the duty falls to the rig.
        _previousAmbientLight?.ApplyAmbientLight();
        _payoffAmbientLight = _previousAmbientLight = null;
    }

    /// <summary>The train glides in and turns to the viewer, in front of the white backdrop.</summary>
    public void StartInitialMovement(Action? onCompleteAction)
    {
        AudioManager.Instance.PlaySFX("ZVL2_TrainLeave_RaceEnd");
        // A duration of 0 shows the backdrop at once. Its callback is held back here, because it
        // belongs to the fade-out in OnCardPayoffReady.
        _whiteScreenController.Show(Color.White, 0, Ease.Linear, triggerCallback: false);
        _spinningCogsContainer.SetActive(true);
        _trainVisualAnchor.TurnLocalTo(TRAIN_END_ROTATION, TRAIN_MOVEMENT_DURATION).SetEase(Ease.OutCubic);
        // The end position is read once, at the start. The caller's action hangs on this tween and
        // not on the turn.
        _trainMovementTweener = _trainVisualAnchor
            .MoveTo(_movementEndAnchor.Position, TRAIN_MOVEMENT_DURATION)
            .SetEase(Ease.OutCubic)
            .OnComplete(() => onCompleteAction?.Invoke());
    }

    /// <summary>Applies the carried ambient light again.</summary>
    public void OnSceneSwitch() => _payoffAmbientLight?.ApplyAmbientLight();

    /// <summary>Fades the backdrop out to show the payoff screen, and then calls the backdrop's callback.</summary>
    public void OnCardPayoffReady()
    {
        _whiteScreenController.Hide(WhiteScreenController.DEFAULT_EASE_DURATION, Ease.Linear, triggerCallback: true);
        _spinningCogs?.Stop();
        _spinningCogsContainer.SetActive(false);
    }

    private void TakeTrain(TrainVisual visual)
    {
        TrainVisual = visual;
        _trainVisualAnchor.LocalEulerAngles = TRAIN_STARTING_ROTATION;
        var train = visual.Transform;
        train.SetParent(_trainVisualAnchor, keepWorldPlacement: false);
        train.LocalScale = CUSTOM_TRAIN_SCALE.GetValueOrDefault(visual.TrainID, TRAIN_SCALE);
        (train.LocalPosition, train.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        var nose = visual.TrainVisualAnchorsDictionary[TrainVisual.eTrainVisualAnchors.FRONT_GROUND_ANCHOR]!;
        // Shifts the train so that its nose, not its pivot, sits on the anchor. With the pivot on
        // the anchor at x = 10 and the nose at x = 14, the train moves by -4, which puts the nose
        // at 10. This must follow the scaling and rotation above, since both change the distance
        // to the nose.
        train.Position += train.Position - nose.Position;
        GenericFunctions.SetLayerRecursively(visual.SceneObject, GameConstants.LayerRelated.PAYOFF_TRAIN_LAYER);
    }

    /// <summary>Copies the race's light, and takes over the task of restoring the light from before the race.</summary>
    private void TakeLight()
    {
        if (RaceUtilities.Instance.OrNull()?.AmbientLight.OrNull() is { } race)
        {
            // From here on the rig owns the restoring; if the race also reverted on its clean-up,
            // the race's light would be lost before the payoff.
            race.RevertToPreviousAmbientLightOnCleanUp = false;
            _previousAmbientLight = race.PreviousAmbientLight;
            if (race.MainLight.OrNull() is { } sun)
            {
                _light.Transform.Position = sun.Transform.Position;
                _light.Transform.LocalEulerAngles = sun.Transform.LocalEulerAngles;
                _light.Color = sun.Color;
            }
        }

        // Captures the ambient light now in force, whether or not a race was found, so that
        // OnSceneSwitch has something to apply.
        _payoffAmbientLight = new AmbientLightController.AmbientLight();
        _payoffAmbientLight.SaveCurrentSceneAmbientLightSetttings();
        _payoffAmbientLight.ApplyAmbientLight();
    }

    /// <summary>
    /// Runs until it is stopped. The second cog turns against its neighbours, as meshing gears do,
    /// and the step follows the frame time: a frame of 0.02 seconds turns each cog by 1.4 degrees.
    /// </summary>
    private static IEnumerator SpinCogs(Transform first, Transform second, Transform third)
    {
        while (true)
        {
            var turn = new Vector3(0, 0, GEAR_ROTATION_SPEED * Time.DeltaTime);
            first.Rotate(turn);
            second.Rotate(-turn);
            third.Rotate(turn);
            yield return null;
        }
    }
}
