namespace Zipvale.Framework;

/// <summary>Holds the flip-book beside it while the game is paused. One that the game itself holds stays held.</summary>
public class TavroAnimatedSpritePauseHandler : PausableBehaviour
{
    private TavroAnimatedSprite? _sprite;
    private bool _isPaused;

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
