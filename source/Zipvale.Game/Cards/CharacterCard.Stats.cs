using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The three rows of cogs.</summary>
public partial class CharacterCard
{
    /// <summary>The three stats, from the top row to the bottom one.</summary>
    public static readonly IReadOnlyList<eCharacterStat> Stats =
    [
        eCharacterStat.STARTING_SPEED,
        eCharacterStat.ACCELERATION,
        eCharacterStat.BOOST,
    ];

    internal Transform _startingSpeedStatAnchor = null!;
    internal Transform _accelerationStatAnchor = null!;
    internal Transform _boostStatAnchor = null!;
    internal Transform _cogSpacingLeftAnchor = null!;
    internal Transform _cogSpacingRightAnchor = null!;
    internal List<CogStat> _startingSpeedCogStats = [];
    internal List<CogStat> _accelerationCogStats = [];
    internal List<CogStat> _boostCogStats = [];
    internal Renderer? _startingSpeedIconRenderer;
    internal Renderer? _accelerationIconRenderer;
    internal Renderer? _boostIconRenderer;
    internal Transform? _startingSpeedIconRendererParent;
    internal Transform? _accelerationIconRendererParent;
    internal Transform? _boostIconRendererParent;
    internal SceneObject? _boostArrow;
    internal SceneObject? _accelerationArrow;
    internal SceneObject? _initialBoostArrow;

    protected Material _emptyStatCogMaterial = null!;

    /// <summary>The slots of a stat from left to right; none for <see cref="eCharacterStat.NONE"/>.</summary>
    public IReadOnlyList<CogStat> GetRow(eCharacterStat stat) =>
        stat switch
        {
            eCharacterStat.STARTING_SPEED => _startingSpeedCogStats,
            eCharacterStat.ACCELERATION => _accelerationCogStats,
            eCharacterStat.BOOST => _boostCogStats,
            _ => [],
        };

    /// <summary>The number of cogs in a stat, including those that are not saved yet.</summary>
    public int GetLevel(eCharacterStat stat) =>
        stat switch
        {
            eCharacterStat.STARTING_SPEED => _characterData.CurrentStartingSpeedStat,
            eCharacterStat.ACCELERATION => _characterData.CurrentAccelerationStat,
            eCharacterStat.BOOST => _characterData.CurrentBoostStat,
            _ => 0,
        };

    public int GetMaximum(eCharacterStat stat) =>
        stat switch
        {
            eCharacterStat.STARTING_SPEED => _characterDataAssetData.MaximumStartingSpeedStat,
            eCharacterStat.ACCELERATION => _characterDataAssetData.MaximumAccelerationStat,
            eCharacterStat.BOOST => _characterDataAssetData.MaximumBoostStat,
            _ => 0,
        };

    /// <summary>Always false for <see cref="eCharacterStat.NONE"/>.</summary>
    public bool IsStatMaxedOut(eCharacterStat stat) =>
        stat != eCharacterStat.NONE && GetLevel(stat) >= GetMaximum(stat);

    /// <summary>Adds a cog without saving, and returns where it sits; null when there is no room.</summary>
    public virtual Transform? IncreaseStat(eCharacterStat stat)
    {
        var level = GetLevel(stat);
        if (level < 0 || level >= Math.Min(GetMaximum(stat), GetRow(stat).Count))
        {
            return null;
        }

        SetLevel(stat, level + 1);
        var cog = GetRow(stat)[level].StatCog;
        cog.SceneObject.SetActive(true);
        return cog.Transform;
    }

    /// <summary>Takes the last cog away without saving, and returns where it sat; null when there is none.</summary>
    public virtual Transform? DecreaseStat(eCharacterStat stat)
    {
        var level = GetLevel(stat);
        if (level <= 0 || level > GetRow(stat).Count)
        {
            return null;
        }

        SetLevel(stat, level - 1);
        var cog = GetRow(stat)[level - 1].StatCog;
        cog.SceneObject.SetActive(false);
        return cog.Transform;
    }

