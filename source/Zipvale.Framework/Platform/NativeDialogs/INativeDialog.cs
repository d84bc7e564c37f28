namespace Zipvale.Framework;

/// <summary>A dialog of the operating system, above everything. It works before any screen or camera exists.</summary>
public interface INativeDialog
{
    /// <summary>Whether the back key or a touch outside closes the dialog.</summary>
    bool IsCancellable { set; }

    /// <summary>Whether title and message are keys of the string tables. One that they lack shows no text.</summary>
    bool IsLocalized { set; }

    string? Message { set; }

    string? Title { set; }

    /// <summary>Replaces a button with the same index.</summary>
    void AddButton(NativeDialogButton button);

    /// <summary>Shows the dialog. If it has no buttons, the user cannot close it.</summary>
    void Show();
}
