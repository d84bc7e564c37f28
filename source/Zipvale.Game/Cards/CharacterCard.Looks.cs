using Zipvale.Engine;
using static Zipvale.Game.GameConstants.ShaderRelated;

namespace Zipvale.Game;

/// <summary>The train's colours, and the four looks.</summary>
public partial class CharacterCard
{
    public const float MISSION_MAP_CARD_HIGHLIGHT_TEXTURE_SCALE = 0.01f;

    internal Transform? _cogProgressionRotatingGear;
    internal List<Transform> _cardCorners = [];
    internal List<Transform> _decorationBars = [];
    internal Material _metalGrayscaleMaterial = null!;
    internal Material _silverGrayScaleMaterial = null!;
    internal Material _goldGrayScaleMaterial = null!;
    internal Material _rainbowCharacterMaterial = null!;
    internal Material _rainbowCornerMaterial = null!;
    internal Material _rainbowBorderMaterial = null!;
    internal Material _rainbowStatsMaterial = null!;
    internal Material _rainbowScrewsMaterial = null!;
    internal List<Renderer> _cardMainColorRenderers = [];
    internal List<Renderer> _cardOffColorRenderers = [];
    internal List<Renderer> _emptyCogRenderers = [];
    internal List<Renderer> _iconsRenderers = [];
    internal List<Renderer> _cardEvolutionColorRenderers = [];
    internal List<Renderer> _metalMainColorRenderers = [];
    internal List<Renderer> _metalOffColorRenderers = [];
    internal List<Renderer> _metalEvolutionColorRenderers = [];
    internal List<Renderer> _metalOffColorToEvolutionRenderers = [];
    internal List<Renderer> _rainbowCorners = [];
    internal List<Renderer> _rainbowBorders = [];
    internal List<Renderer> _rainbowStats = [];
    internal List<Renderer> _rainbowScrews = [];
    internal List<Renderer> _cardNameRenderers = [];
    internal Renderer _cardStatBackgroundRenderer = null!;
    internal Renderer? _characterPictureRenderer;
    internal Renderer? _cardBackCharacterPortrait;
    internal List<SceneObject> _toHideForTrophy = [];
    internal SceneObject? _trophyVisual;
    internal Renderer? _trophyRenderer;

    private Texture2D? _evolutionRampTexture;

    /// <summary>The card's own copper, silver and gold, in the order of the looks. The upgrade panel has none.</summary>
    private Material[] _metals = [];

    /// <summary>The parts that turn foil, and the card's own foils for them.</summary>
    private (List<Renderer> Parts, Material Foil)[] _foils = [];

    /// <summary>The look that is shown, which need not be the one that the train has earned.</summary>
    public eCharacterEvolution CurrentEvolution { get; private set; }

    /// <summary>The look that the train has earned.</summary>
    public eCharacterEvolution GetCurrentCharacterEvolution() => _characterData.GetCurrentCharacterEvolution();

    public void SetEvolutionRampTextures()
    {
        CurrentEvolution = GetCurrentCharacterEvolution();
        _evolutionRampTexture = LoadEvolutionRampTexture();
    }

    public virtual Texture2D? LoadEvolutionRampTexture() =>
        Characters.GetEvolutionRampTexturePath(CurrentEvolution) is { } path ? Resources.Load<Texture2D>(path) : null;

    public virtual void RefreshEvolutionRampTextures()
    {
        _evolutionRampTexture = LoadEvolutionRampTexture();
        foreach (var material in _cachedEvolutionMaterials)
        {
            material.SetTexture(RAMP_TEXTURE_PROPERTY, _evolutionRampTexture);
        }
    }

    public virtual void SetupTextureVisuals()
    {
        var train = _characterDataAssetData;
        if (_characterPictureRenderer != null)
        {
            _cachedMaterials.AddCopyFor(_characterPictureRenderer).MainTexture = train.CharacterImageTexture;
        }

        if (_cardBackCharacterPortrait != null)
        {
            _cachedMaterials.AddCopyFor(_cardBackCharacterPortrait).MainTexture = train.CharacterFullFaceImageTexture;
        }

        if (_trophyRenderer != null)
        {
            _cachedMaterials.AddCopyFor(_trophyRenderer);
        }

        var (main, off) = (train.MainColorRampTexture, train.OffColoRampTexture);
        Tint(_cardMainColorRenderers, main, _cachedMaterials);
        Tint(_cardOffColorRenderers, off, _cachedMaterials);
        Tint(_cardEvolutionColorRenderers, _evolutionRampTexture, _cachedEvolutionMaterials);
        Tint(_emptyCogRenderers, main, _cachedTransparentMaterials);
        Tint(_iconsRenderers, main, _cachedTransparentMaterials);
        Tint(_metalMainColorRenderers, main, _cachedMaterials);
        Tint(_metalOffColorRenderers, off, _cachedMaterials);
        Tint(_metalEvolutionColorRenderers, _evolutionRampTexture, _cachedEvolutionMaterials);
        Tint(_metalOffColorToEvolutionRenderers, off, _cachedEvolutionMaterials);
        Tint(_cardNameRenderers, train.NameColorRampTexture, _cachedMaterials);

        static void Tint(List<Renderer> renderers, Texture2D? ramp, List<Material> owned)
        {
            foreach (var renderer in renderers)
            {
                owned.AddCopyFor(renderer).SetTexture(RAMP_TEXTURE_PROPERTY, ramp);
            }
        }
    }