    public virtual void SetupStatVisuals()
    {
        using var size = Transform.AtFullSize();
        var spacing = Vector3.Distance(_cogSpacingLeftAnchor.Position, _cogSpacingRightAnchor.Position);
        _emptyStatCogMaterial = _cachedTransparentMaterials.AddCopy(_accelerationCogStats[0].EmptyCog.SharedMaterial!);
        var filled = _cachedMaterials.AddCopy(_accelerationCogStats[0].StatCog.SharedMaterial!);
        LineUp(eCharacterStat.STARTING_SPEED, _startingSpeedStatAnchor);
        LineUp(eCharacterStat.ACCELERATION, _accelerationStatAnchor);
        LineUp(eCharacterStat.BOOST, _boostStatAnchor);
        RefreshStatVisuals();

        foreach (var icon in new[] { _startingSpeedIconRenderer, _accelerationIconRenderer, _boostIconRenderer })
        {
            if (icon != null)
            {
                _cachedTransparentMaterials.AddCopyFor(icon);
            }
        }

        void LineUp(eCharacterStat stat, Transform anchor)
        {
            var row = GetRow(stat);
            for (var i = 0; i < row.Count; i++)
            {
                var (socket, cog) = (row[i].EmptyCog, row[i].StatCog);
                socket.Transform.SetParent(anchor, keepWorldPlacement: false);
                socket.Transform.Position = cog.Transform.Position = anchor.Position + new Vector3(spacing * i, 0, 0);
                socket.SceneObject.SetActive(i < GetMaximum(stat));
                (socket.SharedMaterial, cog.SharedMaterial) = (_emptyStatCogMaterial, filled);
            }
        }
    }

    /// <summary>Shows as many cogs as the train has now, and an arrow beside each row that can still grow.</summary>
    public void RefreshStatVisuals()
    {
        foreach (var stat in Stats)
        {
            var row = GetRow(stat);
            for (var i = 0; i < row.Count; i++)
            {
                row[i].StatCog.SceneObject.SetActive(i < GetLevel(stat));
            }
        }

        if (_initialBoostArrow != null && _accelerationArrow != null && _boostArrow != null)
        {
            _initialBoostArrow.SetActive(!IsStatMaxedOut(eCharacterStat.STARTING_SPEED));
            _accelerationArrow.SetActive(!IsStatMaxedOut(eCharacterStat.ACCELERATION));
            _boostArrow.SetActive(!IsStatMaxedOut(eCharacterStat.BOOST));
        }
    }

    public void HideStats()
    {
        foreach (var slot in Stats.SelectMany(GetRow))
        {
            slot.EmptyCog.SceneObject.SetActive(false);
            slot.StatCog.SceneObject.SetActive(false);
        }

        _startingSpeedIconRendererParent.OrNull()?.SceneObject.SetActive(false);
        _accelerationIconRendererParent.OrNull()?.SceneObject.SetActive(false);
        _boostIconRendererParent.OrNull()?.SceneObject.SetActive(false);
    }

    private void SetLevel(eCharacterStat stat, int level)
    {
        switch (stat)
        {
            case eCharacterStat.STARTING_SPEED:
                _characterData.CurrentStartingSpeedStat = level;
                break;
            case eCharacterStat.ACCELERATION:
                _characterData.CurrentAccelerationStat = level;
                break;
            case eCharacterStat.BOOST:
                _characterData.CurrentBoostStat = level;
                break;
        }
    }

    /// <summary>One slot of a row: the socket, and the cog that fills it.</summary>
    [Serializable]
    public sealed class CogStat
    {
        internal Renderer _emptyCog = null!;
        internal Renderer _statCog = null!;

        public Renderer EmptyCog => _emptyCog;
        public Renderer StatCog => _statCog;
    }
}
