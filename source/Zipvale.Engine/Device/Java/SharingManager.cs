namespace Zipvale.Engine.Java;

/// <summary>
/// Opens a draft in the system's mail program, by a `mailto` address. This cannot carry an attachment or formatting.
/// </summary>
[JavaClass("com.tavro.email.SharingManager")]
internal static class SharingManager
{
    public static void SendEmail(
        string? receivers,
        string? subject,
        string? body,
        bool hasAttachment,
        string? attachmentPath,
        string? attachmentName,
        string? attachmentMimeType,
        bool isHtml
    )
    {
        var given = (receivers ?? "").Split(
            [',', ';'],
            StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries
        );
        var addresses = given
            .Where(IsAddress)
            .Select(static address => Uri.EscapeDataString(address).Replace("%40", "@"))
            .ToArray();
        if (addresses.Length < given.Length)
        {
            Log.Warning("A receiver of the e-mail is no address and was left out.");
        }

        if (hasAttachment)
        {
            Log.Warning($"The e-mail opens without its attachment {attachmentName}.");
        }

        // A line break in the subject would begin a further header.
        var title = Uri.EscapeDataString((subject ?? "").ReplaceLineEndings(" "));
        var text = Uri.EscapeDataString((body ?? "").ReplaceLineEndings("\r\n"));
        var others = addresses.Length > 1 ? $"to={string.Join(',', addresses[1..])}&" : "";
        Browser.Open($"mailto:{addresses.FirstOrDefault()}?{others}subject={title}&body={text}");
    }

    private static bool IsAddress(string text) =>
        text.Split('@') is [{ Length: > 0 } name, var host]
        && !name.Any(static letter => char.IsControl(letter) || char.IsWhiteSpace(letter))
        && Uri.CheckHostName(host) == UriHostNameType.Dns;
}
