using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Binds keys to a button while its panel is visible.</summary>
public class ButtonKeys : Component
{
    internal UIButton _button = null!;
    internal EliteUIPanel _panel = null!;

    /// <summary>The key of this side of the screen, when two children share the keyboard.</summary>
    internal Key _sideKey;

    /// <summary>The keys that press the button when one child plays alone.</summary>
    internal Key[] _singlePlayerKeys = [];

    /// <summary>A picture of the side's key. Two children see it until a finger has touched the screen.</summary>
    internal SceneObject _cap = null!;

    private readonly List<Key> _held = new(4);
    private Key[] _keys = [];

    protected override void Start()
    {
        var isForTwo = ApplicationServices.Instance.GameStatusService.IsTwoPlayers;
        _keys = isForTwo ? [_sideKey] : _singlePlayerKeys;
        _cap.SetActive(isForTwo);
    }

    protected override void Update()
    {
        if (Input.WasEverTouched)
        {
            _cap.SetActive(false);
        }

        foreach (var key in _keys)
        {
            if (Input.KeyWentDown(key) && _panel.IsShownOrShowing && _button.OnButtonDown())
            {
                _held.Add(key);
            }
            else if (!Input.IsKeyHeld(key) && _held.Remove(key))
            {
                // Like a finger, this does not fire a button that was disabled meanwhile.
                ((IButton)_button).OnButtonFire();
            }
        }
    }
}
