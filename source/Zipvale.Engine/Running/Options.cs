/*
 * Turns the command line into an immutable set of options. Parse starts from the defaults and
 * walks the arguments from left to right, replacing the record with a changed copy for each one,
 * so a repeated option keeps its last value. Small helpers check numbers, sizes, tiers and
 * language tags, and bad input ends in a StartFailure whose sentence names the problem. Rules that
 * span several options are checked only after the loop, so the order of arguments does not matter
 * to them.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Zipvale.Engine;

/// <summary>The command line's options.</summary>
public sealed partial record Options
{
    /// <summary>Name of one showcase scene; empty prints their list.</summary>
    public string? Showcase { get; private init; }

    /// <summary>Whether the game runs without a window, a display server (X11 or Wayland) and a sound card.</summary>
    public bool IsOffscreen { get; private init; }

    /// <summary>The number of frames after which the run ends; 0 = when requested.</summary>
    public int Frames { get; private init; }

    /// <summary>Only every Nth frame is drawn, and the last.</summary>
    public int DrawEvery { get; private init; } = 1;

    /// <summary>No frame before this one is drawn.</summary>
    public int DrawFrom { get; private init; } = 1;

    /// <summary>
    /// Null when not given, so that the measured tier stays in force.
    /// </summary>
    public QualityTier? Tier { get; private init; }

    public string? TouchesFile { get; private init; }

    public string? PictureFile { get; private init; }

    public string? SoundFile { get; private init; }

    /// <summary>
    /// Null when not given, which keeps a chosen seed of 0 distinct; negative seeds are accepted
    /// too.
    /// </summary>
    public int? Seed { get; private init; }

    public string? DataFolder { get; private init; }

    /// <summary>
    /// From 16 to 16384 when given. Without --size the default still counts: the window takes its
    /// shape from it and scales it to suit the monitor.
    /// </summary>
    public int Width { get; private init; } = 1280;

    public int Height { get; private init; } = 720;

    /// <summary>Whether the size was given, and must not follow the monitor.</summary>
    public bool HasSize { get; private init; }

    public string? Locale { get; private init; }

    public bool WantsReport { get; private init; }

    /// <summary>
    /// Parsing goes on after --help, so an invalid argument elsewhere still raises a failure.
    /// </summary>
    public bool WantsHelp { get; private init; }

    /// <summary>Whether the run is reproducible on every machine, however long it takes.</summary>
    public bool IsScripted => IsOffscreen && Frames > 0;

    /// <summary>
    /// Kept by hand beside the switch in Parse: an option added there needs a line here, because
    /// the failure messages send the user to this text.
    /// </summary>
    public const string Help = """
        --showcase NAME      open one showcase scene; without NAME list them
        --offscreen          no window, no display server, no sound card; same pictures
        --frames N           end after N frames; with --offscreen each lasts 1/60 s
        --touches FILE       play touches: lines "frame finger down|move|up x y", x and y from 0 to 1,
                             origin lower left, or "frame key NAME down|up"
        --draw-every N       with --offscreen: draw only every Nth frame and the last
        --draw-from N        with --offscreen: draw no frame before the Nth
        --tier low|mid|high  override the measured device tier for this run
        --picture FILE       write the last frame as PNG; with {frame} in its name, every drawn frame
        --sound FILE         write the sound as WAV
        --seed N             random seed
        --data DIR           store everything in this folder
        --size WxH           window size, and with it the shape of the picture
        --locale TAG         language, such as de-DE
        --report             at the end one line of JSON with times, memory and errors
        """;

    /// <summary>Parses the arguments; invalid ones raise a <see cref="StartFailure"/>.</summary>
    public static Options Parse(IReadOnlyList<string> arguments)
    {
        var options = new Options();
        for (var i = 0; i < arguments.Count; i++)
        {
            var name = arguments[i];
            // The next argument counts as a value unless it starts with two dashes. A single dash
            // is let through, so "--seed -5" gives -5.
            var value = i + 1 < arguments.Count && !arguments[i + 1].StartsWith("--") ? arguments[i + 1] : null;
            // Runs only in the cases that call it, so a flag without a value does not fail; a
            // missing or empty value does.
            string Value() =>
                value is { Length: > 0 }
                    ? value
                    : throw new StartFailure($"{name} needs a value after it; see --help.");

            options = name switch
            {
                "--showcase" => options with { Showcase = value ?? "" },
                "--offscreen" => options with { IsOffscreen = true },
                "--frames" => options with { Frames = Number(name, Value(), least: 1) },
                "--draw-every" => options with { DrawEvery = Number(name, Value(), least: 1) },
                "--draw-from" => options with { DrawFrom = Number(name, Value(), least: 1) },
                "--tier" => options with { Tier = TierNamed(Value()) },
                "--touches" => options with { TouchesFile = Value() },
                "--picture" => options with { PictureFile = Value() },
                "--sound" => options with { SoundFile = Value() },
                "--seed" => options with { Seed = Number(name, Value(), least: int.MinValue) },
                "--data" => options with { DataFolder = Value() },
                "--size" => options.WithSize(Value()),
                "--locale" => options with { Locale = LanguageTag(Value()) },
                "--report" => options with { WantsReport = true },
                "--help" or "-h" => options with { WantsHelp = true },
                _ => throw new StartFailure($"Unknown argument {name}; --help lists all."),
            };
            // A flag leaves the next word alone, so in "--offscreen 60" the 60 is read as an
            // argument of its own and rejected as unknown.
            var takesValue = name is not ("--offscreen" or "--report" or "--help" or "-h");
            if (takesValue && value is not null)
            {
                // Steps over the value just used; otherwise the 60 of "--frames 60" would be taken
                // for an option in the next round.
                i++;
            }
        }

        // Passes when both values are 1, even if given explicitly. If both are larger, the message
        // names --draw-every.
        return options is { DrawEvery: 1, DrawFrom: 1 } or { IsOffscreen: true }
            ? options
            : throw new StartFailure(
                $"--draw-{(options.DrawEvery > 1 ? "every" : "from")} works only together with --offscreen."
            );
    }

    private static QualityTier TierNamed(string text) =>
        text.ToLowerInvariant() switch
        {
            "low" => QualityTier.Low,
            "mid" => QualityTier.Mid,
            "high" => QualityTier.High,
            _ => throw new StartFailure($"--tier must be low, mid or high, not {text}."),
        };

    /// <summary>
    /// Needs exactly two parts around a lowercase x, digits only, each from 16 to 16384: "1280x720"
    /// passes, "1280X720" and "-1280x720" fail. HasSize then keeps the window from adapting the
    /// size to the monitor.
    /// </summary>
    private Options WithSize(string text)
    {
        var sides = text.Split('x');
        return
            sides.Length == 2
            && int.TryParse(sides[0], NumberStyles.None, CultureInfo.InvariantCulture, out var width)
            && int.TryParse(sides[1], NumberStyles.None, CultureInfo.InvariantCulture, out var height)
            && width is >= 16 and <= 16384
            && height is >= 16 and <= 16384
            ? this with
            {
                Width = width,
                Height = height,
                HasSize = true,
            }
            : throw new StartFailure($"--size needs width and height in pixels, such as 1280x720, not {text}.");
    }

    /// <summary>
    /// Checks only the form of the tag, not whether such a language exists, and returns it
    /// unchanged.
    /// </summary>
    private static string LanguageTag(string text) =>
        LanguageTagPattern().IsMatch(text)
            ? text
            : throw new StartFailure($"--locale needs a language tag such as de-DE, not {text}.");

    /// <summary>
    /// Two or three letters, then any number of parts of two to eight letters or digits, each after
    /// a hyphen: "de" and "zh-Hant-TW" match, "de_DE" does not.
    /// </summary>
    [GeneratedRegex("^[a-zA-Z]{2,3}(-[a-zA-Z0-9]{2,8})*$")]
    private static partial Regex LanguageTagPattern();

    /// <summary>
    /// The bound is inclusive, and a number too large for an int fails like any other bad text.
    /// With int.MinValue as the bound the message leaves out the range; "--frames 0" yields
    /// "--frames needs a whole number from 1 up, not 0."
    /// </summary>
    private static int Number(string name, string text, int least) =>
        int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number)
        && number >= least
            ? number
            : throw new StartFailure(
                $"{name} needs a whole number{(least > int.MinValue ? $" from {least} up" : "")}, not {text}."
            );
}
