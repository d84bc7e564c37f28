namespace Zipvale.Framework;

/// <summary>A button of a native dialog. Indices count from 0, in the order of the buttons.</summary>
public sealed class NativeDialogButton(int index, string? text, Action? action)
{
    public Action? Action { get; set; } = action;

    public int Index { get; set; } = index;

    public string? Text { get; set; } = text;
}
