/*
 * Runs one card through its looks by taps. Deal writes made-up progress for the train and makes a
 * fresh card from it. A tap then either flips the card or starts a flash to white, whose
 * completion event calls ShowNextLook to change the look while the card is white. The busy flag
 * spans the tap and its animation, so further taps are ignored until a callback clears it.
 */
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Game.CharacterCard;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Showcases;

/// <summary>Shows one card. A tap turns it face up, or gives it the next look; after foil comes copper.</summary>
internal sealed class CardStand : Component
{
    private const float FlashSeconds = 1;

    internal eTrainIDs _train;
    internal eCharacterEvolution _look;
    internal bool _isFaceDown;

    private CharacterCard? _card;
    private bool _isBusy;

    protected override void Start()
    {
        base.Start();
        ShowcaseGame.Start();
        GetComponent<UIButton>()!.ButtonFiredResponse += OnTapped;
        Deal();
    }

    private void Deal()
    {
        var services = ApplicationServices.Instance;
        var progress = services.CharactersService.CharacterDatas.GetData(_train)!;
        // Gives 0, 2 or 4 depending on the train, so that cards differ; foil gets none.
        progress.CogWheelProgression = _look == eCharacterEvolution.FOIL ? 0 : (int)_train % 3 * 2;
        progress.CogPiecesCollected =
            CharactersService.CARD_EVOLUTION_TO_COG_PIECES_REQUIRED[_look] + progress.CogWheelProgression;
        // Shares the cogs among the three stats, with the remainder going to the first ones: 7
        // cogs give 3, 2 and 2.
        var cogs = progress.CogPiecesCollected / GearProgression.MAX_COG_PIECES;
        progress.CurrentStartingSpeedStat = (cogs + 2) / 3;
        progress.CurrentAccelerationStat = (cogs + 1) / 3;
        progress.CurrentBoostStat = cogs / 3;
        progress.SaveAll();

        Destroy(_card.OrNull()?.SceneObject);
        // Initalize is given just the train, so the progress and the game mode are set before it
        // is called.
        services.GameStatusService.GameMode = _isFaceDown ? eGameModes.CARD_COLLECTION : eGameModes.NONE;
        _card = SceneObject.Copy(Resources.Require<CharacterCard>(GameConstants.CHARACTER_CARD_PREFAB_PATH), Transform);
        _card.Initalize(_train);
        // The subscription belongs to this card, so a newly dealt one needs its own.
        _card.OnWhiteFlashComplete += ShowNextLook;
    }

    private void OnTapped()
    {
        if (_isBusy)
        {
            return;
        }

        _isBusy = true;
        if (_isFaceDown)
        {
            // Clearing both flags at the end of the flip makes the next tap change the look.
            _card!.FlipStart(default, () => _isBusy = _isFaceDown = false);
            return;
        }

        _card!.DoShake(FlashSeconds, null);
        _card.StartWhiteFlash(fadeToWhite: true, FlashSeconds);
    }

    private void ShowNextLook()
    {
        _isBusy = false;
        _look = _look == eCharacterEvolution.FOIL ? eCharacterEvolution.COPPER : _look + 1;
        // Going from foil to copper is a step back, so a new card is dealt with reset progress
        // instead of evolving the old one.
        if (_look == eCharacterEvolution.COPPER)
        {
            Deal();
            return;
        }

        _card!.EvolveTo(_look, triggerTelemetry: false);
        _card.StartWhiteFlash(fadeToWhite: false, FlashSeconds);
    }
}
