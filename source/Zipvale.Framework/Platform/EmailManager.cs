using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Opens an e-mail as a draft in the device's own mail app. The program sends nothing itself. On a desktop, the draft
/// has only the text of an HTML body, and no attachment: tell the user to add the file.
/// </summary>
public static class EmailManager
{
    private static JavaClass SharingManager => field ??= new JavaClass("com.tavro.email.SharingManager");

    /// <param name="receivers">Separated by commas or semicolons.</param>
    public static void SendEmail(
        string? receivers,
        string? subject,
        string? body,
        bool hasAttachment,
        string? attachmentPath,
        string? attachmentName,
        string? attachmentMimeType,
        bool isHtml
    ) =>
        SharingManager.Call(
            "SendEmail",
            receivers,
            subject,
            body,
            hasAttachment,
            attachmentPath,
            attachmentName,
            attachmentMimeType,
            isHtml
        );
}
