/*
 * Shows a message with buttons and reports one answer through Answered. OnCreate lays out either
 * the full dialog or, with FixedArea, the small one, so the texts, buttons and options must be set
 * before it runs. OnInput stores the target under a new press and compares it with the target at
 * release. Answer then decides whether that target closes the dialog.
 */
using System.Numerics;

namespace Zipvale.Engine;

/// <summary>A sheet with a title, a message and a row of buttons. Texts are shown as they are, never read as markup.</summary>
internal sealed class SystemDialog : SystemOverlay
{
    /// <summary>The result when Escape or a touch beside the sheet closed it.</summary>
    public const int Cancelled = -1;

    /// <summary>
    /// The target for a touch on the sheet beside its buttons, which Answer ignores. It must differ
    /// from Cancelled, which stands for a touch outside.
    /// </summary>
    private const int Nothing = -2;
    private const float Width = 620;
    private const float Margin = 30;
    private const float TallestTitle = 110;
    private const float TallestMessage = 420;

    internal string Title = "";
    internal string Message = "";
    internal string[] Buttons = [];
    internal bool IsCancellable;

    /// <summary>
    /// If set, the dialog is a small sheet without a title in this area, and the rest of the screen is not darkened.
    /// </summary>
    internal Rect? FixedArea;

    /// <summary>Receives the index of the button, or <see cref="Cancelled"/>, when the dialog has closed.</summary>
    internal Action<int>? Answered;

    /// <summary>
    /// The areas include the gaps around the plates, so a touch between two buttons still reaches
    /// one.
    /// </summary>
    private readonly List<(Rect Area, CanvasImage Plate)> _buttons = [];
    private Rect _area;
    /// <summary>
    /// Target is what lay under the pointer when it went down.
    /// </summary>
    private (bool IsOfFinger, long Source, int Target)? _press;
    /// <summary>
    /// Set only by a key press that this dialog received, so releasing an Escape held from before
    /// does not cancel it.
    /// </summary>
    private bool _isEscapeHeld;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (FixedArea is { } area)
        {
            BuildSmall(area);
        }
        else
        {
            Build();
        }
    }

    protected override void OnInput(in InputEvent happened)
    {
        var isSamePointer =
            _press is { } press && (press.IsOfFinger, press.Source) == (happened.IsOfFinger, happened.Source);
        switch (happened.Kind)
        {
            case InputKind.FingerDown:
            case InputKind.MouseDown when happened.Source == 0:
                Press((happened.IsOfFinger, happened.Source, TargetAt(happened.Position)));
                break;
            case InputKind.FingerUp or InputKind.MouseUp or InputKind.FingerCancel when isSamePointer:
                var target = _press!.Value.Target;
                Press(null);
                // Moving to another target before release takes the press back, as does a
                // cancelled touch.
                if (happened.Kind != InputKind.FingerCancel && target == TargetAt(happened.Position))
                {
                    Answer(target);
                }

                break;
            case InputKind.KeyDown when happened.Source == (long)Key.Escape:
                _isEscapeHeld = true;
                break;
            // Escape acts only on release: otherwise, the repeats of the held key would reach the game.
            case InputKind.KeyUp when happened.Source == (long)Key.Escape && _isEscapeHeld:
                Answer(Cancelled);
                break;
        }
    }

    private void Build()
    {
        const float Inner = Width - 2 * Margin;
        const float Row = 76;
        var (titleFont, messageFont) = (Letters(36), Letters(28));
        var title = HeightOf(Title, titleFont, TallestTitle);
        var message = HeightOf(Message, messageFont, TallestMessage);
        var row = Buttons.Length > 0 ? Row + 8 : 0;
        // With a title of 50, a message of 100 and buttons, the height is 50 + 100 + 84 + 60 =
        // 294. The message then ends 214 above the lower edge, exactly where the title begins.
        _area = Around(Vector2.Zero, new Vector2(Width, title + message + row + 2 * Margin));

        AddShade();
        AddSheet(24);
        AddText(Title, new Rect(-Inner / 2, _area.YMax - Margin - title, Inner, title), titleFont, Ink);
        AddText(Message, new Rect(-Inner / 2, _area.Y + Margin + row, Inner, message), messageFont, Ink);
        AddButtons(new Rect(_area.X + 14, _area.Y + 14, Width - 28, Row), gap: 6, Letters(28));

        // Measures at full size, because a best fit would adapt the letters instead of showing the
        // height they need. Text beyond the limit is shrunk or cut by the settings in Letters. An
        // empty text takes no space.
        static float HeightOf(string text, FontData font, float most) =>
            text.Length == 0
                ? 0
                : MathF.Min(new TextGenerator().Measure(text, font with { IsBestFit = false }, Inner).Y + 12, most);
    }

    private void BuildSmall(Rect area)
    {
        const float Row = 45;
        _area = area;
        AddSheet(14);
        // The message gets what the row of buttons at the lower edge leaves: 81.3 of a height of
        // 126.3, less 8 on each side.
        AddText(Message, Grown(area with { Y = area.Y + Row, Height = area.Height - Row }, -8), Letters(22), Ink);
        AddButtons(area with { Height = Row }, gap: 5, Letters(20));
    }

    /// <summary>
    /// The largest size equals the normal one, so the best fit can only shrink a text.
    /// </summary>
    private static FontData Letters(int size) =>
        new()
        {
            Alignment = TextAnchor.MiddleCenter,
            LineSpacing = 0.9f,
            IsRichText = false,
            IsBestFit = true,
            Truncates = true,
            Size = size,
            MaxSize = size,
        };

    private void AddSheet(float radius)
    {
        AddPlate(Root, _area, Ink, radius);
        // The smaller plate on top leaves a border of 2 units, and its smaller radius keeps the
        // border even at the corners.
        AddPlate(Root, Grown(_area, -2), Sheet, radius - 2);
    }

    private void AddText(string text, Rect area, FontData font, Color color) =>
        AddRect(Root, area)
            .AddComponent<CanvasText>(label => (label.Text, label.FontData, label.Color) = (text, font, color));

    private void AddButtons(Rect row, float gap, FontData font)
    {
        for (var i = 0; i < Buttons.Length; i++)
        {
            // Buttons share the row equally: two in a row of 592 get 296 each. Without buttons the
            // loop does not run, so nothing is divided by zero.
            var width = row.Width / Buttons.Length;
            var area = row with { X = row.X + i * width, Width = width };
            _buttons.Add((area, AddPlate(Root, Grown(area, -gap), Ground, 2 * gap)));
            AddText(Buttons[i], Grown(area, -gap - 2), font, Blue);
        }
    }

    private int TargetAt(Vector2 point)
    {
        // Buttons are tested first because they lie on the sheet, whose area would also match.
        var button = _buttons.FindIndex(button => button.Area.Contains(point));
        return button >= 0 ? button
            : _area.Contains(point) ? Nothing
            : Cancelled;
    }

    private void Press((bool IsOfFinger, long Source, int Target)? press)
    {
        _press = press;
        for (var i = 0; i < _buttons.Count; i++)
        {
            // No button has a negative index, so a press beside the buttons, or null, gives all
            // plates their normal colour.
            _buttons[i].Plate.Color = i == press?.Target ? Edge : Ground;
        }
    }

    private void Answer(int target)
    {
        // If the dialog cannot be cancelled, Escape and touches outside leave it open, and only a
        // button answers.
        if (target >= 0 || target == Cancelled && IsCancellable)
        {
            Close();
            Answered?.Invoke(target);
        }
    }
}
