using System.Text;
using System.Text.RegularExpressions;

namespace Zipvale.Engine.Java;

/// <summary>
/// Opens a draft in the system's mail program, by a `mailto` address. This cannot carry an attachment or formatting, so
/// only the text of an HTML body is used.
/// </summary>
[JavaClass("com.tavro.email.SharingManager")]
internal static partial class SharingManager
{
    /// <summary>A tag of rich text. The reader marks other text that begins like one with a zero-width space.</summary>
    [GeneratedRegex("<(?!\u200B)[^>]*>|\u200B")]
    private static partial Regex Markup { get; }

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
        var plainBody = isHtml && body is not null ? TextOf(body) : body ?? "";
        var text = Uri.EscapeDataString(plainBody.ReplaceLineEndings("\r\n"));
        var others = addresses.Length > 1 ? $"to={string.Join(',', addresses[1..])}&" : "";
        Browser.Open($"mailto:{addresses.FirstOrDefault()}?{others}subject={title}&body={text}");
    }

    /// <summary>The words of HTML, with a line for each heading, paragraph and item of a list.</summary>
    private static string TextOf(string html)
    {
        var (bytes, home) = (Encoding.UTF8.GetBytes(html), new Uri("https://localhost"));
        var page = PageReader.ReadAsync(bytes, Encoding.UTF8, home, DomainLists.None, CancellationToken.None).Result;
        var lines = page.Blocks.Select(static block => $"{block.Marker} {Markup.Replace(block.Text, "")}".TrimStart());
        return string.Join('\n', lines);
    }

    private static bool IsAddress(string text) =>
        text.Split('@') is [{ Length: > 0 } name, var host]
        && !name.Any(static letter => char.IsControl(letter) || char.IsWhiteSpace(letter))
        && Uri.CheckHostName(host) == UriHostNameType.Dns;
}
