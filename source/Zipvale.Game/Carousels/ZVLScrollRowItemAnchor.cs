/*
 * Fills one slot of a carousel row with a card, lights or dims it, and turns taps on a train's
 * card into actions. ZVLScrollRow.InitRow calls one of the two init methods first and then
 * ActivateCardSelectionVFX; both inits go through Hold, which records the card to colour. A tap
 * arrives in OnItemButtonPressed, which chooses by the type of controller: the collection opens a
 * preview or turns the card over, the character carousel gets the click itself. The static count
 * of flipping cards is shared by the slots, so one running flip makes the others ignore collection
 * taps.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameConstants;

namespace Zipvale.Game;

/// <summary>One card's place in a carousel. Lights or dims the card, and handles taps on a train's card.</summary>
public sealed class ZVLScrollRowItemAnchor : Component
{
    private const float TrainCardDepth = -5;
    private const float TrackCardDepth = -2;
    private const float StarDelay = 0.1f;

    internal UIButton? _itemClickButton;

    /// <summary>Shown while the card is selected.</summary>
    internal SceneObject? _whiteGlow;
    internal SceneObject? _blueTint;
    /// <summary>
    /// If false, selection leaves the card's own highlight flag alone, while glow and colour still
    /// follow it.
    /// </summary>
    internal bool _updateHighlights = true;

    /// <summary>Sparkles on a card that lies face down.</summary>
    internal ParticleEmitter? _cardFlipStarsParticle;

    private readonly Timer _cardStarParticleStartTimer = new(StarDelay) { IsHandlingPauseManager = true };
    /// <summary>
    /// True from the tap until OnCardFlipDone. It also tells OnDestroyed that this slot still has
    /// to give back its share of the static count.
    /// </summary>
    private bool _inFlippingProcess;
    private Tween? _cardClickedTweener;
    private ZVLTrainDataItem? _trainDataItem;
    private ZVLTrainPreviewOverlay? _trainPreview;
    private ZVLScrollRow? _scrollRow;
    private ZVLBaseScrollController? _baseScrollController;
    private CharacterCard? _characterCard;
    private ZVLScrollerElement? _scrollerElement;

    /// <summary>Number of cards that are being turned over in all slots together: 0 or 1.</summary>
    public static int NumbersOfFlippingCards { get; set; }

    /// <summary>A train card's place in the carousel's list, from 1; 0 for a track card.</summary>
    public int Id { get; private set; }

    public ZVLDataItem? DataItem { get; private set; }

    public CardCollectionView? CollectionView { get; private set; }

    public SceneObject? AnchoredItem => _scrollerElement.OrNull()?.SceneObject;

    public SceneObject? WhiteGlow => _whiteGlow.OrNull();

    public SceneObject? BlueTint => _blueTint.OrNull();

    public string ItemName => DataItem?.Name ?? "";

    public CharacterCard? Card => _characterCard.OrNull();

    /// <summary>
    /// An item that is not a ZVLTrainDataItem still gets a card, but _trainDataItem stays null, so
    /// the card is not laid face down and its taps are ignored.
    /// </summary>
    public void InitTrainCard(
        int id,
        ZVLDataItem item,
        CharacterCard template,
        Vector3 offset,
        float scale,
        bool showFaceUp,
        ZVLBaseScrollController controller,
        ZVLScrollRow row
    )
    {
        (Id, DataItem, _trainDataItem) = (id, item, item as ZVLTrainDataItem);
        (_baseScrollController, _scrollRow) = (controller, row);
        // Null unless the collection is the current screen. The preview is then null too, and the
        // calls on it are skipped.
        CollectionView = FlowManager.IsInstanceNull ? null : FlowManager.Instance.CurrentView as CardCollectionView;
        _trainPreview = CollectionView.OrNull()?.TrainPreviewOverlay;

        _characterCard = SceneObject.Copy(template, Transform);
        _characterCard.Initalize((GameEnums.eTrainIDs)item.Num_Id);
        Hold(_characterCard, offset with { Z = TrainCardDepth }, scale);

        // The card lies face down only if the caller allows it and the train can still be flipped.
        // The sparkles wait for the timer, which Update advances.
        if (!showFaceUp && _trainDataItem is { CanFlip: true })
        {
            _characterCard.AdjustFlippedCard(offset.X, isFace: false);
            if (_cardFlipStarsParticle != null)
            {
                _cardStarParticleStartTimer.OnDone = PlayStarParticle;
                _cardStarParticleStartTimer.Start();
            }
        }

        _itemClickButton.OrNull()?.ButtonFiredResponse += OnItemButtonPressed;
    }

    /// <summary>
    /// Sets neither Id nor the train data and does not listen to the button, so Card stays null and
    /// a search by train ID passes over this slot.
    /// </summary>
    public void InitTrackCard(ZVLTrackDataItem item, TrackCard template, Vector3 offset, float scale)
    {
        DataItem = item;
        var card = SceneObject.Copy(template, Transform);
        card.Initialize(item);
        Hold(card, offset with { Z = TrackCardDepth }, scale);
    }

    protected override void Update()
    {
        base.Update();
        _cardStarParticleStartTimer.Update();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _itemClickButton.OrNull()?.ButtonFiredResponse -= OnItemButtonPressed;
        _cardClickedTweener?.Kill();
        // Without this, the static count would stay at 1 and block collection taps in other slots
        // until it is reset.
        if (_inFlippingProcess)
        {
            // The card is gone before it was turned over.
            OnCardFlipDone();
        }
    }

    public void ActivateCardSelectionVFX(bool isActive)
    {
        WhiteGlow?.SetActive(isActive);
        // A slot that was never filled has no card to colour, and ColorizeCard relies on this
        // check.
        if (_scrollerElement == null)
        {
            return;
        }

        if (_updateHighlights)
        {
            _scrollerElement.IsCardHighlighted = isActive;
        }

        ColorizeCard(isActive);
    }

    public void PlayPressedTweener()
    {
        // Complete the last animation, or the card would keep the scale at which it was interrupted.
        _cardClickedTweener?.Kill(complete: true);
        // The punch acts on the slot's transform rather than the card's, so the scale set by Hold
        // is left untouched.
        _cardClickedTweener = Transform.PunchScale(new Vector3(-0.2f, -0.2f, 0), 0.5f, vibrato: 5, elasticity: 1.5f);
    }

    /// <summary>Places a card in this slot, and on its layer, so that the same camera draws it.</summary>
    private void Hold(ZVLScrollerElement card, Vector3 place, float scale)
    {
        // Must run before ActivateCardSelectionVFX, which does nothing but switch the glow while
        // this field is null.
        _scrollerElement = card;
        (card.Transform.LocalPosition, card.Transform.LocalScale) = (place, new Vector3(scale, scale, 1));
        card.SceneObject.SetLayerOfTree(SceneObject.Layer);
    }

    private void ColorizeCard(bool isActive) =>
        _scrollerElement!.SetOverrideColor(
            isActive ? Color.White : ColorRelated.SCROLLER_ITEM_DISABLED_COLOR,
            isActive ? 0 : ColorRelated.SCROLLER_ITEM_DISABLED_COLOR_RATIO
        );

    private void OnItemButtonPressed()
    {
        if (_trainDataItem is null)
        {
            return;
        }

        switch (_baseScrollController.OrNull())
        {
            case ZVLCardScrollController:
                AudioManager.Instance.PlaySFX("ZVL2_UI_GenericButton");
                OnCollectionCardPressed(_trainDataItem);
                break;
            case ZVLCharacterScrollController carousel:
                carousel.SelectedItemClicked(this);
                break;
        }
    }

    private void OnCollectionCardPressed(ZVLTrainDataItem train)
    {
        // A flip in any slot blocks this tap completely, even one that would only open a preview.
        if (NumbersOfFlippingCards > 0)
        {
            return;
        }

        // A second tap would stop the row that glides into view, or press a button of the train that opens.
        Input.IgnoreSecondTap();
        if (!train.CanFlip)
        {
            _trainPreview.OrNull()?.SetActive(train);
        }
        else if (!_inFlippingProcess && _characterCard != null)
        {
            // Flag and count are raised before the flip starts, because its callback,
            // OnCardFlipDone, lowers both.
            _inFlippingProcess = true;
            StopStarParticle();
            _scrollRow!.ScrollToCurrentRow();
            NumbersOfFlippingCards++;
            _characterCard.FlipStart(Vector3.Zero, OnCardFlipDone, CollectionView);
        }
    }

    /// <summary>
    /// Reached from the finished flip or from OnDestroyed. Normally the count goes from 1 to 0; if
    /// it was reset to 0 meanwhile, the result is max(0, -1) = 0, since a negative count would let
    /// two cards flip at once.
    /// </summary>
    private void OnCardFlipDone()
    {
        _inFlippingProcess = false;
        // The collection's screen may have reset the number already.
        NumbersOfFlippingCards = Math.Max(0, NumbersOfFlippingCards - 1);
    }

    /// <summary>
    /// The timer gets this callback only when the emitter exists. The emitter is listed with the
    /// preview overlay until StopStarParticle takes it out.
    /// </summary>
    private void PlayStarParticle()
    {
        _trainPreview.OrNull()?.CardFlipParticleSystems.Add(_cardFlipStarsParticle!);
        _cardFlipStarsParticle!.Play();
    }

    private void StopStarParticle()
    {
        // Stop the timer first: a tap within the 0.1 seconds of delay would otherwise let the
        // sparkles start on a card that is already turning.
        _cardStarParticleStartTimer.Stop();
        if (_cardFlipStarsParticle != null)
        {
            _cardFlipStarsParticle.StopEmitting();
            _trainPreview.OrNull()?.CardFlipParticleSystems.Remove(_cardFlipStarsParticle);
        }
    }
}
