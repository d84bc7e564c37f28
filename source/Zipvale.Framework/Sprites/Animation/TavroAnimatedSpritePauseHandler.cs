namespace Zipvale.Framework;

/// <summary>
/// Pauses the animated sprite on its object while the game is paused. A sprite that was already paused stays paused. A
/// clip that is started during the pause still runs.
/// </summary>
public class TavroAnimatedSpritePauseHandler : PausableBehaviour
{
    private TavroAnimatedSprite? _sprite;
    private bool _isPaused;

    protected override void OnActivated()
    {
        base.OnActivated();
        if (PauseManager.IsInstanceNull || !PauseManager.Instance.IsPaused)
        {
            // The pause may have ended while the sprite was hidden.
            OnResumed();
        }
    }

    protected override void OnPaused()
    {
        base.OnPaused();
        _sprite = GetComponent<TavroAnimatedSprite>();
        if (_sprite != null && _sprite.IsPlaying)
        {
            _sprite.Pause();
            _isPaused = true;
        }
    }

    protected override void OnResumed()
    {
        base.OnResumed();
        if (_isPaused && _sprite != null)
        {
            _sprite.Resume();
        }

        _isPaused = false;
    }
}
