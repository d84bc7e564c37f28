using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The large stat card on which cogs are placed. Its open sockets pulse white while a cog is dragged.</summary>
public class CogUpgradePanel : CharacterCard
{
    /// <summary>In radians a second.</summary>
    public const float WHITE_PULSE_SPEED = 1.2f;
    public const float WHITE_PULSE_FADE_IN_DURATION = 0.35f;

    private readonly Timer _whiteFlashFadeInTimer = new(WHITE_PULSE_FADE_IN_DURATION) { IsHandlingPauseManager = true };
    private bool _updateWhitePulse;
    private float _whitePulseTime;
    private Material _whitePulseMaterial = null!;

    public IReadOnlyList<CogStat> StartingBoostCogs => _startingSpeedCogStats;
    public IReadOnlyList<CogStat> AccelerationCogStats => _accelerationCogStats;
    public IReadOnlyList<CogStat> BoostCogStats => _boostCogStats;

    public override void Initalize(GameEnums.eTrainIDs trainId)
    {
        _whiteFlashFadeInTimer.OnUpdate = () => SetWhitePulse(_whiteFlashFadeInTimer.Ratio);
        _whiteFlashFadeInTimer.OnDone = () => (_updateWhitePulse, _whitePulseTime) = (true, 1);
        LoadTrain(trainId);
        _characterNameTextMesh.Text = _characterNameTextMeshShadow.Text = LocalizedName;
        SwitchBoostTypeSprite();
        SetEvolutionRampTextures();
        SetupStatVisuals();
        SetupTextureVisuals();
        _whitePulseMaterial = _cachedTransparentMaterials.AddCopy(_emptyStatCogMaterial);
        EvolveTo(GetCurrentCharacterEvolution(), triggerTelemetry: false);
    }

    protected override void Update()
    {
        _whiteFlashFadeInTimer.Update();
        if (_updateWhitePulse)
        {
            SetWhitePulse((MathF.Sin(_whitePulseTime * WHITE_PULSE_SPEED) + 1) * 0.5f);
            _whitePulseTime += Time.DeltaTime;
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _whiteFlashFadeInTimer.OnUpdate = _whiteFlashFadeInTimer.OnDone = null;
    }

    /// <summary>Does nothing, because the panel looks the same at every evolution.</summary>
    public override void ChangeToMetalShader(Material? material) { }

    public override void SwitchBoostTypeSprite() =>
        ShowBoostType(BOOST_TYPE_NAME_PREFIX_HIGH_RESOLUTION + BOOST_TYPE_NAME_PREFIX);

    public void ActivateCogWhitePulse(bool isActive)
    {
        foreach (var socket in Stats.SelectMany(GetRow))
        {
            socket.EmptyCog.SharedMaterial = IsOpen(socket) ? _whitePulseMaterial : _emptyStatCogMaterial;
        }

        _whiteFlashFadeInTimer.Stop();
        _updateWhitePulse = false;
        SetWhitePulse(0);
        if (isActive)
        {
            FadeInWhitePulse();
        }
    }

    public void FadeInWhitePulse() => _whiteFlashFadeInTimer.Start();

    /// <summary>
    /// Returns the first open socket's position in world space, from the top row down; NaN if there is none.
    /// </summary>
    public Vector3 GetFirstOpenSocketPosition() =>
        Stats.SelectMany(stat => GetRow(stat).Take(GetMaximum(stat))).FirstOrDefault(IsOpen)?.StatCog.Transform.Position
        ?? new Vector3(float.NaN);

    private static bool IsOpen(CogStat socket) => !socket.StatCog.SceneObject.IsActiveSelf;

    private void SetWhitePulse(float ratio) =>
        _whitePulseMaterial.SetFloat(GameConstants.ShaderRelated.CARD_COLOR_OVERRIDE_RATIO_PROPERTY, ratio);
}
