/*
 * Plays the celebration as a chain of tween sequences and timers. Init prepares the materials and
 * hides the effects, and must run before StartEvolutionPayoff, which shows the old look, counts
 * the last win and brings in the large card. StartParticlePhase then streams particles and turns
 * that card white; its completed flash starts _timer, which leads to Reveal. Reveal changes the
 * look and has PlayVoiceOvers start _endingTimer, whose end calls Close. The timers advance only
 * through Update, so this component must be updated throughout.
 */
using System.Globalization;
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.CharacterCard;

namespace Zipvale.Game;

/// <summary>
/// Celebrates a card's new look over the darkened map: particles stream from the small card to a large one, which turns
/// white and comes back changed. Then the game returns to the main menu.
/// </summary>
public sealed class CardEvolutionSequence : Component
{
    public const float ENDING_SEQUENCE_DURATION = 2;
    public const float WHITE_FLASH_WAIT_DURATION = 1;
    public const float WHITE_FLASH_HIDE_DURATION = 1;
    public const float RAY_ROTATION_DURATION = 10;
    public const float TRAIN_UPGRADED_DURATION = 1;
    public const float PAYOFF_CARD_TWEEN_DURATION = 0.35f;
    public const float LARGE_CARD_INITIAL_SCALE_PERCENT = 0.75f;
    public const float NUMBER_SCALE_DURATION = 0.2f;
    public const float DARK_QUAD_TARGET_ALPHA = 0.75f;
    public const float PULSE_SCALE_DURATION = 1;
    public const float PULSE_SCALE_MULTIPLYER = 40;
    public const string SPECIAL_TEXT_SPRITE_EVOLVED = "EVOLVED__";

    public static readonly Vector3 FULL_Z_ROTATION = new(0, 0, 360);

    private const float ShakeDuration = 6.5f;
    private const float WhiteFlashDuration = 5;
    /// <summary>
    /// In seconds: the longest wait for the voice lines before Close runs anyway.
    /// </summary>
    private const float LongestSpeech = 30;

    /// <summary>
    /// 0.25 on each axis. It is taken off the large card's scale at the start and added back during
    /// the particle phase, so a card of scale 1 goes to 0.75 and returns to 1.
    /// </summary>
    private static readonly Vector3 s_cardGrowth = new(1 - LARGE_CARD_INITIAL_SCALE_PERCENT);

    /// <summary>Parent of the large card, above the screen.</summary>
    internal Transform _cardAnchor = null!;

    /// <summary>Holds the side panel's card.</summary>
    internal Transform _smallCardAnchor = null!;
    internal Transform _numberCenterAnchor = null!;
    internal Transform _uiPanelOffscreeenAnchor = null!;
    internal Transform _cardOnScreenAnchor = null!;
    internal Transform _trainUpgradedStartAnchor = null!;
    internal Transform _trainUpgradedEndAnchor = null!;
    internal List<Transform> _lineTrailPath = [];
    internal MissionMap _missionMap = null!;
    internal ParticleEmitter _starParticles = null!;
    internal ParticleEmitter _starParticlesBurst = null!;
    internal ParticleEmitter _sparkParticles = null!;
    internal ParticleEmitter _trainUpgradedSparkles = null!;
    internal ParticleEmitter _trainUpgradedSparks = null!;
    internal ParticleEmitter _cardStreamParticles = null!;
    internal ParticleEmitter _lineTrailParticles = null!;
    internal ParticleEmitter _smallCardParticles = null!;
    internal ParticleEmitter _smallCardParticleExplosion = null!;
    internal ParticleEmitter _numberParticleExplosion = null!;

    /// <summary>Covers the large card while it is white.</summary>
    internal ParticleEmitter _whiteCardParticles = null!;
    internal ParticleAttractor _particleStreamAttractor = null!;
    internal ParticleAttractor _particleBurstAttractor = null!;
    internal ParticleAttractor _particleTrailAttractor = null!;
    internal Renderer _rayOfLightWhite = null!;
    internal Renderer _rayOfLightBlue = null!;
    internal Renderer _payoffDarkenQuadRenderer = null!;
    internal Transform _pulse = null!;
    internal Color _blueRayColor;
    internal AudioClip? _upgradeSFX;
    internal SceneObject? _specialUITextContainer;
    internal TavroSprite? _trainSpecialNameSprite;
    internal TavroSprite? _trainSpecialStatusTextSprite;
    internal BoxCollider? _specialNameBoundCollider;
    internal BoxCollider? _specialStatusBoundCollider;

