using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameConstants;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>
/// The screen after a won mission: the pieces go into the wheel, and a cog that they complete is placed on a stat. The
/// screen has no back button, because a full wheel is saved only once its cog is placed.
/// </summary>
public class CardEvolutionSceneView : ZVLView
{
    /// <summary>For developers: this parameter fills the wheel.</summary>
    public const string FORCE_UPGRADE_KEY = "Force_Upgrade";
    public const string PAYOFF_TRAIN_CAMERA_PARAMETER = "PAYOFF_TRAIN_CAMERA_PARAMETER";

    /// <summary>The parameter that tells the map whether the card has earned a new look.</summary>
    public const string SHOULD_EVOLVE_CARD = MissionSelectionView.SHOULD_EVOLVE_CARD_KEY;

    private static readonly Vector3 s_trainPositionWithoutRace = new(-200, -125, -500);

    internal CogUpgradeSequence _cogUpgradeSequence = null!;
    internal CogPayoff _cogPayoff = null!;
    internal PayoffLaser _payoffLaser = null!;
    internal Transform _cardOffscreenAnchor = null!;
    internal AudioClip? _cardEvolutionMusic;

    private bool _shouldEvolveCard;

    public CharacterCard? Card { get; private set; }

    private static GameStatusService Status => ApplicationServices.Instance.GameStatusService;

    private static AudioService Audio => ApplicationServices.Instance.AudioService;

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        HubButton.ReloadConfiguration();
        var rig = (GetParameter(PAYOFF_TRAIN_CAMERA_PARAMETER) as PayoffTrainCamera).OrNull();
        rig.OrNull()?.Transform.SetParent(Transform);
        InitPayoff(parameters?.ContainsKey(FORCE_UPGRADE_KEY) == true, rig);

        Audio.StopMusic();
        if (_cardEvolutionMusic != null)
        {
            Audio.PlayMusic(_cardEvolutionMusic, fadeIn: true, forcePlay: true);
        }

        if (rig != null)
        {
            rig.WhiteScreenController.OnCompleteCallback = OnWhiteScreenHidden;
            rig.OnCardPayoffReady();
        }

        FirstPlaySteps.Log(eTelemetryFtuxSteps.PAYOFF_STARTED);
    }

    protected override void OnFocusGain()
    {
        base.OnFocusGain();
        HubButton.ReloadConfiguration();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        CleanUp();
    }

    /// <summary>
    /// Prepares the sequence. If there is a camera rig from the race, the sequence starts when the rig's white backdrop
    /// has faded out, otherwise at once.
    /// </summary>
    public void InitPayoff(bool forceUpgrade, PayoffTrainCamera? payoffTrainCamera)
    {
        var train = Status.TrainAwaitingPayoff == eTrainIDs.NONE ? eTrainIDs.OLKA : Status.TrainAwaitingPayoff;
        var rig = payoffTrainCamera.OrNull() ?? CreateRig(train);
        if (rig == null)
        {
            return;
        }

        LoadCard(train);
        _cogUpgradeSequence.Init(Card!, OnCogUpgradeDone);
        _cogPayoff.Init(Card!, train, OnCogPayoffDone, rig, forceUpgrade);
        _payoffLaser.Init();
        if (payoffTrainCamera == null)
        {
            StartShow();
        }
    }

    public void LoadCard(eTrainIDs trainId)
    {
        Card = CogPayoff.LoadCard(trainId, _cardOffscreenAnchor);
        Card.IsCardHighlighted = true;
    }

    public void OnWhiteScreenHidden(bool isHidden, WhiteScreenController whiteScreenController)
    {
        if (isHidden)
        {
            StartShow();
        }
    }

    public void OnCogPayoffDone(bool shouldUpgrade)
    {
        _payoffLaser.StopLaser();
        if (shouldUpgrade)
        {
            _cogUpgradeSequence.StartSequence();
        }
        else
        {
            CloseScene();
        }
    }

    public void OnCogUpgradeDone(bool shouldEvolve)
    {
        _shouldEvolveCard = shouldEvolve;
        CloseScene();
    }

    public void CloseScene()
    {
        (Status.CurrentMissionReward, Status.TrainAwaitingPayoff) = (0, eTrainIDs.NONE);
        Audio.StopMusic();
        FirstPlaySteps.Log(eTelemetryFtuxSteps.PAYOFF_COMPLETED);
        if (!Status.IsSinglePlayer)
        {
            FlowManager.Instance.TriggerAction(GO_TO_TWO_PLAYER_SELECTION, null, null, LoadMode.Additive);
            return;
        }

        FirstPlaySteps.Log(eTelemetryFtuxSteps.RETURN_TO_MISSION_MAP);
        if (!SaveManager.Instance.Load(SavingManagerRelated.TELEMETRY_FTUX_COMPLETED_KEY, false))
        {
            Telemetry.FTUX_Solo_Completed();
            SaveManager.Instance.Save(SavingManagerRelated.TELEMETRY_FTUX_COMPLETED_KEY, true);
        }

        FlowManager.Instance.TriggerAction(
            GO_TO_MISSION_SELECTION,
            new() { [SHOULD_EVOLVE_CARD] = _shouldEvolveCard },
            null,
            LoadMode.Additive
        );
    }

    public void CleanUp()
    {
        Card = null;
        _cogPayoff.Cleanup();
        _payoffLaser.CleanUp();
    }

    private PayoffTrainCamera? CreateRig(eTrainIDs train)
    {
        if (Resources.Load<PayoffTrainCamera>(PayoffTrainCamera.TemplatePath).OrNull() is not { } template)
        {
            return null;
        }

        var rig = SceneObject.Copy(template, Transform);
        var visual = SceneObject.Copy(Resources.Require<TrainVisual>(TRAIN_IDS_TO_TRAIN_VISUALS_PREFAB_PATH[train]));
        rig.Init(visual);
        visual.Transform.Position = s_trainPositionWithoutRace;
        return rig;
    }

    private void StartShow()
    {
        _payoffLaser.StartLaser(0);
        _cogPayoff.StartPayoffSequence();
    }
}
