namespace Zipvale.Framework;

/// <summary>A message of the operating system's own, above everything. It works before any screen or camera exists.</summary>
public interface INativeDialog
{
    /// <summary>The back key or a touch outside closes it.</summary>
    bool IsCancellable { set; }

    /// <summary>Title and message are keys of the string tables.</summary>
    bool IsLocalized { set; }

    string? Message { set; }

    string? Title { set; }

    /// <summary>Replaces a button with the same index.</summary>
    void AddButton(NativeDialogButton button);

    /// <summary>Without buttons it cannot be closed.</summary>
    void Show();
}
