namespace Zipvale.Engine.Java;

/// <summary>
/// Asks the user in a small dialog and remembers a yes. Requests for a permission whose dialog is open share its
/// answer. Storage is always granted.
/// </summary>
[JavaClass("com.tavro.permissions.Permissions")]
internal sealed class Permissions
{
    private const int Storage = 7;
    private const int AllowButton = 1;

    /// <summary>The dialog's area. The game's guide to permissions is laid out around it.</summary>
    private static readonly Rect s_popupArea = new(-134.445f, -62.95f, 269.99f, 126.3f);

    /// <summary>What each permission gives access to; the index is the number of the media type.</summary>
    private static readonly string[] s_subjects =
    [
        "camera",
        "microphone",
        "contacts",
        "location",
        "phone",
        "sensors",
        "messages",
        "storage",
        "photos",
    ];

    /// <summary>The open dialogs, each with the objects and methods that wait for its answer.</summary>
    private static readonly Dictionary<int, (SystemDialog Dialog, HashSet<(string, string)> Receivers)> s_open = [];

    public static bool CheckPermission(int mediaType) =>
        mediaType == Storage || Preferences.GetInt(KeyOf(mediaType)) == 1;

    public static void RequestPermission(int mediaType, string objectName, string methodName)
    {
        if (CheckPermission(mediaType))
        {
            Reply((objectName, methodName), isGranted: true);
            return;
        }

        if (s_open.TryGetValue(mediaType, out var asked) && asked.Dialog != null)
        {
            asked.Receivers.Add((objectName, methodName));
            return;
        }

        HashSet<(string, string)> receivers = [(objectName, methodName)];
        var dialog = SystemOverlay.Open<SystemDialog>(dialog =>
        {
            dialog.Message = $"May {Application.ProductName} use your {s_subjects[mediaType]}?";
            dialog.Buttons = ["No", "Allow"];
            (dialog.FixedArea, dialog.IsCancellable, dialog.Answered) = (s_popupArea, true, Answer);
        });
        s_open[mediaType] = (dialog, receivers);

        void Answer(int button)
        {
            s_open.Remove(mediaType);
            if (button == AllowButton)
            {
                Preferences.SetInt(KeyOf(mediaType), 1);
            }

            foreach (var receiver in receivers)
            {
                Reply(receiver, button == AllowButton);
            }
        }
    }

    /// <summary>Whether storage is permitted, the only permission that the game requires.</summary>
    public static bool AreRequiredPermissionsGranted() => CheckPermission(Storage);

    private static void Reply((string Object, string Method) receiver, bool isGranted) =>
        MainThread.Post(() => Messages.Send(receiver.Object, receiver.Method, isGranted ? "GRANTED" : "DENIED"));

    private static string KeyOf(int mediaType) => "Device.Permission." + s_subjects[mediaType];
}
