/*
 * Shows the player's card beside the progress towards its next look. Init must come first, because
 * it creates both the card and the material copy that UpdateProgressBar writes to. After that,
 * SetupText takes the two counters, writes the labels and moves the bar's clip height to match.
 * The counters stay readable because MissionMap works out the next count from them after a win,
 * then saves it and passes it back through SetupText.
 */
using System.Globalization;
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.CharacterCard;

namespace Zipvale.Game;

/// <summary>The map's side panel: the card's next look, and how many of the required wins have been reached.</summary>
public sealed class MissionSelectionUI : Component
{
    /// <summary>
    /// The values are also part of the bars' sprite names, so 12 leads to MapBar12Empty and
    /// MapBar12Full. A changed number needs sprites to match.
    /// </summary>
    public static readonly IReadOnlyDictionary<eCharacterEvolution, int> EVOLUTION_TO_REQUIRED_RACES_WON =
        new Dictionary<eCharacterEvolution, int>
        {
            [eCharacterEvolution.COPPER] = 6,
            [eCharacterEvolution.SILVER] = 12,
            [eCharacterEvolution.GOLD] = 18,
            [eCharacterEvolution.FOIL] = 36,
        };

    internal TextWithShadow _defeatedRivalsText = null!;
    internal TextWithShadow _rivalPoolText = null!;
    internal Transform _cardAnchor = null!;
    internal UIButton _cardButton = null!;

    /// <summary>The full bar, clipped from above. Both bars have a cell for each race.</summary>
    internal TavroSprite _progressBar = null!;
    internal TavroSprite _emptyBar = null!;
    internal Transform _progressBarTopAnchor = null!;
    internal Transform _progressBarBottomAnchor = null!;

    /// <summary>
    /// Collects the copy made by each Init until OnDestroyed destroys them together.
    /// </summary>
    private readonly List<Material> _ownedMaterials = [];
    private Material _progressBarMaterialCopy = null!;

    /// <summary>Replaced by the next <see cref="Init"/>, also in a copy of the panel.</summary>
    [field: Stored]
    public CharacterCard Card { get; private set; } = null!;

    public TextWithShadow DefeatedRivalText => _defeatedRivalsText;

    public TextWithShadow RivalPoolText => _rivalPoolText;

    public int RivalsDefeated { get; private set; }

    public int TotalRivals { get; private set; }

    public void Init(GameEnums.eTrainIDs id, bool showNextEvolution)
    {
        // Card is stored, so even a fresh copy of the panel can arrive with one. Without this step
        // two cards would sit under the same anchor.
        if (Card != null)
        {
            SetCardActive(false);
            Destroy(Card.SceneObject);
        }

        Card = SceneObject.Copy(
            Resources.Require<CharacterCard>(GameConstants.CHARACTER_CARD_PREFAB_PATH),
            _cardAnchor
        );
        Card.Initalize(id);
        Card.SetupMissionMapCardVisuals(showNextEvolution);
        Card.Transform.LocalScale = Vector3.One;
        // Removing the handler first keeps it attached once when Init runs again, so one tap plays
        // one line.
        _cardButton.ButtonFiredResponse -= CardTapped;
        _cardButton.ButtonFiredResponse += CardTapped;
        _progressBarMaterialCopy = _ownedMaterials.AddCopyFor(_progressBar.MeshRenderer!);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _ownedMaterials.DestroyAll();
    }

    public void SetupText(int defeated, int total)
    {
        (RivalsDefeated, TotalRivals) = (defeated, total);
        _defeatedRivalsText.SetText(defeated.ToString(CultureInfo.InvariantCulture));
        _rivalPoolText.SetText($"/{total}");
        UpdateProgressBar();
    }

    public void UpdateProgressBar()
    {
        // With a total outside the table, both bars keep their current sprites and only the clip
        // height changes.
        if (EVOLUTION_TO_REQUIRED_RACES_WON.Values.Contains(TotalRivals))
        {
            _emptyBar.SwitchSprite($"MapBar{TotalRivals}Empty");
            _progressBar.SwitchSprite($"MapBar{TotalRivals}Full");
        }

        // The cast keeps the fraction: 3 wins of 12 give 0.25, a quarter of the way from the
        // bottom anchor to the top one. A total of zero counts as empty instead of being divided
        // by.
        var completionRatio = TotalRivals == 0 ? 0 : (float)RivalsDefeated / TotalRivals;
        _progressBarMaterialCopy.SetFloat(
            GameConstants.ShaderRelated.CLIP_ALPHA_POSITION_TOP_VERTICAL,
            float.Lerp(_progressBarBottomAnchor.Position.Y, _progressBarTopAnchor.Position.Y, completionRatio)
        );
    }

    /// <summary>Moves the card to a new parent, but keeps its place in the world.</summary>
    public void ReparentCard(Transform parent) => _cardAnchor.SetParent(parent, keepWorldPlacement: true);

    public void SetCardActive(bool isActive) => Card.SceneObject.SetActive(isActive);

    private void CardTapped()
    {
        // Copper cards stay silent, which leaves only FOIL for the default case below.
        if (Card.CurrentEvolution != eCharacterEvolution.COPPER && !RivalMissionIcon.IsMissionSelected)
        {
            CustomVOController.PlayVoiceOver(
                Card.CurrentEvolution switch
                {
                    eCharacterEvolution.SILVER => "WORLD_MAP_SILVER_PRESSED",
                    eCharacterEvolution.GOLD => "WORLD_MAP_GOLD_PRESSED",
                    _ => "WORLD_MAP_FOIL_PRESSED",
                },
                timerDelay: CustomVOController.DEFAULT_VO_WAIT_TIME
            );
        }
    }

    /// <summary>Two labels that show the same text.</summary>
    [Serializable]
    public sealed class TextWithShadow(TextMesh text, TextMesh textShadow)
    {
        /// <summary>
        /// Text set directly through this property leaves the shadow unchanged; SetText updates
        /// both.
        /// </summary>
        public TextMesh Text { get; } = text;

        public void SetText(string text) => Text.Text = textShadow.Text = text;

        public void SetShadowActive(bool isActive) => textShadow.SceneObject.SetActive(isActive);
    }
}
