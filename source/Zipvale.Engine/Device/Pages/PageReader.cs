using System.Text;
using System.Text.RegularExpressions;
using AngleSharp.Dom;
using AngleSharp.Html.Parser;

namespace Zipvale.Engine;

/// <summary>Takes the headings, paragraphs, lists and links out of HTML. Scripts, pictures and forms are left out.</summary>
internal sealed partial class PageReader
{
    /// <summary>The limit of nested elements, which are read recursively. No normal page reaches it.</summary>
    private const int DeepestNesting = 256;

    /// <summary>
    /// In characters. A longer paragraph continues in the next block, since a block is laid out within one frame.
    /// </summary>
    private const int LongestBlock = 2000;

    private static readonly HashSet<string> s_unread = Names(
        "audio button canvas embed iframe input math object script select style svg template textarea title video"
    );

    private static readonly HashSet<string> s_blocks = Names(
        "address article aside blockquote caption dd details div dl dt figcaption figure footer form "
            + "h1 h2 h3 h4 h5 h6 header hr li main nav ol p pre section summary table tr ul"
    );

    private readonly Uri _address;
    private readonly DomainLists _lists;
    private readonly List<PageBlock> _blocks = [];
    private readonly List<Uri> _links = [];
    private readonly StringBuilder _text = new();
    private string _marker = "";
    private bool _isAfterBlank = true;

    private PageReader(Uri address, DomainLists lists) => (_address, _lists) = (address, lists);

    [GeneratedRegex(@"[ \p{Cc}]+")]
    private static partial Regex Blanks { get; }

    /// <summary>
    /// Reads a page. This may take very long: call it on a worker thread. Links that the lists do not allow become
    /// plain words.
    /// </summary>
    /// <param name="encoding">If null, it is detected from the page.</param>
    public static async Task<Page> ReadAsync(
        byte[] html,
        Encoding? encoding,
        Uri address,
        DomainLists lists,
        CancellationToken cancellation
    )
    {
        var parser = new HtmlParser();
        using var bytes = new MemoryStream(html);
        var document = await (
            encoding is null
                ? parser.ParseDocumentAsync(bytes, cancellation)
                : parser.ParseDocumentAsync(encoding.GetString(html).TrimStart('\uFEFF'), cancellation)
        ).ConfigureAwait(false);

        var reader = new PageReader(address, lists);
        if (document.Body is { } body)
        {
            reader.ReadChildren(body, default);
            reader.EndBlock(default);
        }

        return new Page(address, reader._blocks, reader._links);
    }

    private static HashSet<string> Names(string names) => [.. names.Split(' ')];

    private void ReadChildren(IElement parent, Context context)
    {
        if (context.Depth > DeepestNesting)
        {
            throw new InvalidDataException("The page is nested too deeply.");
        }

        var itemCount = 0;
        foreach (var node in parent.ChildNodes)
        {
            if (node is IText text)
            {
                AddText(text.Data, context);
            }
            else if (
                node is IElement element
                && !s_unread.Contains(element.LocalName)
                && !element.HasAttribute("hidden")
            )
            {
                var marker =
                    element.LocalName != "li" ? null
                    : parent.LocalName == "ol" ? $"{++itemCount}."
                    : "•";
                ReadElement(element, marker, context);
            }
        }
    }

    private void ReadElement(IElement element, string? marker, Context outer)
    {
        var name = element.LocalName;
        var isBlock = s_blocks.Contains(name);
        if (isBlock)
        {
            EndBlock(outer);
            _marker = marker ?? _marker;
        }
        else if (name == "br" && _text.Length is > 0 and < LongestBlock)
        {
            _text.Append('\n');
            _isAfterBlank = true;
        }
        else if (name is "td" or "th")
        {
            AddText(" ", outer);
        }

        var inner = name switch
        {
            ['h', >= '1' and <= '6' and var level] => outer with { Heading = level - '0' },
            "li" or "dd" or "blockquote" => outer with { Indent = outer.Indent + 1 },
            "b" or "strong" or "th" or "dt" => outer with { IsBold = true },
            "i" or "em" => outer with { IsItalic = true },
            "a" => outer with { Link = AddLink(element.GetAttribute("href")) },
            _ => outer,
        };
        ReadChildren(element, inner with { Depth = outer.Depth + 1 });
        if (isBlock)
        {
            EndBlock(inner);
            _marker = marker is null ? _marker : "";
        }
    }

    /// <summary>
    /// Returns the index of a link; null if it leads nowhere, to a place on the same page, or to a page that the lists
    /// do not allow.
    /// </summary>
    private int? AddLink(string? reference)
    {
        if (
            reference is null or ['#', ..]
            || !Uri.TryCreate(_address, reference, out var target)
            || !_lists.Allows(target)
        )
        {
            return null;
        }

        _links.Add(target);
        return _links.Count - 1;
    }

    private void AddText(string text, Context context)
    {
        var rest = Blanks.Replace(text, " ").AsSpan();
        while (!(rest = _isAfterBlank ? rest.TrimStart(' ') : rest).IsEmpty)
        {
            var length = Math.Min(rest.Length, LongestBlock);
            if (length < rest.Length && rest[..length].LastIndexOf(' ') is > 0 and var blank)
            {
                length = blank;
            }

            AddRun(rest[..length].ToString(), context);
            rest = rest[length..];
            if (!rest.IsEmpty || _text.Length >= LongestBlock)
            {
                EndBlock(context);
            }
        }
    }

    private void AddRun(string words, Context context)
    {
        _isAfterBlank = words[^1] == ' ';

        // A zero-width space escapes text of the page that looks like a tag.
        var run = words.Replace("<", "<\u200B");
        run = context.IsBold ? $"<b>{run}</b>" : run;
        run = context.IsItalic ? $"<i>{run}</i>" : run;
        _text.Append(context.Link is { } link ? $"<link={link}>{run}</link>" : run);
    }

    private void EndBlock(Context context)
    {
        if (_text.ToString().Trim() is { Length: > 0 } text)
        {
            _blocks.Add(new PageBlock(text, context.Heading, context.Indent, _marker));
            _marker = "";
        }

        _text.Clear();
        _isAfterBlank = true;
    }

    /// <summary>The formatting that a text inherits from the elements around it.</summary>
    private readonly record struct Context(int Depth, int Heading, int Indent, bool IsBold, bool IsItalic, int? Link);
}
