using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameConstants;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>
/// The trading card of one train: its picture, name and kind of boost, three rows of cogs, the wheel, and the look that
/// it has earned. A card never changes a shared material: it owns a copy of each.
/// </summary>
public partial class CharacterCard : ZVLScrollerElement
{
    public const string RAMP_TEXTURE_PROPERTY = "_RampTexture";
    public const string CHARACTER_PICTURE_TEXTURE_PROPERTY = "_GrayscaleTexture";
    public const string MAIN_TEX_TEXTURE_PROPERTY = "_MainTexture";
    public const string CHARACTER_CARD_SHADER_PATH = "Zipvale/Card/CharacterCard";
    public const string BOOST_TYPE_NAME_PREFIX = "Card";
    public const string BOOST_TYPE_NAME_PREFIX_HIGH_RESOLUTION = "High_";
    public const string BOOST_TYPE_NAME_SUFFIX = "_OL";
    public const float CARD_COLORIZE_SPEED = 5;

    private const float HighlightDepth = -5;

    internal TavroSprite _boostTypeSprite = null!;
    internal TavroSprite _boostTypeOLSprite = null!;
    internal GearProgression? _gearProgression;
    internal TextMesh _characterNameTextMesh = null!;
    internal TextMesh _characterNameTextMeshShadow = null!;
    internal TextMesh _characterNameTextMesh_Back = null!;
    internal TextMesh _characterNameTextMeshShadow_Back = null!;
    internal Renderer? _cardHighlight;
    internal SceneObject _gearOnFlipCard = null!;

    // All copies of materials that the card owns. In a white flash, the first two lists turn white and the third fades
    // out.
    protected readonly List<Material> _cachedMaterials = [];
    protected readonly List<Material> _cachedEvolutionMaterials = [];
    protected readonly List<Material> _cachedTransparentMaterials = [];

    protected CharacterDataAssetData _characterDataAssetData = null!;
    protected CharacterData _characterData = null!;

    /// <summary>The look of a card; it improves with the cog pieces that its train has won.</summary>
    public enum eCharacterEvolution
    {
        COPPER = 0,
        SILVER = 1,
        GOLD = 2,
        FOIL = 3,
    }

    public enum eCharacterStat
    {
        NONE = 0,
        STARTING_SPEED = 1,
        ACCELERATION = 2,
        BOOST = 3,
    }

    public eTrainIDs ID { get; private set; }

    public GearProgression? GearProgression => _gearProgression.OrNull();

    /// <summary>The train's name in the language of the game.</summary>
    protected string LocalizedName =>
        CoreServices.TryGet<ILocalizationService>(out var localization)
            ? localization.GetText(TRAIN_IDS_TO_LOCALIZED_ABBEVIATED_NAME_KEY[_characterDataAssetData.CharacterID], "")
                ?? ""
            : "";

    private static CharactersService Characters => ApplicationServices.Instance.CharactersService;

    /// <summary>
    /// Call this once, before the card is rotated: cogs are lined up along the world's x axis. Unsaved changes to the
    /// train's progress are discarded, also those made on another card.
    /// </summary>
    public virtual void Initalize(eTrainIDs trainId)
    {
        LoadTrain(trainId);
        SwitchBoostTypeSprite();
        CopyLookMaterials();
        SetEvolutionRampTextures();
        SetupStatVisuals();
        SetupTextureVisuals();
        _gearProgression.OrNull()?.Initialize(_characterData.CogWheelProgression);
        ShowName(_characterNameTextMesh, _characterNameTextMesh_Back);
        ShowName(_characterNameTextMeshShadow, _characterNameTextMeshShadow_Back);
        if (IsInCollection && CharactersService.IsCharacterFlippable(trainId))
        {
            LayFaceDown();
        }

        EvolveTo(GetCurrentCharacterEvolution(), triggerTelemetry: false);
        _cardHighlight.OrNull()?.SceneObject.SetActive(false);
        if (_whiteFlashRatio > 0)
        {
            // This is the copy of a white card, but its metal is new.
            SetWhiteFlash(_whiteFlashRatio);
        }
    }

