/*
 * Ties a model's renderers and anchors to the controllers for its animation, camera height and
 * effects, for driven trains, wagons and menus alike. Init builds the anchor dictionaries, makes
 * private copies of the material and then initialises the controllers; Reset puts them back to
 * rest and restores the train's own material. Material changes go through SetTrainMaterial, which
 * finds the wagons through the train controller. The anchor dictionaries are also built on first
 * access, so lookups work before Init.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// What a train or wagon looks like, wherever it is shown: its model, the anchors on it for cameras, effects and
/// couplings, and the controllers that animate it.
/// </summary>
public class TrainVisual : Component
{
    public enum eTrainSize
    {
        NONE = 0,
        SMALL = 1,
        MEDIUM = 2,
        LONG = 3,
    }

    /// <summary>
    /// Keys of TrainVisualAnchorsDictionary, where NONE stands for the visual's own transform. A
    /// new value needs an entry in InitializeVisualAnchorDictionary, because indexing with a
    /// missing key throws.
    /// </summary>
    public enum eTrainVisualAnchors
    {
        NONE = 0,
        FOLLOW_TARGET = 1,
        FRONT = 2,
        BACK = 3,
        CENTER = 4,
        BODY_ANIMATION_ANCHOR = 5,
        TOP = 6,
        FRONT_GROUND_ANCHOR = 7,
    }

    internal GameEnums.eTrainIDs _trainID;
    internal eTrainSize _trainSize;

    /// <summary>The renderers that change their material together.</summary>
    internal List<Renderer> _trainRenderers = [];
    /// <summary>
    /// Any anchor may be unset; the dictionaries then hold null for it, and the code that looks it
    /// up has to cope.
    /// </summary>
    internal Transform? _followTargetAnchor;
    internal Transform? _frontAnchor;
    internal Transform? _frontGroundAnchor;
    internal Transform? _backAnchor;
    internal Transform? _centerAnchor;
    internal Transform? _bodyAnimationAnchor;
    internal Transform? _topAnchor;
    internal TrainAnimationController? _trainAnimationController;
    internal TrainHeightController? _trainHeightController;
    internal TrainVFXController? _trainVFXController;
    internal VehicleCameraTarget? _vehicleCameraTarget;
    internal Transform? _shootingStarAnchor;
    internal Transform? _waterFloatAnchor;
    internal Transform? _fireBoostLeftWheelAnchor;
    internal Transform? _fireBoostRightWheelAnchor;
    internal AudioClip? _trainWhistleSound;

    /// <summary>
    /// Set by Init only. It decides whether SetTrainMaterial reaches any wagons.
    /// </summary>
    private TrainController? _trainController;
    private Dictionary<
        GameEnums.eBoostTypes,
        Dictionary<TrainBoostVFX.eBoostAnchor, Transform?>
    >? _boostTypesCustomAnchorDictionary;
    private Dictionary<eTrainVisualAnchors, Transform?>? _trainVisualAnchorsDictionary;
    /// <summary>
    /// One instance for all renderers in the list, so a change to its properties shows on the whole
    /// model without touching the authored material.
    /// </summary>
    private Material? _sharedMaterialCopy;
    private Material? _unlitMaterialCopy;

    public GameEnums.eTrainIDs TrainID => _trainID;
    public eTrainSize TrainSize => _trainSize;
    public TrainAnimationController? TrainAnimationController => _trainAnimationController.OrNull();
    public TrainHeightController? TrainHeightController => _trainHeightController.OrNull();

    /// <summary>The train's controller; null when it is not driven.</summary>
    public TrainController? TrainController => _trainController.OrNull();

    public TrainVFXController? TrainVFXController => _trainVFXController.OrNull();
    public VehicleCameraTarget? VehicleCameraTarget => _vehicleCameraTarget.OrNull();
    public AudioClip? TrainSFXWhistle => _trainWhistleSound.OrNull();

    /// <summary>The train's velocity, set by its driver in every frame.</summary>
    [field: NotStored]
    public float CurrentTrainVelocity { get; set; }

    /// <summary>The train's own material, even while it shows another; null before <see cref="Init"/>.</summary>
    public Material? TrainRenderersSharedMaterial => _sharedMaterialCopy.OrNull();

    /// <summary>
    /// Holds the transforms that were assigned when it was built. If an anchor field changes later,
    /// InitializeVisualAnchorDictionary has to run again.
    /// </summary>
    public Dictionary<eTrainVisualAnchors, Transform?> TrainVisualAnchorsDictionary
    {
        get
        {
            if (_trainVisualAnchorsDictionary is null)
            {
                InitializeVisualAnchorDictionary();
            }

            return _trainVisualAnchorsDictionary!;
        }
    }

    /// <summary>The anchors for each kind of boost. The thunder drive needs none.</summary>
    public Dictionary<GameEnums.eBoostTypes, Dictionary<TrainBoostVFX.eBoostAnchor, Transform?>> BoostAnchorsDictionary
    {
        // Boosts without an entry make the indexer throw, so a caller that may ask for any boost
        // should use TryGetValue.
        get
        {
            if (_boostTypesCustomAnchorDictionary is null)
            {
                InitializeBoostAnchorDictionary();
            }

            return _boostTypesCustomAnchorDictionary!;
        }
    }

    /// <summary>Creates the materials, and initialises the animations and effects.</summary>
    /// <param name="trainController">The train's controller; null for wagons and in menus.</param>
    public virtual void Init(TrainController? trainController)
    {
        // Rebuilt even if they exist, to pick up anchors assigned since an earlier lookup.
        InitializeAnchorDictionaries();
        // Stored before the material is set below, since SetTrainMaterial uses it to find the
        // wagons.
        _trainController = trainController;
        // The first renderer's material stands for the whole model: the other renderers in the
        // list get the same copy. With no renderer or no material, no copies are made here.
        if (_trainRenderers.Count > 0 && _trainRenderers[0].SharedMaterial.OrNull() is { } authored)
        {
            DestroyMaterials();
            _sharedMaterialCopy = new Material(authored) { IsOwned = true };
            // Copied from the first copy, so the two differ at most in their shader.
            _unlitMaterialCopy = new Material(_sharedMaterialCopy) { IsOwned = true };
            if (ApplicationServices.Instance.TrainResourcesService.TrainVisualUnlitShader.OrNull() is { } unlit)
            {
                _unlitMaterialCopy.Shader = unlit;
            }

            SetTrainMaterial(_sharedMaterialCopy);
        }

        // The controllers come last, when the anchors and materials are in place for the effects
        // controller, which receives this visual.
        TrainAnimationController?.Init();
        TrainHeightController?.Init();
        TrainVFXController?.Init(this, trainController);
    }

    public virtual void Reset()
    {
        TrainAnimationController?.Reset();
        TrainHeightController?.Reset();
        TrainVFXController?.Reset();
        // Goes through SetTrainMaterial too, so the wagons of a driven train get this train's
        // material again.
        RevertMaterial();
    }

    /// <summary>Sets the material of the train and its wagons. Has no effect before <see cref="Init"/>.</summary>
    public void SetTrainMaterial(Material? material)
    {
        // Without an own copy, RevertMaterial would have nothing to return to, so no material is
        // changed at all.
        if (_sharedMaterialCopy == null)
        {
            return;
        }

        Dress(this, material);
        // Wagons are found only through the controller, so this part is skipped for a visual that
        // was initialised with null. They show this train's material instance in place of their
        // own copy.
        if (_trainController != null)
        {
            foreach (var wagon in _trainController.Wagons)
            {
                if (wagon.TrainVisual is { } visual)
                {
                    Dress(visual, material);
                }
            }
        }

        static void Dress(TrainVisual visual, Material? material)
        {
            foreach (var renderer in visual._trainRenderers)
            {
                renderer.SharedMaterial = material;
            }
        }
    }

    public void RevertMaterial() => SetTrainMaterial(_sharedMaterialCopy);

    /// <summary>
    /// If no unlit shader was available during Init, this copy still has the ordinary shader and
    /// the look stays the same.
    /// </summary>
    public void SetToUnlit() => SetTrainMaterial(_unlitMaterialCopy);

    /// <summary>Returns a copy of the train's own material. The caller owns it.</summary>
    public Material? DuplicateTrainMaterial() =>
        _sharedMaterialCopy == null ? null : new Material(_sharedMaterialCopy) { IsOwned = true };

    /// <summary>
    /// Couples copies of the train's wagons behind it. Its wheel controller then turns the wagons' wheels, too.
    /// </summary>
    public void InstantiateWagonsForMenus(GameEnums.eTrainIDs id)
    {
        // Moves down the row as wagons are added: the first hangs on the train's back anchor, the
        // second on the first wagon's back anchor, and so on. Each is a child of the one before,
        // so moving the train moves them all.
        var coupling = TrainVisualAnchorsDictionary[eTrainVisualAnchors.BACK];
        // The service reuses this list, so nothing in the loop may request wagons again: that
        // would change the list during its enumeration. It is empty if the wagons have not been
        // loaded, and then nothing is coupled.
        foreach (var wagon in ApplicationServices.Instance.TrainResourcesService.GetTrainWagonVisualInstances(id))
        {
            // Has to precede the end of the loop body, because it fills the wagon's
            // WheelAnimatorList, which is copied there.
            wagon.Init(null);
            wagon.Transform.SetParent(coupling);
            wagon.Transform.LocalPosition =
                wagon._frontAnchor == null ? Vector3.Zero : wagon._frontAnchor.LocalPosition;
            coupling = wagon.TrainVisualAnchorsDictionary[eTrainVisualAnchors.BACK];
            if (
                TrainAnimationController?.WheelController is { } wheels
                && wagon.TrainAnimationController?.WheelController is { } wagonWheels
            )
            {
                wheels.WheelAnimatorList.AddRange(wagonWheels.WheelAnimatorList);
            }
        }
    }

    public void InitializeAnchorDictionaries()
    {
        InitializeVisualAnchorDictionary();
        InitializeBoostAnchorDictionary();
    }

    /// <summary>
    /// Covers each value of the enum, so a lookup with a defined value gives a transform or null
    /// but does not throw.
    /// </summary>
    public void InitializeVisualAnchorDictionary() =>
        _trainVisualAnchorsDictionary = new()
        {
            [eTrainVisualAnchors.NONE] = Transform,
            [eTrainVisualAnchors.BACK] = _backAnchor,
            [eTrainVisualAnchors.BODY_ANIMATION_ANCHOR] = _bodyAnimationAnchor,
            [eTrainVisualAnchors.CENTER] = _centerAnchor,
            [eTrainVisualAnchors.FOLLOW_TARGET] = _followTargetAnchor,
            [eTrainVisualAnchors.FRONT] = _frontAnchor,
            [eTrainVisualAnchors.FRONT_GROUND_ANCHOR] = _frontGroundAnchor,
            [eTrainVisualAnchors.TOP] = _topAnchor,
        };

    /// <summary>
    /// The inner keys differ by boost: FLASH_FIRE has one anchor for each side and no DEFAULT,
    /// while the others have only DEFAULT. SHOOTING_STAR and WHIRLY_WIND share a transform.
    /// </summary>
    public void InitializeBoostAnchorDictionary() =>
        _boostTypesCustomAnchorDictionary = new()
        {
            [GameEnums.eBoostTypes.SHOOTING_STAR] = new()
            {
                [TrainBoostVFX.eBoostAnchor.DEFAULT] = _shootingStarAnchor,
            },
            [GameEnums.eBoostTypes.WHIRLY_WIND] = new() { [TrainBoostVFX.eBoostAnchor.DEFAULT] = _shootingStarAnchor },
            [GameEnums.eBoostTypes.WHEELIE_SURF] = new() { [TrainBoostVFX.eBoostAnchor.DEFAULT] = _waterFloatAnchor },
            [GameEnums.eBoostTypes.FLASH_FIRE] = new()
            {
                [TrainBoostVFX.eBoostAnchor.FIRE_BOOST_LEFT_WHEEL] = _fireBoostLeftWheelAnchor,
                [TrainBoostVFX.eBoostAnchor.FIRE_BOOST_RIGHT_WHEEL] = _fireBoostRightWheelAnchor,
            },
        };

    protected override void OnDestroyed()
    {
        _trainVisualAnchorsDictionary = null;
        _boostTypesCustomAnchorDictionary = null;
        DestroyMaterials();
    }

    /// <summary>
    /// Meant for the two copies made by Init; the model's authored material may be in use by other
    /// copies of the same template.
    /// </summary>
    private void DestroyMaterials()
    {
        Destroy(_sharedMaterialCopy);
        Destroy(_unlitMaterialCopy);
    }
}
