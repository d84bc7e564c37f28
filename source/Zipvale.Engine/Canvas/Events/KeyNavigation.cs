using System.Numerics;

namespace Zipvale.Engine;

/// <summary>Moves the selection with the arrow keys, and presses it with Enter or Space.</summary>
internal sealed class KeyNavigation(EventSystem system)
{
    private const float FirstRepeat = 0.4f;
    private const float NextRepeat = 0.12f;

    /// <summary>In the order of <see cref="MoveDirection"/>.</summary>
    private static readonly Key[] s_arrows = [Key.Up, Key.Down, Key.Left, Key.Right];

    private MoveDirection? _held;
    private float _repeatIn;

    /// <summary>The last selection by keys, restored when something else has cleared it.</summary>
    private Selectable? _last;
    private Vector2? _lastPlace;

    public void Step()
    {
        if (NextMove() is { } direction)
        {
            Move(direction);
        }
        else if (Input.KeyWentDown(Key.Enter) || Input.KeyWentDown(Key.Space))
        {
            Press();
        }
    }

    public void Cancel() => _held = null;

    /// <summary>
    /// Returns the selected control, after selecting one if necessary; null if no control can be selected. A control
    /// that is disabled while it is selected stays so, because the next press must not hit another one.
    /// </summary>
    public Selectable? EnsureSelection()
    {
        var selected = system.SelectedControl;
        var control =
            selected is { KeepsSelection: true } && selected == _last
                ? selected
                : Usable(selected) ?? Usable(_last) ?? First();
        if (control != null)
        {
            (_last, _lastPlace) = (control, control.RectTransform.RectIn(null).Center);
            system.Select(control.SceneObject);
        }

        return control is { KeepsSelection: true } ? control : null;
    }

    private MoveDirection? NextMove()
    {
        for (var i = 0; i < s_arrows.Length; i++)
        {
            if (Input.KeyWentDown(s_arrows[i]))
            {
                _repeatIn = FirstRepeat;
                return _held = (MoveDirection)i;
            }
        }

        if (_held is not { } held || !Input.IsKeyHeld(s_arrows[(int)held]))
        {
            return _held = null;
        }

        _repeatIn -= Time.UnscaledDeltaTime;
        if (_repeatIn > 0)
        {
            return null;
        }

        _repeatIn = NextRepeat;
        return held;
    }

    private void Move(MoveDirection direction)
    {
        if (!EventSystem.IsUsingKeys)
        {
            ShowSelection();
        }
        else if (EnsureSelection() is { } control && !control.OnMove(direction))
        {
            // Beyond the last control there may still be text to read, so the key scrolls.
            var area =
                control.SceneObject.GetComponentInParent<ScrollArea>().OrNull()
                ?? control.Canvas.OrNull()?.GetComponentInChildren<ScrollArea>();
            area.OrNull()?.Step(direction);
        }
    }

    private void Press()
    {
        // Shown by a key before, or clicked and still in view, even if it is disabled for a moment.
        var isKnown = EventSystem.IsUsingKeys || system.SelectedControl is { KeepsSelection: true, IsInView: true };
        if (!isKnown)
        {
            ShowSelection();
        }
        else if (Usable(system.SelectedControl) is { } control)
        {
            system.UseKeys(true);
            _last = control;
            control.OnSubmit();
        }
    }

    /// <summary>
    /// After a tap or click, the first key only shows what the next one will press or move from. What a finger has
    /// scrolled away is not selected again, so that the list does not jump back to it.
    /// </summary>
    private void ShowSelection()
    {
        if (system.SelectedControl is { IsInView: false })
        {
            system.Select(null);
        }

        _last = _last is { IsDestroyed: false, IsInView: true } ? _last : null;
        if (EnsureSelection() is not null)
        {
            system.UseKeys(true);
        }
    }

    /// <summary>
    /// The control nearest to the last selection. Before any selection, the first usable one of
    /// <see cref="EventSystem.FirstByKeys"/>, or else the one at the upper left.
    /// </summary>
    private Selectable? First()
    {
        if (_lastPlace is null && system.FirstByKeys.Find(static control => Usable(control) != null) is { } named)
        {
            return named;
        }

        Selectable? best = null;
        var bestScore = float.PositiveInfinity;
        foreach (var control in Selectable.Active)
        {
            if (Usable(control) == null)
            {
                continue;
            }

            var box = control.RectTransform.RectIn(null);
            var score = _lastPlace is { } place ? Vector2.Distance(place, box.Center) : box.X - 4 * box.YMax;
            score += control.IsInView ? 0 : Selectable.OutOfView;
            if (score < bestScore)
            {
                (best, bestScore) = (control, score);
            }
        }

        return best;
    }

    private static Selectable? Usable(Selectable? control) => control != null && control.TakesKeys ? control : null;
}