    public virtual void SwitchBoostTypeSprite() => ShowBoostType(BOOST_TYPE_NAME_PREFIX);

    /// <summary>Tints all that the card owns, also what it has made since it was initialised.</summary>
    public override void SetOverrideColor(Color colour, float overrideValue)
    {
        Override(_cachedMaterials, colour, overrideValue);
        Override(_cachedEvolutionMaterials, colour, overrideValue);
        Override(_cachedTransparentMaterials, colour, overrideValue);
        _gearProgression.OrNull()?.SetOverrideColor(colour, overrideValue);
    }

    public void RefreshColorOverride()
    {
        if (IsCardHighlighted)
        {
            SetOverrideColor(Color.White, 0);
        }
    }

    public void GreyOutCard() =>
        SetOverrideColor(ColorRelated.SCROLLER_ITEM_DISABLED_COLOR, ColorRelated.SCROLLER_ITEM_DISABLED_COLOR_RATIO);

    /// <summary>True on screens where cards are only viewed and chosen.</summary>
    public bool InNonEvolveView() =>
        IsInCollection
        || !FlowManager.IsInstanceNull
            && FlowManager.Instance.CurrentView.OrNull()?.Key
                is PLAYER_SELECTION_VIEW_KEY
                    or TWO_PLAYER_SELECTION_VIEW_KEY;

    protected override void OnCardHighlightChanged()
    {
        if (_cardHighlight == null)
        {
            return;
        }

        if (IsCardHighlighted)
        {
            _cardHighlight.Transform.LocalPosition = _cardHighlight.Transform.LocalPosition with { Z = HighlightDepth };
        }

        _cardHighlight.SceneObject.SetActive(IsCardHighlighted);
    }

    /// <summary>The animations need no clean-up: they end with the card.</summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _cachedMaterials.DestroyAll();
        _cachedEvolutionMaterials.DestroyAll();
        _cachedTransparentMaterials.DestroyAll();
    }

    /// <summary>Loads the train's data. Unsaved changes to its progress are discarded.</summary>
    protected void LoadTrain(eTrainIDs trainId)
    {
        var looks = Characters.CharacterDataAsset;
        _characterDataAssetData = looks.GetData(trainId) ?? looks.GetData(eTrainIDs.VOREN)!;
        _characterData = Characters.CharacterDatas.GetData(trainId)!;
        _characterData.LoadAll();
        ID = trainId;
    }

    protected void ShowBoostType(string prefix)
    {
        var boost = TRAIN_IDS_TO_BOOST_TYPE[ID];
        GenericFunctions.SetBoostIcon(boost, _boostTypeSprite, prefix);
        GenericFunctions.SetBoostIcon(boost, _boostTypeOLSprite, prefix, BOOST_TYPE_NAME_SUFFIX);
    }

    private static bool IsInCollection =>
        ApplicationServices.Instance.GameStatusService.GameMode == eGameModes.CARD_COLLECTION;

    private void ShowName(TextMesh front, TextMesh back)
    {
        back.SharedMaterial = _cachedMaterials.AddCopyFor(front);
        back.SharedMaterial.Color = back.Color;
        front.Text = back.Text = LocalizedName;
    }

    /// <summary>Turns the card face down. The portrait on its back starts grey and slowly gains its colours.</summary>
    private void LayFaceDown()
    {
        ShowCardBack();
        _gearOnFlipCard.SetActive(true);
        if (_cardBackCharacterPortrait != null)
        {
            var portrait = _cardBackCharacterPortrait.SharedMaterial!;
            SetGrey(1);
            Tweens.Float(1, 0, CARD_COLORIZE_SPEED, SetGrey, this);

            void SetGrey(float ratio) => portrait.SetFloat(ShaderRelated.CARD_GRAY_SCALE_RATIO_PROPERTY, ratio);
        }
    }
}
