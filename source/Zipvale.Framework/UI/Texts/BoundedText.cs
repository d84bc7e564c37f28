using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Breaks and shrinks a text until it fits the box collider on the same object.</summary>
[Requires(typeof(TextMesh))]
public class BoundedText : Component
{
    public bool IsMultiline;

    /// <summary>The smallest character size to which a text is shrunk.</summary>
    public float CharacterSizeMin = 0.02f;

    /// <summary>How much the character size of a multi-line text shrinks at each step.</summary>
    public float MultilineCharacterSizeStep = 0.5f;

    public Color TextColor = Color.Black;

    /// <summary>Whether the text keeps the colour of its mesh.</summary>
    public bool IgnoreTextColor;

    internal bool _cancelRefreshIfTextSizeIsZero;

    private TextMesh? _textMesh;
    private TextSizeCalculator? _textSizeCalculator;

    // A copy that has not been changed yet is fitted like its original.

    /// <summary>The text before it was broken into lines.</summary>
    [Stored]
    private string _source = "";

    /// <summary>The character size after the text was last fitted.</summary>
    [Stored]
    private float _fittedSize;

    /// <summary>Raised after every refresh.</summary>
    public event Action? OnTextRefreshed;

    /// <summary>The text as it was last fitted, including its line breaks.</summary>
    public string CurrentText { get; set; } = "";

    /// <summary>The character size that every new text has before it is shrunk.</summary>
    public float DefaultCharacterSize { get; set; }

    public void Initialize()
    {
        if (_textMesh != null)
        {
            return;
        }

        _textMesh = GetComponent<TextMesh>()!;
        _textSizeCalculator = new TextSizeCalculator(_textMesh);
        if (_textMesh.CharacterSize != _fittedSize)
        {
            DefaultCharacterSize = _textMesh.CharacterSize;
        }

        TakeText();
        if (!IgnoreTextColor)
        {
            SetTextColor(TextColor, true);
        }
    }

    public virtual void UpdateText(string text)
    {
        Initialize();
        if (text != _source || _textMesh!.Text != CurrentText)
        {
            _textMesh!.Text = text;
            TakeText();
        }
    }

    /// <summary>Colours only this text. The second argument is ignored, because texts share their materials.</summary>
    public void SetTextColor(Color newTextColor, bool useMaterialColor)
    {
        Initialize();
        TextColor = newTextColor;
        _textMesh!.Color = newTextColor;
    }

    public void ForceRefresh()
    {
        Initialize();
        TakeText();
    }

    protected virtual string ParseAndReplaceText(string text) => text;

    protected override void Start()
    {
        base.Start();
        Initialize();
    }

    protected override void AfterFrameUpdate()
    {
        base.AfterFrameUpdate();
        if (_textMesh != null && CurrentText != _textMesh.Text)
        {
            TakeText();
        }
    }

    /// <summary>Fits the text again, taking the mesh's text as the source if it has changed.</summary>
    private void TakeText()
    {
        if (_textMesh!.Text != CurrentText)
        {
            _source = _textMesh.Text;
        }

        _textMesh.CharacterSize = DefaultCharacterSize;
        Refresh();
    }

    private void Refresh()
    {
        if (_cancelRefreshIfTextSizeIsZero && _textSizeCalculator is { Height: 0, Width: 0 })
        {
            CurrentText = _textMesh!.Text;
            return;
        }

        _textMesh!.Text = ParseAndReplaceText(_source);
        if (GetComponent<BoxCollider>() is var box && box != null)
        {
            Fit(box.Transform.SizeToWorld(Vector3.Abs(box.Size)));
        }

        (CurrentText, _fittedSize) = (_textMesh.Text, _textMesh.CharacterSize);
        OnTextRefreshed?.Invoke();
    }

    private void Fit(Vector3 box)
    {
        var text = _textMesh!.Text;
        if (IsMultiline)
        {
            Shrink(text, box);
        }
        else
        {
            _textMesh.Text = text.Replace('\n', ' ');
        }

        var width = _textSizeCalculator!.Width;
        if (width > box.X)
        {
            var size = _textMesh.CharacterSize;
            _textMesh.CharacterSize = Math.Max(Math.Min(CharacterSizeMin, size), size * box.X / width);
        }
    }

    /// <summary>Shrinks the text by as few steps as possible until its lines are no higher than the box.</summary>
    private void Shrink(string text, Vector3 box)
    {
        var largest = _textMesh!.CharacterSize;
        var (few, many) = (0, 0);
        if (!Fits(0) && MultilineCharacterSizeStep > 0)
        {
            many = (int)MathF.Ceiling(Math.Max(0, largest - CharacterSizeMin) / MultilineCharacterSizeStep);
            while (many - few > 1)
            {
                var middle = (few + many) / 2;
                (few, many) = Fits(middle) ? (few, middle) : (middle, many);
            }

            Fits(many);
        }

        bool Fits(int steps)
        {
            _textMesh.CharacterSize =
                steps == 0 ? largest : Math.Max(CharacterSizeMin, largest - steps * MultilineCharacterSizeStep);
            _textMesh.Text = LocalizedTextUtility.FormatMultiline(text, box.X, _textSizeCalculator!.GetTextWidth);
            return _textSizeCalculator.Height <= box.Y;
        }
    }
}