    /// <summary>Applies the look that the train has earned, and notifies analytics.</summary>
    public void Evolve() => EvolveTo(GetCurrentCharacterEvolution(), triggerTelemetry: true);

    public virtual void EvolveTo(eCharacterEvolution evolution, bool triggerTelemetry)
    {
        if (!Enum.IsDefined(evolution))
        {
            return;
        }

        ShowCardCorners(evolution >= eCharacterEvolution.SILVER);
        ShowCogProgressionRotatingGear(evolution >= eCharacterEvolution.GOLD);
        ShowCardDecorations(evolution == eCharacterEvolution.FOIL);
        if (evolution == eCharacterEvolution.FOIL)
        {
            ChangeToFoilShader();
            _trophyVisual.OrNull()?.SetActive(true);
            _toHideForTrophy.ForEach(static part => part.SetActive(false));
        }
        else
        {
            ChangeToMetalShader(_metals.ElementAtOrDefault((int)evolution));
        }

        CurrentEvolution = evolution;
        if (triggerTelemetry)
        {
            CardTierProperties.Promote(ID, evolution);
        }
    }

    public virtual void ShowCardCorners(bool isShown) => Show(_cardCorners, isShown);

    public virtual void ShowCardDecorations(bool isShown) => Show(_decorationBars, isShown);

    public virtual void ShowCogProgressionRotatingGear(bool isShown) =>
        _cogProgressionRotatingGear.OrNull()?.SceneObject.SetActive(isShown);

    public virtual void ChangeToMetalShader(Material? material)
    {
        Assign(_metalEvolutionColorRenderers, material);
        if (CurrentEvolution != eCharacterEvolution.FOIL || _cardMainColorRenderers.Count == 0)
        {
            return;
        }

        // A card that changes back from foil gets the train's own colour again.
        var enamel = _cachedMaterials.AddCopy(_cardMainColorRenderers[0].SharedMaterial!);
        var picture = enamel.GetTexture(MAIN_TEX_TEXTURE_PROPERTY);
        enamel.Shader = Shader.Find(CHARACTER_CARD_SHADER_PATH)!;
        enamel.SetTexture(CHARACTER_PICTURE_TEXTURE_PROPERTY, picture);
        enamel.SetTexture(RAMP_TEXTURE_PROPERTY, _characterDataAssetData.MainColorRampTexture);
        Assign(_cardMainColorRenderers, enamel);
    }

    public virtual void ChangeToFoilShader()
    {
        foreach (var (parts, foil) in _foils)
        {
            Assign(parts, foil);
        }
    }

    /// <summary>
    /// Turns this card into the prize beside the map: without stats, and with its background in the metal of the look.
    /// Hides the card if there is no prize: every train has copper from the start, and no look follows foil.
    /// </summary>
    public void SetupMissionMapCardVisuals(bool showNextEvolution)
    {
        HideStats();
        var field = _cardStatBackgroundRenderer;
        var picture = field.SharedMaterial!.GetTexture(CARD_GRAYSCALE_TEXTURE_PROPERTY);
        var evolution = CurrentEvolution + (showNextEvolution ? 1 : 0);
        EvolveTo(evolution, triggerTelemetry: false);
        switch (evolution)
        {
            case eCharacterEvolution.SILVER or eCharacterEvolution.GOLD:
                var metal = _cachedEvolutionMaterials.AddCopy(_metals[(int)evolution]);
                metal.SetTexture(CARD_GRAYSCALE_TEXTURE_PROPERTY, picture);
                metal.SetFloat(CARD_HIGHLIGHT_TEXTURE_SCALE_PROPERTY, MISSION_MAP_CARD_HIGHLIGHT_TEXTURE_SCALE);
                field.SharedMaterial = metal;
                break;
            case eCharacterEvolution.FOIL:
                field.SharedMaterial!.SetTexture(CARD_GRAYSCALE_TEXTURE_PROPERTY, picture);
                break;
            default:
                SceneObject.SetActive(false);
                break;
        }
    }

    private void CopyLookMaterials()
    {
        _foils =
        [
            (_rainbowCorners, _cachedMaterials.AddCopy(_rainbowCornerMaterial)),
            (_rainbowBorders, _cachedMaterials.AddCopy(_rainbowBorderMaterial)),
            (_rainbowStats, _cachedMaterials.AddCopy(_rainbowStatsMaterial)),
            (_rainbowScrews, _cachedMaterials.AddCopy(_rainbowScrewsMaterial)),
        ];
        _metals =
        [
            _cachedMaterials.AddCopy(_metalGrayscaleMaterial),
            _cachedMaterials.AddCopy(_silverGrayScaleMaterial),
            _cachedMaterials.AddCopy(_goldGrayScaleMaterial),
        ];
    }

    private static void Show(List<Transform> parts, bool isShown) =>
        parts.ForEach(part => part.SceneObject.SetActive(isShown));

    private static void Assign(List<Renderer> renderers, Material? material) =>
        renderers.ForEach(renderer => renderer.SharedMaterial = material);
}