    /// <summary>
    /// Copies made by Init and ShowCaption, so that tint, fade and clipping are set on them. This
    /// component owns them and destroys them in OnDestroyed.
    /// </summary>
    private readonly List<Material> _ownedMaterials = [];
    /// <summary>
    /// The pause between the completed white flash and Reveal.
    /// </summary>
    private readonly Timer _timer = new(WHITE_FLASH_WAIT_DURATION) { IsHandlingPauseManager = true };
    private readonly Timer _endingTimer = new(ENDING_SEQUENCE_DURATION) { IsHandlingPauseManager = true };
    /// <summary>
    /// Used as a stopwatch: nothing waits for its end, and Close reports its TimeSpent.
    /// </summary>
    private readonly Timer _durationTimer = new(9999) { IsHandlingPauseManager = true };
    private CharacterCard _card = null!;
    private GameEnums.eTrainIDs _playerTrainId;
    private Material _darkQuadMaterialCopy = null!;
    /// <summary>
    /// The end anchor's place before Init moves it onto the start anchor; ShowCaption needs it as
    /// the goal of the uncovering.
    /// </summary>
    private Vector3 _cachedTrainUpgradedEndPos;

    private MissionSelectionUI Panel => _missionMap.MissionMapUI;

    public void Init(GameEnums.eTrainIDs trainId)
    {
        _playerTrainId = trainId;
        // The blue ray takes a copy of the white ray's material, because the tint set next would
        // otherwise colour both.
        _rayOfLightBlue.SharedMaterial = _ownedMaterials.AddCopy(_rayOfLightWhite.SharedMaterial!);
        _rayOfLightBlue.SharedMaterial.SetColor(GameConstants.ShaderRelated.TINT_COLOR_PROPERTY, _blueRayColor);
        _rayOfLightWhite.SceneObject.SetActive(false);
        _rayOfLightBlue.SceneObject.SetActive(false);
        _pulse.SceneObject.SetActive(false);
        _cachedTrainUpgradedEndPos = _trainUpgradedEndAnchor.Position;
        _trainUpgradedEndAnchor.Position = _trainUpgradedStartAnchor.Position;
        _specialUITextContainer.OrNull()?.SetActive(false);
        _darkQuadMaterialCopy = _ownedMaterials.AddCopyFor(_payoffDarkenQuadRenderer);
    }

    protected override void Update()
    {
        base.Update();
        _timer.Update();
        _endingTimer.Update();
        _durationTimer.Update();
    }

