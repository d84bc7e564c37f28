/*
 * Loads a page, shows it as a scrolling column and turns input into drags, flings, key scrolling
 * and taps. OnCreate builds the sheet and starts the first load, so Address and Lists must be set
 * before it runs. While _load is set, Update follows the load and there is no column; afterwards,
 * Update calls Glide for the movement of each frame. Input keeps one press, which ends as a drag
 * or as a tap on the cross or a link. A link starts the next load in the same panel.
 */
using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Shows a web page as text, below its address and a close button. Fingers, the wheel and the arrow keys scroll it; a
/// page that cannot be shown closes the panel.
/// </summary>
internal sealed class PagePanel : SystemOverlay
{
    private const float DragThreshold = 10;
    private const float WheelStep = 90;

    // Speeds in units per second, and the share of a fling's speed that is left after one second.
    private const float KeySpeed = 700;
    /// <summary>
    /// A fling at 1000 has a speed of 30 after one second and stops below 20, after about 1.1
    /// seconds.
    /// </summary>
    private const float SlowestFling = 20;
    private const float FlingDecay = 0.03f;

    private static readonly Rect s_sheet = Around(Vector2.Zero, new Vector2(960, 720));
    /// <summary>
    /// Y grows upwards from the centre: the view reaches from -344 to 260, below the address field,
    /// which begins at 282.
    /// </summary>
    private static readonly Rect s_view = new(-430, -344, 860, 604);
    private static readonly Rect s_cross = Around(new Vector2(430, 310), new Vector2(64));

    internal string Address = "";
    internal DomainLists Lists = DomainLists.None;

    /// <summary>Called when a page is shown: the first one, and each one that a link leads to.</summary>
    internal Action? Shown;

    /// <summary>Receives the reason why a page was not shown, after the panel has closed.</summary>
    internal Action<string>? Failed;

    internal Action? Dismissed;

    private CanvasText _addressLine = null!;
    private CanvasImage _crossPlate = null!;
    private CanvasImage _bar = null!;
    private RectTransform _ring = null!;
    private RectTransform? _view;
    private PageLoad? _load;
    private PageColumn? _column;
    /// <summary>
    /// The finger or mouse button that is followed. A new one that goes down replaces it, and the
    /// events of the earlier one are then ignored.
    /// </summary>
    private Press? _press;
    private Key? _heldKey;
    /// <summary>
    /// The distance dragged since the last Glide, which turns it into a speed and resets it.
    /// </summary>
    private float _dragged;
    /// <summary>
    /// Units per second; positive values move towards the end of the page.
    /// </summary>
    private float _speed;

    protected override void OnCreate()
    {
        base.OnCreate();
        AddShade();
        AddPlate(Root, s_sheet, Ink, 40);
        AddPlate(Root, Grown(s_sheet, -3), Sheet, 37);
        AddPlate(Root, new Rect(s_sheet.X + 3, s_view.YMax, s_sheet.Width - 6, 2), Edge, 1);
        AddPlate(Root, new Rect(-446, 282, 826, 56), Ground, 28);
        var field = AddRect(Root, new Rect(s_view.X + 6, 282, 784, 56));
        field.AddComponent<RectMask>();
        _addressLine = AddRect(field, Around(Vector2.Zero, field.Size)).AddComponent<CanvasText>();
        _addressLine.Color = Ink;
        _addressLine.FontData = new FontData
        {
            Size = 22,
            Alignment = TextAnchor.MiddleLeft,
            IsRichText = false,
            Wraps = false,
        };

        _crossPlate = AddPlate(Root, s_cross, Ground, 32);
        foreach (var angle in (ReadOnlySpan<float>)[45, -45])
        {
            var stroke = AddPlate(Root, Around(s_cross.Center, new Vector2(36, 8)), Ink, 4);
            stroke.Transform.LocalEulerAngles = new Vector3(0, 0, angle);
        }

        // The bar has no height yet: ScrollBy gives it its size and place once there is a column.
        _bar = AddPlate(Root, new Rect(452, 0, 10, 0), Edge, 5);
        _ring = AddRing(Sheet, Ink);
        Load(Address);
    }

