namespace Zipvale.Engine.Java;

/// <summary>Asks the user in a small dialog and remembers a yes. Storage is always granted.</summary>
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

    public static bool CheckPermission(int mediaType) =>
        mediaType == Storage || Preferences.GetInt(KeyOf(mediaType)) == 1;

    public static void RequestPermission(int mediaType, string objectName, string methodName)
    {
        if (CheckPermission(mediaType))
        {
            Answer(AllowButton);
            return;
        }

        SystemOverlay.Open<SystemDialog>(dialog =>
        {
            dialog.Message = $"May {Application.ProductName} use your {s_subjects[mediaType]}?";
            dialog.Buttons = ["No", "Allow"];
            (dialog.FixedArea, dialog.IsCancellable, dialog.Answered) = (s_popupArea, true, Answer);
        });

        void Answer(int button)
        {
            if (button == AllowButton)
            {
                Preferences.SetInt(KeyOf(mediaType), 1);
            }

            MainThread.Post(() => Messages.Send(objectName, methodName, button == AllowButton ? "GRANTED" : "DENIED"));
        }
    }

    /// <summary>Whether storage is permitted, the only permission that the game requires.</summary>
    public static bool AreRequiredPermissionsGranted() => CheckPermission(Storage);

    private static string KeyOf(int mediaType) => "Device.Permission." + s_subjects[mediaType];
}
