/*
 * Plays the boost upgrade by picking animation clips by level and switching parts on or off. Init
 * must run first, as it sets the old level's look and makes the glow material that FadeBoostIn
 * uses. AnimateBoost then shows the new level's parts and plays its clip, and a timer as long as
 * that clip leads on to the ON clip.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Celebrates a boost upgrade: a new piece snaps into the boost button, whose gates then open.</summary>
public class BoostButtonPanel : StatUpgradePanel
{
    public const string BOOST_ANIMATION_STATE_DEFAULT_TEMPLATE = "LV_{0}";
    public const string BOOST_ANIMATION_STATE_OFF_TEMPLATE = "LV_{0}_OFF";
    public const string BOOST_ANIMATION_STATE_ON_TEMPLATE = "LV_{0}_ON";

    /// <summary>The parts that each level has not unlocked yet; the first entry holds all parts.</summary>
    internal List<BoostSequenceManager.PartsToHide> _partsToHideByLevel = [];
    internal TavroSprite _boostIcon = null!;
    internal ClipPlayer _animation = null!;

    /// <summary>The glow behind the button.</summary>
    internal Renderer _boostRenderer = null!;

    private readonly Timer _animationTimer = new(0);
    private Material? _glowMaterial;
    private int _newLevel;
    private int _currentLevel;

    public void Init(CharacterData characterData)
    {
        _currentLevel = characterData.CurrentBoostStat;
        ShowParts(_currentLevel, false);
        GenericFunctions.SetBoostIcon(GameConstants.TRAIN_IDS_TO_BOOST_TYPE[characterData.CharacterId], _boostIcon);
        Play(BOOST_ANIMATION_STATE_OFF_TEMPLATE, _currentLevel);
        // Reads _newLevel when the timer fires, so it plays the level that AnimateBoost stored and
        // not the one known here.
        _animationTimer.OnDone = () => Play(BOOST_ANIMATION_STATE_ON_TEMPLATE, _newLevel);
        SetPanelAlpha(0);
        _boostRenderer.OwnMaterial(ref _glowMaterial);
        _glowMaterial.Color = Color.White.WithAlpha(0);
    }

    protected override void Update() => _animationTimer.Update();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _animationTimer.Stop();
        _animationTimer.OnDone = null;
        Destroy(_glowMaterial);
    }

    public override void FadeBoostIn(float duration)
    {
        Play(BOOST_ANIMATION_STATE_OFF_TEMPLATE, _currentLevel);
        _glowMaterial!.Color = Color.White;
        SetPanelAlpha(0);
        base.FadeBoostIn(duration);
    }

    public void FadeBoostOut(float duration) => FadeTo(0, duration);

    /// <param name="level">The train's boost after the upgrade.</param>
    public void AnimateBoost(int level)
    {
        // Entry 0 brings back all parts before the new level's entry hides those still locked. For
        // level 2, entry 0 goes on and then entry 2 goes off; the other way round, the locked
        // parts would show.
        ShowParts(0, true);
        ShowParts(level, false);
        var clip = Play(BOOST_ANIMATION_STATE_DEFAULT_TEMPLATE, level);
        PlaySound("ZVL2_PO_BoostPiece");
        _newLevel = level;
        // A missing clip counts as 0 seconds long.
        _animationTimer.Start(clip.OrNull()?.Length ?? 0);
    }

    public void PlayOff() => Play(BOOST_ANIMATION_STATE_OFF_TEMPLATE, 1);

    public void PlayDefault() => Play(BOOST_ANIMATION_STATE_DEFAULT_TEMPLATE, 2);

    /// <summary>
    /// A level outside the list changes nothing.
    /// </summary>
    private void ShowParts(int level, bool isShown) =>
        _partsToHideByLevel.ElementAtOrDefault(level)?._toHide.ForEach(part => part.SetActive(isShown));

    /// <summary>
    /// Fills the level into the template, so that level 3 with the ON template plays "LV_3_ON". The
    /// result is null if there is no such clip.
    /// </summary>
    private AnimationClip? Play(string template, int level)
    {
        var name = string.Format(template, level);
        _animation.Play(name);
        return _animation.GetClip(name);
    }
}
