using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Base class of components to which the device's native code sends messages, by the name of their object. Kept for
/// other games.
/// </summary>
public class NativeListener : Component
{
    /// <summary>Makes a new object with a listener, named after the listener's type.</summary>
    public static void RegisterListener<T>()
        where T : NativeListener, new() => new SceneObject(typeof(T).Name).AddComponent<T>();

    /// <summary>Shows a dialog with one button; both texts are keys of the string tables.</summary>
    public void BuildDialogBox(string confirmationButtonText, string message)
    {
        var dialog = new DialogBuilder
        {
            IsLocalized = true,
            ConfirmButtonText = confirmationButtonText,
            MessageText = message,
        };
        dialog.Confirmed += DialogBuilder.CloseDialog;
        dialog.ShowDialog();
    }
}
