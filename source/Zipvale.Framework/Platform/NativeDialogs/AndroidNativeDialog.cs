using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Shows the device's dialog, and receives the index of the pressed button.</summary>
public sealed class AndroidNativeDialog : JavaProxy, INativeDialog
{
    private readonly SortedDictionary<int, NativeDialogButton> _buttons = [];
    private readonly JavaObject _javaObject = new("com.tavro.platforms.android.AndroidDialog");

    public AndroidNativeDialog()
        : base("com.tavro.platforms.android.AndroidDialogProxy") => _javaObject.Call("setProxy", this);

    public bool IsCancellable
    {
        set => _javaObject.Call("setCancelable", value);
    }

    public bool IsLocalized { get; set; }

    public string? Message { get; set; }

    public string? Title { get; set; }

    public void AddButton(NativeDialogButton button)
    {
        ArgumentNullException.ThrowIfNull(button);
        _buttons[button.Index] = button;
    }

    public void Show()
    {
        _javaObject.Call("setMessage", Translate(Message));
        _javaObject.Call("setTitle", Translate(Title));
        if (_buttons.Count == 0)
        {
            _javaObject.Call("setDismissable", false);
        }
        else
        {
            var delimiter = ChooseDelimiter();
            _javaObject.Call("setButtons", ToDelimitedString(_buttons.Values, delimiter), delimiter);
        }

        _javaObject.Call("run");
    }

    public void Hide() => _javaObject.Call("dismiss");

    public void OnButtonPressed(int index) => _buttons.GetValueOrDefault(index)?.Action?.Invoke();

    /// <summary>
    /// Buttons without a text are skipped, which shifts the indices of those after them: give every button a text.
    /// </summary>
    public static string ToDelimitedString(IEnumerable<NativeDialogButton> buttons, string delimiter)
    {
        ArgumentNullException.ThrowIfNull(buttons);
        return string.Join(delimiter, buttons.Select(static button => button.Text).OfType<string>());
    }

    private string? Translate(string? text) =>
        IsLocalized && text is not null && CoreServices.TryGet<ILocalizationService>(out var localization)
            ? localization.GetText(text, null)
            : text;

    /// <summary>
    /// Returns a colon, or the next character that occurs in no text: the Java side splits at every occurrence.
    /// </summary>
    private string ChooseDelimiter()
    {
        var texts = ToDelimitedString(_buttons.Values, "");
        var delimiter = ':';
        while (texts.Contains(delimiter))
        {
            delimiter++;
        }

        return delimiter.ToString();
    }
}
