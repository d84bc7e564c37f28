/*
 * Holds the visual effects of one train: a single boost effect copied from a template, and a list
 * of common effects that are looked up by type. Init must come first, since it stores the visual
 * and the controller, creates the boost for a driven train and builds the lookup.
 * OnTrainPositionInitialized then places the effects. During play, calls by type go through the
 * lookup, while placing, pausing, resuming and resetting go through the list, and the boost is
 * handled beside both. CleanUp drops the boost and the visual, and also runs on destruction.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// Starts and stops a train's visual effects: its own boost effect, and the common ones in <see cref="eTrainVFX"/>.
/// </summary>
public class TrainVFXController : Component
{
    /// <summary>The kinds of effects that trains have in common. The value 1 is unused.</summary>
    public enum eTrainVFX
    {
        /// <summary>
        /// TrainVFX.Type returns this unless a subclass overrides it, so two effects without an
        /// override would collide as keys in Init.
        /// </summary>
        NONE = 0,
        SPEED_LINES = 2,
        SPARKLES_TRAIL = 3,
        JUMP_LANDING = 4,
        CHIMNEY_SMOKE = 5,
        TILT = 6,
    }

    /// <summary>
    /// Resource paths of the boost templates. A kind without an entry here gets no boost effect,
    /// and PlayBoostAnimation then does nothing.
    /// </summary>
    public static readonly IReadOnlyDictionary<GameEnums.eBoostTypes, string> BOOST_TO_TRAIN_VFX_TEMPLATE =
        new Dictionary<GameEnums.eBoostTypes, string>
        {
            [GameEnums.eBoostTypes.FLASH_FIRE] = "Prefabs/Trains/Boosts/FireBoostVFX",
            [GameEnums.eBoostTypes.THUNDER_DRIVE] = "Prefabs/Trains/Boosts/ThunderDriveVFX",
            [GameEnums.eBoostTypes.WHEELIE_SURF] = "Prefabs/Trains/Boosts/WaterBoostVFX",
            [GameEnums.eBoostTypes.WHIRLY_WIND] = "Prefabs/Trains/Boosts/WhirlyWindVFX",
            [GameEnums.eBoostTypes.SHOOTING_STAR] = "Prefabs/Trains/Boosts/ShootingStarVFX_V2",
        };

    /// <summary>Effects that continue after the finish.</summary>
    public static readonly IReadOnlyList<eTrainVFX> VALID_VFX_AT_END_RACE_STATE = [eTrainVFX.CHIMNEY_SMOKE];

    /// <summary>
    /// Raised only when a boost effect exists and has been started. CleanUp clears it, so listeners
    /// must subscribe again afterwards.
    /// </summary>
    public Action<TrainBoostVFX>? OnBoostVfxStarted;

    /// <summary>Overrides the train's own kind of boost, unless NONE.</summary>
    [Stored]
    private GameEnums.eBoostTypes _overrideBoostType;
    /// <summary>
    /// Must be filled before Init, which builds the lookup from it once. An effect added later
    /// would be placed and paused but not found by type.
    /// </summary>
    internal List<TrainVFX> _trainVFXList = [];

    private TrainBoostVFX? _currentBoostVFX;
    private Dictionary<eTrainVFX, TrainVFX>? _trainVFXDictionary;
    private TrainVisual? _trainVisual;
    private TrainController? _trainController;
    private AudioClip? _boostAudioClip;

    public TrainBoostVFX? CurrentBoostVFX => _currentBoostVFX.OrNull();

    public GameEnums.eBoostTypes OverrideBoostType
    {
        get => _overrideBoostType;
        // Only stores the choice. The existing boost stays until ResetBoostVFX or Init creates a
        // new one.
        set => _overrideBoostType = value;
    }

    /// <summary>The device's tier for optional effects.</summary>
    internal static TierService.eDeviceTier OptionalEffectsTier =>
        ApplicationServices.Instance.TierService.GetTierForFeature(TierService.eFeatureID.OPTIONAL_VFX);

    /// <param name="trainController">Null when the train is not driven; it then has no boost.</param>
    public void Init(TrainVisual trainVisual, TrainController? trainController)
    {
        // Both fields must be set before InstantiateBoostVFX, which creates nothing without a
        // visual and passes both on to the new boost.
        _trainVisual = trainVisual;
        _trainController = trainController;
        if (trainController != null)
        {
            InstantiateBoostVFX();
        }

        _trainVFXDictionary = new Dictionary<eTrainVFX, TrainVFX>(_trainVFXList.Count);
        foreach (var effect in _trainVFXList)
        {
            effect.Init(trainVisual, trainController);
            // The first effect of a type keeps the key. A second one is logged and stays in the
            // list, so it is still placed, paused and reset, but PlayTrainVFX cannot reach it.
            if (!_trainVFXDictionary.TryAdd(effect.Type, effect))
            {
                Log.Error($"[TrainVFXController Error] Duplicate Key {effect.Type} for Train VFX Dictionary", this);
            }
        }
    }

    /// <summary>Called when the train has been placed. Positions all effects, and starts the chimney's smoke.</summary>
    public void OnTrainPositionInitialized()
    {
        CurrentBoostVFX?.InitPosition();
        foreach (var effect in _trainVFXList)
        {
            effect.InitPosition();
        }

        if (OptionalEffectsTier != TierService.eDeviceTier.LOW)
        {
            PlayTrainVFX(eTrainVFX.CHIMNEY_SMOKE, 0);
        }
    }

    public void PlayBoostAnimation(float boostDuration)
    {
        if (CurrentBoostVFX is not { } boost)
        {
            return;
        }

        boost.StartVFX(boostDuration);
        // The whistle sounds only on a roll of at most 0.5: 0.3 plays it, 0.7 does not. The
        // boost's own sound below does not depend on the roll.
        if (_trainVisual != null && _trainVisual.TrainSFXWhistle is { } whistle && Dice.Value <= 0.5f)
        {
            Play(whistle, isFlat: false);
        }

        if (_boostAudioClip != null)
        {
            // A human's train is heard without a position, any other from where it is.
            Play(_boostAudioClip, isFlat: _trainController != null && _trainController.IsHuman);
        }

        OnBoostVfxStarted?.Invoke(boost);
    }

    public void CancelBoostAnimation() => CurrentBoostVFX?.StopVFX();

    public void CancelStuntAnimation() => CurrentBoostVFX?.CancelStuntAnimation();

    public void PlayTrainVFX(eTrainVFX trainVFX, float duration) => Find(trainVFX)?.StartVFX(duration);

    public void CancelTrainVFX(eTrainVFX trainVFX) => Find(trainVFX)?.StopVFX();

    /// <summary>Stops all effects except those that continue after the finish.</summary>
    public void SetToEndRaceState()
    {
        if (_trainVFXDictionary is not null)
        {
            foreach (var (kind, effect) in _trainVFXDictionary)
            {
                if (!VALID_VFX_AT_END_RACE_STATE.Contains(kind))
                {
                    effect.StopVFX();
                }
            }
        }

        // The boost is not in the lookup, so the loop above cannot stop it.
        CancelBoostAnimation();
    }

    public void OnPause()
    {
        CurrentBoostVFX?.PauseVFX();
        foreach (var effect in _trainVFXList)
        {
            effect.PauseVFX();
        }
    }

    public void OnResume()
    {
        CurrentBoostVFX?.ResumeVFX();
        foreach (var effect in _trainVFXList)
        {
            effect.ResumeVFX();
        }
    }

    public void Reset()
    {
        CurrentBoostVFX?.Reset();
        foreach (var effect in _trainVFXList)
        {
            effect.Reset();
        }
    }

    public void CleanUp()
    {
        _trainVisual = null;
        OnBoostVfxStarted = null;
        CurrentBoostVFX?.CleanUp();
        _currentBoostVFX = null;
        foreach (var effect in _trainVFXList)
        {
            if (effect != null)
            {
                effect.CleanUp();
            }
        }

        CancelTrainVFX(eTrainVFX.CHIMNEY_SMOKE);
    }

    /// <summary>Recreates the boost after another kind was chosen.</summary>
    public void ResetBoostVFX()
    {
        InstantiateBoostVFX();
        // The new copy has not been placed yet. This also places the common effects again and
        // requests the smoke once more.
        OnTrainPositionInitialized();
    }

    protected override void OnDestroyed() => CleanUp();

    private void InstantiateBoostVFX()
    {
        if (_currentBoostVFX != null)
        {
            Destroy(_currentBoostVFX.SceneObject);
            _currentBoostVFX = null;
        }

        if (_trainVisual == null)
        {
            return;
        }

        var kind = _overrideBoostType;
        if (kind == GameEnums.eBoostTypes.NONE)
        {
            // Reached only without an override; WHIRLY_WIND as override, for example, skips the
            // train's own kind. A train missing from the table leaves the enum's default value in
            // kind.
            GameConstants.TRAIN_IDS_TO_BOOST_TYPE.TryGetValue(_trainVisual.TrainID, out kind);
        }

        // The template is loaded only if the kind has a path. If either step fails, the boost
        // stays null and PlayBoostAnimation returns before it uses any clip.
        if (
            BOOST_TO_TRAIN_VFX_TEMPLATE.TryGetValue(kind, out var path)
            && Resources.Load<TrainBoostVFX>(path) is { } template
        )
        {
            _currentBoostVFX = SceneObject.Copy(template, Transform);
            _currentBoostVFX.Init(_trainVisual, _trainController);
            // The sound follows the type that the copy itself reports, not the kind looked up
            // above. Without an entry the boost runs without this sound.
            _boostAudioClip = GameConstants.BOOST_TYPE_SFX.TryGetValue(_currentBoostVFX.BoostType, out var sound)
                ? AudioManager.FindSFX(sound)
                : null;
        }
    }

    /// <summary>Plays a clip at the train's position, or without a position if `isFlat` is set.</summary>
    private void Play(AudioClip clip, bool isFlat)
    {
        if (isFlat)
        {
            AudioManager.Instance.PlaySFX(clip);
        }
        else
        {
            GameSceneServices
                .Instance.OrNull()
                ?.GameSceneAudioService.Play3DSFXUnderTransform(
                    SceneObject,
                    AudioManager3D.eSfxType.SFX,
                    Transform,
                    clip
                );
        }
    }

    /// <summary>
    /// Gives null before Init and for a type that the train lacks, which turns PlayTrainVFX and
    /// CancelTrainVFX into no-ops.
    /// </summary>
    private TrainVFX? Find(eTrainVFX kind) =>
        _trainVFXDictionary is not null && _trainVFXDictionary.TryGetValue(kind, out var effect)
            ? effect.OrNull()
            : null;
}