    /// <summary>The tweens need no clean-up: they end with the objects that they move.</summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _ownedMaterials.DestroyAll();
    }

    /// <summary>Expects touches to be off, and switches them on again at its end.</summary>
    public void StartEvolutionPayoff()
    {
        _card = SceneObject.Copy(
            Resources.Require<CharacterCard>(GameConstants.CHARACTER_CARD_PREFAB_PATH),
            _cardAnchor
        );
        _card.Transform.LocalScale -= s_cardGrowth;
        _card.Initalize(_playerTrainId);
        // The card comes up with the look already reached, so it is set back one step here,
        // without telemetry. Reveal's call to Evolve then brings the new look before the player's
        // eyes.
        var before = Previous(_card.GetCurrentCharacterEvolution());
        _card.EvolveTo(before, triggerTelemetry: false);
        _card.Transform.LocalPosition = Vector3.Zero;
        _card.OnWhiteFlashComplete += _timer.Start;
        (_timer.OnDone, _endingTimer.OnDone) = (Reveal, Close);
        _durationTimer.Start();
        // If the game was closed before this celebration, the panel counts towards the look after this one.
        var required = MissionSelectionUI.EVOLUTION_TO_REQUIRED_RACES_WON[before];
        // One win short of the goal, such as 4 of 5, so that CountLastWin can fill it on screen.
        Panel.SetupText(required - 1, required);
        // The small card must stay when the panel slides out. The panel's parent keeps it at the side of the screen.
        Panel.ReparentCard(Panel.Transform.Parent!);
        Telemetry.Character_Evolution(_playerTrainId.ToString());

        var (count, dark) = (Panel.DefeatedRivalText, _darkQuadMaterialCopy);
        // The size is read before the tweens run, since they shrink the number to 0 and
        // CountLastWin has to restore it.
        var (number, size) = (count.Text.Transform, count.Text.Transform.LocalScale);
        _payoffDarkenQuadRenderer.IsEnabled = true;
        // Steps run one after another and add up to 6.45 seconds: 5 pauses of 1, 3 moves of 0.35
        // and 2 scalings of 0.2. StartParticlePhase comes last because it reads the position the
        // large card has reached by then.
        new Sequence(this)
            .Append(
                Tweens.Color(
                    () => dark.Color,
                    color => dark.Color = color,
                    dark.Color.WithAlpha(DARK_QUAD_TARGET_ALPHA),
                    PAYOFF_CARD_TWEEN_DURATION
                )
            )
            .AppendInterval(1)
            .AppendCallback(() => count.SetShadowActive(false))
            .Append(number.ScaleTo(size * 1.5f, NUMBER_SCALE_DURATION).SetEase(Ease.Linear))
            .AppendInterval(1)
            .Append(number.ScaleTo(0, NUMBER_SCALE_DURATION).SetEase(Ease.OutExpo))
            .AppendCallback(() => CountLastWin(size))
            .AppendInterval(1)
            .Append(
                Panel
                    .Transform.MoveLocalXTo(_uiPanelOffscreeenAnchor.Position.X, PAYOFF_CARD_TWEEN_DURATION)
                    .SetEase(Ease.OutExpo)
            )
            .AppendInterval(1)
            .AppendCallback(static () => AudioManager.Instance.PlaySFX("ZVL2_CardUpgrade_Update_Card_Drop"))
            .Append(
                _cardAnchor
                    .MoveLocalYTo(_cardOnScreenAnchor.Position.Y, PAYOFF_CARD_TWEEN_DURATION)
                    .SetEase(Ease.OutBack)
            )
            .AppendInterval(1)
            .AppendCallback(StartParticlePhase);
    }

    /// <summary>
    /// Runs while the number is scaled to 0, so the text changes unseen and then appears at full
    /// size under the explosion. The explosion takes x and y from the anchor but keeps its own z.
    /// </summary>
    private void CountLastWin(Vector3 numberScale)
    {
        Panel.DefeatedRivalText.Text.Transform.LocalScale = numberScale;
        Panel.DefeatedRivalText.SetShadowActive(true);
        Panel.SetupText(Panel.TotalRivals, Panel.TotalRivals);
        PlayAt(
            _numberParticleExplosion,
            _numberCenterAnchor.Position with
            {
                Z = _numberParticleExplosion.Transform.Position.Z,
            }
        );
    }

    private void StartParticlePhase()
    {
        // Both points take x and y from a card and z from an emitter, so the effects stay at their
        // own depth instead of the card's.
        var target = _card.Transform.Position with { Z = _smallCardParticleExplosion.Transform.Position.Z };
        var source = Panel.Card.Transform.Position with { Z = _smallCardParticles.Transform.Position.Z };
        // The trail ends 50 units short of the large card's centre on the x axis.
        Vector3[] trail = [.. _lineTrailPath.Select(static node => node.Position), target - new Vector3(50, 0, 0)];

        AudioManager.Instance.PlaySFX("ZVL2_CardUpgrade_Update_Twinkle_Pop");
        PlayAt(_cardStreamParticles, source);
        Attract(_particleStreamAttractor, target);
        _card.DoShake(ShakeDuration, null);
        Panel.Card.DoShake(ShakeDuration, null);
        // Times count from the start of this phase. The small card shrinks until 4.5, when
        // BurstSmallCard hides it. The large card grows from 2 to 8.5. The flash starts at 2.5 and
        // is given 5 seconds, and _timer adds 1, so Reveal is due at 8.5 as well, just as the
        // growth ends. A change to one of these durations must keep them in step.
        new Sequence(this)
            .Insert(0, _smallCardAnchor.ScaleTo(-0.15f, 4.5f).SetRelative())
            .Insert(0.5f, _particleBurstAttractor.Transform.MoveTo(target, 2))
            .InsertCallback(1, () => PlayAt(_lineTrailParticles, source))
            .Insert(1, _particleTrailAttractor.Transform.FollowPath(trail, 4))
            .Insert(2, _card.Transform.ScaleTo(s_cardGrowth, ShakeDuration).SetRelative())
            .InsertCallback(2.5f, () => _card.StartWhiteFlash(fadeToWhite: true, WhiteFlashDuration))
            .InsertCallback(4.5f, () => BurstSmallCard(source, target))
            .InsertCallback(5.8f, () => _whiteCardParticles.Play());
    }

    /// <summary>
    /// The explosion starts before the small card is switched off, which covers its disappearance.
    /// The attractor then draws the burst towards the large card.
    /// </summary>
    private void BurstSmallCard(Vector3 source, Vector3 target)
    {
        PlayAt(_smallCardParticleExplosion, source);
        Panel.SetCardActive(false);
        Attract(_particleBurstAttractor, target);
        AudioManager.Instance.PlaySFX("ZVL2_CardUpgrade_Update_Evolve");
    }

    /// <summary>
    /// Fades the white away while the look changes beneath it. Evolve must come before
    /// PlayVoiceOvers and the FOIL check, as both read CurrentEvolution, and before the fade has
    /// uncovered the card.
    /// </summary>
    private void Reveal()
    {
        _card.StartWhiteFlash(fadeToWhite: false, WHITE_FLASH_HIDE_DURATION);
        _cardStreamParticles.SceneObject.SetActive(false);
        _smallCardParticleExplosion.SceneObject.SetActive(false);
        _whiteCardParticles.StopEmitting();
        ShowRay(_rayOfLightWhite, FULL_Z_ROTATION);
        ShowRay(_rayOfLightBlue, -FULL_Z_ROTATION);
        _starParticles.Play();
        _starParticlesBurst.Play();
        _sparkParticles.Play();
        _pulse.SceneObject.SetActive(true);
        // The pulse grows to 40 times its size within a second and is then hidden.
        _pulse
            .ScaleTo(_pulse.LocalScale * PULSE_SCALE_MULTIPLYER, PULSE_SCALE_DURATION)
            .OnComplete(() => _pulse.SceneObject.SetActive(false));
        _card.Evolve();
        // The mark of an unseen evolution is kept until the new look is shown, so closing the game
        // earlier leaves it in place.
        SaveManager.Instance.Remove(MissionMap.GetFormattedSaveKey(_playerTrainId, MissionMap.UnseenEvolutionKey));
        ShowCaption();
        PlayVoiceOvers();
        if (_card.CurrentEvolution == eCharacterEvolution.FOIL)
        {
            SaveManager.Instance.Save(
                GameConstants.SavingManagerRelated.FOIL_UPSELL_CHARACTER_NAME,
                GameConstants.TRAIN_IDS_TO_CHARACTER_NAME[_playerTrainId]
            );
        }
    }

    private void ShowCaption()
    {
        var (name, status) = (_trainSpecialNameSprite, _trainSpecialStatusTextSprite);
        // The caption is optional: if one of its three objects is missing, its sound and sparkles
        // are left out too, and the rest of Reveal goes on. Missing colliders merely skip the
        // fitting.
        if (name == null || status == null || _specialUITextContainer == null)
        {
            return;
        }

        TrainCaption.LoadPictures(_playerTrainId, name, status);
        status.SwitchSprite(SPECIAL_TEXT_SPRITE_EVOLVED + TrainCaption.Language);
        var nameMaterial = _ownedMaterials.AddCopyFor(name.MeshRenderer!);
        var statusMaterial = _ownedMaterials.AddCopyFor(status.MeshRenderer!);
        TrainCaption.MakeClippable(nameMaterial);
        _specialUITextContainer.SetActive(true);
        if (_specialNameBoundCollider != null && _specialStatusBoundCollider != null)
        {
            TrainCaption.Fit(
                name.MeshRenderer!,
                _specialNameBoundCollider,
                status.MeshRenderer!,
                _specialStatusBoundCollider
            );
        }

        AudioManager.Instance.PlaySFX(_upgradeSFX);
        _trainUpgradedSparkles.Play();
        _trainUpgradedSparks.Play();
        // The end anchor still stands at the start, where Init put it, so the true end is passed
        // separately. The sparkles run for as long as the uncovering.
        TrainCaption
            .Uncover(
                nameMaterial,
                statusMaterial,
                _trainUpgradedStartAnchor,
                _trainUpgradedEndAnchor,
                _cachedTrainUpgradedEndPos,
                TRAIN_UPGRADED_DURATION
            )
            .OnComplete(() =>
            {
                _trainUpgradedSparkles.StopEmitting();
                _trainUpgradedSparks.StopEmitting();
            });
    }

    /// <summary>
    /// Decides when Close runs. Without voice, _endingTimer keeps its 2 seconds. With voice, it is
    /// started with 30, and the end of the last line restarts it with 2.
    /// </summary>
    private void PlayVoiceOvers()
    {
        if (!AudioManager.Instance.IsVOEnabled)
        {
            _endingTimer.Start();
            return;
        }

        string[] lines = _card.CurrentEvolution switch
        {
            eCharacterEvolution.SILVER =>
            [
                "CARD_EVOLUTION_SILVER_1",
                "CARD_EVOLUTION_SILVER_2",
                "CARD_EVOLUTION_SILVER_3",
            ],
            eCharacterEvolution.FOIL => ["CARD_EVOLUTION_FOIL_1", "CARD_EVOLUTION_FOIL_2"],
            _ => ["CARD_EVOLUTION_GOLD_1", "CARD_EVOLUTION_GOLD_2", "CARD_EVOLUTION_GOLD_3"],
        };
        // Touches are off: a last line that is stopped or missing must not block the game here.
        _endingTimer.Start(LongestSpeech);
        Array.ForEach(lines[..^1], static line => CustomVOController.PlayVoiceOverQueuedOnce(line));
        CustomVOController.PlayVoiceOverQueuedOnce(lines[^1], _ => _endingTimer.Start(ENDING_SEQUENCE_DURATION));
    }

    /// <summary>
    /// Reports the evolution, then gives control back. Touches are switched on before the flow
    /// leaves for the main menu, and no other method of this class does so.
    /// </summary>
    private void Close()
    {
        var progress = ApplicationServices.Instance.CharactersService.CharacterDatas.GetData(_playerTrainId)!;
        Telemetry.Close_level_up(
            Lower(_playerTrainId),
            Lower(Previous(_card.CurrentEvolution)),
            Lower(_card.CurrentEvolution),
            Decimal((int)_durationTimer.TimeSpent),
            Decimal(progress.CogPiecesCollected / GearProgression.MAX_COG_PIECES),
            Decimal(progress.CogPiecesToNextTier() / GearProgression.MAX_COG_PIECES)
        );
        TouchManager.Instance.IsHandlingTouches = true;
        FlowManager.Instance.TriggerAction(GameConstants.GO_TO_MAIN_MENU);

        static string Lower(Enum value) => value.ToString().ToLowerInvariant();
        static string Decimal(int value) => value.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// Relies on the looks having consecutive values in ascending order. COPPER has nothing before
    /// it and returns itself.
    /// </summary>
    private static eCharacterEvolution Previous(eCharacterEvolution evolution) =>
        evolution == eCharacterEvolution.COPPER ? evolution : evolution - 1;

    /// <summary>
    /// Turns without end at even speed, one round in 10 seconds. Reveal passes opposite turns for
    /// the two rays, so they cross each other.
    /// </summary>
    private static void ShowRay(Renderer ray, Vector3 turn)
    {
        ray.SceneObject.SetActive(true);
        ray.Transform.TurnBy(turn, RAY_ROTATION_DURATION).SetEase(Ease.Linear).SetLoops(-1);
    }

    /// <summary>
    /// Moves the emitter before it plays, so that the first particles already come from the new
    /// place.
    /// </summary>
    private static void PlayAt(ParticleEmitter particles, Vector3 position)
    {
        particles.Transform.Position = position;
        particles.Play();
    }

    private static void Attract(ParticleAttractor attractor, Vector3 position) =>
        (attractor.Transform.Position, attractor.Enabled) = (position, true);
}
