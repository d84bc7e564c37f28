/*
 * Builds small HTML pages from strings: Element escapes its text, and Page wraps finished markup
 * in the common frame.
 */
using System.Net;

namespace Zipvale.Workshop.Server;

/// <summary>The plain pages that the server shows.</summary>
public static class Html
{
    public const string ContentType = "text/html; charset=utf-8";

    public static string Escape(string? text) => WebUtility.HtmlEncode(text ?? "");

    public static string Element(string tag, string? text) => $"<{tag}>{Escape(text)}</{tag}>\n";

    /// <summary>
    /// Only the title is escaped here. The body goes in as it is, so callers must build it from
    /// escaped parts.
    /// </summary>
    public static string Page(string title, string body) =>
        $"""
            <!doctype html>
            <html lang="en">
            <meta charset="utf-8">
            {Element("title", title)}
            <body style="font-family: sans-serif; max-width: 44em; margin: auto; padding: 1em">
            {body}
            </body>
            </html>
            """;
}