    protected override void Update()
    {
        base.Update();
        if (_load is not null)
        {
            TurnRing(_ring);
            FollowLoad(_load);
        }
        else
        {
            // The step is limited, so that one long frame does not make the page jump.
            Glide(MathF.Min(Time.UnscaledDeltaTime, Time.LongestStep));
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Only a load that is still held needs this, because FollowLoad disposes of one that has
        // brought its page.
        _load?.Dispose();
    }

    protected override void OnInput(in InputEvent happened)
    {
        var point = happened.Position;
        // Both parts are compared, since a finger and a mouse button may have the same number.
        var isPressing =
            _press is { } press && (press.IsOfFinger, press.Source) == (happened.IsOfFinger, happened.Source);
        switch (happened.Kind)
        {
            case InputKind.FingerDown:
            // The condition belongs to the mouse alone: a finger with any number starts a press.
            case InputKind.MouseDown when happened.Source == 0:
                SetPress(new Press(happened.IsOfFinger, happened.Source, point, point));
                _speed = 0;
                break;
            case InputKind.FingerMove or InputKind.MouseMove when isPressing:
                Drag(_press!.Value, point);
                break;
            case InputKind.FingerUp or InputKind.MouseUp or InputKind.FingerCancel when isPressing:
                var ended = _press!.Value;
                SetPress(null);
                // A cancelled touch must not follow a link or close the panel. After a drag,
                // _speed is left as it is, and Glide continues it as a fling.
                if (happened.Kind != InputKind.FingerCancel && !ended.IsDrag)
                {
                    Tap(ended.Start, point);
                }

                break;
            case InputKind.Wheel:
                _speed = 0;
                // For the wheel, the position holds the amount turned: a Y of 1 scrolls 90 units
                // back towards the start.
                ScrollBy(-point.Y * WheelStep);
                break;
            case InputKind.KeyDown:
                PressKey((Key)happened.Source);
                break;
            case InputKind.KeyUp when (Key)happened.Source == _heldKey:
                ReleaseKey();
                break;
            case InputKind.ReleaseAll:
                SetPress(null);
                // The key is forgotten without ReleaseKey, so a held Escape does not close the
                // panel.
                _heldKey = null;
                break;
        }
    }

    /// <summary>
    /// No load is running when this is called: it happens at creation or from Tap, which needs a
    /// column. Clearing the column turns off scrolling and links until the next page is there.
    /// </summary>
    private void Load(string address)
    {
        DestroyNow(_view.OrNull()?.SceneObject);
        (_column, _speed, _bar.IsEnabled) = (null, 0, false);
        _ring.SceneObject.SetActive(true);
        _load = new PageLoad(address, Lists);
    }

    private void FollowLoad(PageLoad load)
    {
        load.Step();
        if (load.Address is { } address)
        {
            // The address is shown without the user name, which could be mistaken for the host, and without the query.
            const int LongestShown = 120;
            // IdnHost gives an international host name in its ASCII form, so letters that resemble
            // others stand out. A port appears only if it is not the usual one.
            var shown =
                $"https://{address.IdnHost}{(address.IsDefaultPort ? "" : $":{address.Port}")}{address.AbsolutePath}";
            _addressLine.Text = shown[..Math.Min(shown.Length, LongestShown)];
        }

        if (load.Error is { } error)
        {
            Close();
            Failed?.Invoke(error);
        }
        else if (load.Page is { } page)
        {
            load.Dispose();
            _load = null;
            _ring.SceneObject.SetActive(false);
            _view = AddRect(Root, s_view);
            _view.AddComponent<RectMask>();
            _column = new PageColumn(page, _view, Ink, Blue);
            // Moves nothing, but sets up the scroll bar for the new column.
            ScrollBy(0);
            Shown?.Invoke();
        }
    }

    private void SetPress(Press? press)
    {
        _press = press;
        _crossPlate.Color = press is { } held && s_cross.Contains(held.Start) ? Edge : Ground;
    }

    private void Drag(Press press, Vector2 point)
    {
        // A press that began on the cross never becomes a drag. Elsewhere, a movement of up to 10
        // units still counts as a tap. Last stays at the start until then, so the first step of a
        // drag covers the whole distance.
        if (press.IsDrag || !s_cross.Contains(press.Start) && Vector2.Distance(press.Start, point) > DragThreshold)
        {
            _press = press with { Last = point, IsDrag = true };
            _dragged += point.Y - press.Last.Y;
            ScrollBy(point.Y - press.Last.Y);
        }
    }

    private void Tap(Vector2 start, Vector2 end)
    {
        // Sliding off the cross before release closes nothing.
        if (s_cross.Contains(start) && s_cross.Contains(end))
        {
            Dismiss();
        }
        else if (s_view.Contains(start) && _column?.LinkAt(Root.PointToWorld(new Vector3(start, 0)).XY()) is { } link)
        {
            Load(link.AbsoluteUri);
        }
    }

    private void PressKey(Key key)
    {
        (_heldKey, _speed) = (key, 0);
        if (key is Key.PageUp or Key.PageDown or Key.Space)
        {
            // A tenth of the view stays visible as context: a step is 543.6 of 604 units.
            ScrollBy(s_view.Height * (key == Key.PageUp ? -0.9f : 0.9f));
        }
    }

    private void ReleaseKey()
    {
        // Escape acts only on release: otherwise, the repeats of the held key would reach the game.
        if (_heldKey == Key.Escape)
        {
            Dismiss();
        }

        _heldKey = null;
    }

    private void Glide(float seconds)
    {
        if (_press is not null)
        {
            // Averages the frame's speed with the former one: a steady 500 gives 250, then 375. A
            // finger that rests before it lifts halves the speed in each frame and so hardly
            // flings. A frame of zero length would divide by zero and is left out.
            _speed = seconds > 0 ? float.Lerp(_speed, _dragged / seconds, 0.5f) : _speed;
        }
        else if (_heldKey is Key.Up or Key.Down)
        {
            ScrollBy(seconds * (_heldKey == Key.Up ? -KeySpeed : KeySpeed));
        }
        else if (MathF.Abs(_speed) > SlowestFling)
        {
            ScrollBy(seconds * _speed);
            // The power makes the slowdown the same at any frame rate.
            _speed *= MathF.Pow(FlingDecay, seconds);
        }

        _dragged = 0;
    }

    private void ScrollBy(float way)
    {
        if (_column is null)
        {
            return;
        }

        _column.ScrollTo(_column.Scrolled + way);
        var (hidden, track) = (_column.Height - s_view.Height, Grown(s_view, -16));
        _bar.IsEnabled = hidden > 0;
        if (hidden > 0)
        {
            // For a column of 1208 units, the track of 572 gives a bar of 286. Scrolled by 302 of
            // the 604 hidden units, its top is at 244 - 286 / 2 = 101 and its centre at -42, the
            // middle of the view. Very long pages keep a bar of 40.
            var (bar, length) = (_bar.RectTransform, MathF.Max(track.Height * s_view.Height / _column.Height, 40));
            var top = track.YMax - (track.Height - length) * _column.Scrolled / hidden;
            bar.Size = bar.Size with { Y = length };
            bar.AnchoredPosition = bar.AnchoredPosition with { Y = top - length / 2 };
        }
    }

    /// <summary>
    /// For closing by the user. A direct call of Close does not invoke Dismissed.
    /// </summary>
    private void Dismiss()
    {
        Close();
        Dismissed?.Invoke();
    }

    private readonly record struct Press(
        bool IsOfFinger,
        long Source,
        Vector2 Start,
        Vector2 Last,
        bool IsDrag = false
    );
}
