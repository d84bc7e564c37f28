/*
 * Runs the closing act of a confirmed upgrade. When the panel has hidden, OnPanelHidden sends the
 * card to the centre and fades in the control of the upgraded stat; the card's arrival calls
 * Celebrate, which starts the banner, the control's own animation and the timer that leads to
 * EndSequence. InitCelebration has to place and fill the controls before that. The stat in
 * _statCogWasPlaceIn picks the control in both OnPanelHidden and Celebrate, so the two switches
 * must cover the same stats.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.CharacterCard;

namespace Zipvale.Game;

/// <summary>After the checkmark: the card flies in, and the upgraded control is presented under a banner.</summary>
public partial class CogUpgradeSequence
{
    public const string LOCALIZATION_STARTING_SPEED_UP = "TXT_STARTING_SPEED_UP";
    public const string LOCALIZATION_ACCELERATION_UP = "TXT_ACCELERATION_UP";
    public const string LOCALIZATION_BOOST_UP = "TXT_BOOST_UP";
    /// <summary>
    /// The start of a sprite name, to which RevealBanner adds the caption's language.
    /// </summary>
    public const string SPECIAL_TEXT_SPRITE_UPGRADE = "UPGRADED_ _";
    public const float ENTRANCE_DURATION = 1;
    public const float ENDING_SEQUENCE_DURATION = 6.5f;
    public const float TRAIN_UPGRADED_DURATION = 1;

    internal Transform _panelVisibleAnchor = null!;
    internal Transform _cardCenterOfScreenAnchor = null!;
    internal Transform _boostPanelShowAnchor = null!;
    internal Transform _goPanelShowAnchor = null!;
    internal Transform _tachometerPanelShowAnchor = null!;
    internal BoostButtonPanel _boostButtonPanel = null!;
    internal GoButtonPanel _goButtonPanel = null!;
    internal TachometerUpgradePanel _tachometerUpgradePanel = null!;
    internal AudioClip? _moveCardForUpgradeSFX;
    internal AudioClip? _cardEvolutionSFX;
    internal Transform _trainUpgradedStartAnchor = null!;
    internal Transform _trainUpgradedEndAnchor = null!;
    /// <summary>
    /// The container and the two sprites below may be missing; RevealBanner needs all three.
    /// </summary>
    internal SceneObject? _specialUITextContainer;
    internal TavroSprite? _trainSpecialNameSprite;
    internal TavroSprite? _trainSpecialStatusTextSprite;
    internal ParticleEmitter _trainUpgradedSparkles = null!;
    internal ParticleEmitter _trainUpgradedSparks = null!;
    internal BoxCollider _specialNameBoundCollider = null!;
    internal BoxCollider _specialStatusBoundCollider = null!;
    internal AudioClip? _upgradeSFX;
    internal LocalizedText _upgradedText = null!;

    /// <summary>
    /// Starts when the card lands, so the 6.5 seconds do not include the flight of 1 second.
    /// </summary>
    private readonly Timer _endingSequenceTimer = new(ENDING_SEQUENCE_DURATION) { IsHandlingPauseManager = true };
    private Tween? _cardTweener;
    private Tween? _trainUpgradedTweener;

    /// <summary>
    /// Fills the controls with the stats as they are when this runs. For the boost, Celebrate reads
    /// the stat again later to get the new level.
    /// </summary>
    private void InitCelebration()
    {
        _specialUITextContainer.OrNull()?.SetActive(false);
        _goButtonPanel.Transform.Position = _goPanelShowAnchor.Position;
        _boostButtonPanel.Transform.Position = _boostPanelShowAnchor.Position;
        _tachometerUpgradePanel.Transform.Position = _tachometerPanelShowAnchor.Position;
        _boostButtonPanel.Init(_characterData);
        _goButtonPanel.Init(_characterData.CurrentAccelerationStat);
        _tachometerUpgradePanel.InitializeMeter(_characterData.CurrentStartingSpeedStat);
        _upgradedText.SceneObject.SetActive(false);
    }

    public void OnPanelHidden(bool isHidden, EliteUIPanel panel)
    {
        // The panel also calls this when it hides itself at the start of the screen.
        if (!isHidden || !_isConfirmed)
        {
            return;
        }

        var card = _card.Transform;
        // The parent changes before the scale is set, because the local scale counts relative to
        // the new parent.
        card.SetParent(_panelVisibleAnchor);
        card.LocalScale = Vector3.One;
        _cardTweener = card.MoveTo(_cardCenterOfScreenAnchor.Position, ENTRANCE_DURATION)
            .SetEase(Ease.OutBack)
            .OnStart(() => AudioManager.Instance.PlaySFX(_moveCardForUpgradeSFX))
            .OnComplete(Celebrate);
        switch (_statCogWasPlaceIn)
        {
            case eCharacterStat.STARTING_SPEED:
                Present(_tachometerUpgradePanel, LOCALIZATION_STARTING_SPEED_UP);
                break;
            case eCharacterStat.ACCELERATION:
                Present(_goButtonPanel, LOCALIZATION_ACCELERATION_UP);
                break;
            case eCharacterStat.BOOST:
                Present(_boostButtonPanel, LOCALIZATION_BOOST_UP);
                break;
        }

        // Starts along with the card's flight and fades for the same ENTRANCE_DURATION, so the
        // control is due to be fully visible as the card lands.
        void Present(StatUpgradePanel control, string messageKey)
        {
            control.FadeBoostIn(ENTRANCE_DURATION);
            _upgradedText.SceneObject.SetActive(true);
            _upgradedText.SetKey(messageKey);
        }
    }

    private void Celebrate()
    {
        // Compares the evolution stored earlier with the one the train has now. The answer is
        // fixed here and handed to EndSequence when the timer runs out.
        var shouldEvolve = _initialEvolution != _characterData.GetCurrentCharacterEvolution();
        ApplicationServices.Instance.AudioService.StopMusic();
        AudioManager.Instance.PlaySFX(_cardEvolutionSFX);
        _card.DoHover(horizontal: 25, angle: 2.5f, duration: 8, cycles: 2);
        _endingSequenceTimer.OnDone = () => EndSequence(shouldEvolve);
        _endingSequenceTimer.Start();
        RevealBanner();
        // The boost panel is told its new level, because it chooses its clip and parts by level.
        switch (_statCogWasPlaceIn)
        {
            case eCharacterStat.STARTING_SPEED:
                _tachometerUpgradePanel.DoPayoffAnimation();
                break;
            case eCharacterStat.ACCELERATION:
                _goButtonPanel.DoUpgradeSequence();
                break;
            case eCharacterStat.BOOST:
                _boostButtonPanel.AnimateBoost(_characterData.CurrentBoostStat);
                break;
        }

        LogReward();
    }

    private void RevealBanner()
    {
        var (name, status) = (_trainSpecialNameSprite, _trainSpecialStatusTextSprite);
        // Without a complete set of banner objects only the banner is skipped; Celebrate goes on
        // with the control's animation and the telemetry.
        if (_specialUITextContainer == null || name == null || status == null)
        {
            return;
        }

        _specialUITextContainer.SetActive(true);
        TrainCaption.LoadPictures(_card.ID, name, status);
        // The status picture is chosen before the fitting, so that Fit works with the sprite that
        // will be seen.
        status.SwitchSprite(SPECIAL_TEXT_SPRITE_UPGRADE + TrainCaption.Language);
        TrainCaption.Fit(
            name.MeshRenderer!,
            _specialNameBoundCollider,
            status.MeshRenderer!,
            _specialStatusBoundCollider
        );
        _trainUpgradedSparkles.Play();
        _trainUpgradedSparks.Play();
        // The banner is uncovered by clipping its materials between the start and end anchors. The
        // sparkles and sparks begin just before and stop emitting when the uncovering completes.
        _trainUpgradedTweener = TrainCaption
            .Uncover(
                Clipped(name),
                Clipped(status),
                _trainUpgradedStartAnchor,
                _trainUpgradedEndAnchor,
                _trainUpgradedEndAnchor.Position,
                TRAIN_UPGRADED_DURATION
            )
            .OnStart(() => AudioManager.Instance.PlaySFX(_upgradeSFX))
            .OnComplete(() =>
            {
                _trainUpgradedSparkles.StopEmitting();
                _trainUpgradedSparks.StopEmitting();
            });

        // Gives the sprite a material copy of its own, so that clipping does not touch other users
        // of the shared material. The copy is kept in _materialCopies with the others.
        Material Clipped(TavroSprite picture)
        {
            var material = _materialCopies.AddCopyFor(picture.MeshRenderer!);
            TrainCaption.MakeClippable(material);
            return material;
        }
    }

    /// <summary>
    /// Reports the placement with the stats as they stand after it. The count of cogs placed before
    /// is the number of full wheels collected, less the one just used: pieces for three wheels give
    /// 3 - 1 = 2. The duration drops its fraction, so 12.9 seconds are sent as 12.
    /// </summary>
    private void LogReward()
    {
        Telemetry.Get_reward(
            train_improved: _card.ID.ToString().ToLowerInvariant(),
            cog_placement: _statCogWasPlaceIn.ToString().ToLowerInvariant(),
            duration: $"{(int)_durationTimer.TimeSpent}",
            nb_cogs_previous_placed: $"{_characterData.CogPiecesCollected / GearProgression.MAX_COG_PIECES - 1}",
            total_nb_cogs_possible: $"{Stats.Sum(_card.GetMaximum)}",
            total_nb_cogs_possible_accl: $"{_card.GetMaximum(eCharacterStat.ACCELERATION)}",
            total_nb_cogs_possible_speed: $"{_card.GetMaximum(eCharacterStat.STARTING_SPEED)}",
            total_nb_cogs_possible_boost: $"{_card.GetMaximum(eCharacterStat.BOOST)}",
            total_nb_cogs_acceleration: $"{_characterData.CurrentAccelerationStat}",
            total_nb_cogs_speed: $"{_characterData.CurrentStartingSpeedStat}",
            total_nb_cogs_boost: $"{_characterData.CurrentBoostStat}"
        );
    }
}
