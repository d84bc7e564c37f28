/*
 * Sorts the game's sounds into titled pages and lays out the keys of a page. MakeAll lists the
 * effects, lets each title take those with its prefix, and cuts every group into pages of at most
 * 24. Build then creates one JukeboxKey per sound and links the two: a face where the page's
 * colour is empty, a labelled button otherwise. The sound objects belong to the page, so they
 * outlast the keys and keep their state when a page is built again.
 */
using System.Text.RegularExpressions;
using Zipvale.Content.Screens;
using Zipvale.Content.Voices;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>Some sounds that belong together, each with a key to press.</summary>
internal sealed partial record JukeboxPage(string Title, string Color, JukeboxSound[] Sounds)
{
    private const int Columns = 4;
    private const int Faces = 6;
    /// <summary>
    /// Fills the grid in both layouts: 4 columns by 6 rows of keys, or 6 columns by 4 rows of
    /// faces.
    /// </summary>
    private const int MostKeys = 24;

    /// <summary>Creates the pages for all sounds. Whistles come first, with faces for those who cannot read.</summary>
    public static List<JukeboxPage> MakeAll()
    {
        var effects = EffectsWithoutEnds();
        var pages = new List<JukeboxPage>();
        // The empty colour makes Build choose faces, so each whistle needs a picture with a
        // matching name.
        Add("Whistles", "", "Whistle_");
        Add("Funnel Tunnel", "8BE05A", "FunnelTunnel_");
        Add("Daring Docks", "FFB169", "DaringDocks_");
        Add("Chilly Castle", "B7A6FF", "ChillyCastle_");
        Add("Roaring Falls", "FF9C90", "RoaringFalls_");
        Add("Races and menus", "7FD0FF", "ZVL2_");
        // The empty prefix matches every effect still in the list, so this call has to follow the
        // other prefixes.
        Add("All sorts", "FFE477", "");
        AddSounds("Music", "FFC83D", NamesIn(AudioManager.MusicPath).Select(static name => new MusicSound(name)));
        AddSounds("Voices", "7FE9DD", Lines.Names.Select(static name => new SpokenSound(name)));
        return pages;

        void Add(string title, string color, string start)
        {
            var family = effects.FindAll(sound => sound.Name.StartsWith(start, StringComparison.Ordinal));
            // Taken effects leave the list, so that none appears on two pages.
            effects.RemoveAll(family.Contains);
            AddSounds(title, color, family);
        }

        // A group of 50 sounds gives pages of 24, 24 and 2 with the same title; an empty group
        // gives no page.
        void AddSounds(string title, string color, IEnumerable<JukeboxSound> sounds) =>
            pages.AddRange(sounds.Chunk(MostKeys).Select(chunk => new JukeboxPage(title, color, chunk)));
    }

    public void Build(Transform page)
    {
        for (var i = 0; i < Sounds.Length; i++)
        {
            var key = Color.Length == 0 ? AddFace(page, i) : AddKey(page, i);
            key.Sound = Sounds[i];
        }
    }

    private static IEnumerable<string> NamesIn(string folder) =>
        Resources.PathsAt(folder).Select(path => path[folder.Length..]);

    /// <summary>Returns all effects. The start and the end of a loop are not listed separately.</summary>
    private static List<JukeboxSound> EffectsWithoutEnds()
    {
        var sounds = new List<JukeboxSound>();
        foreach (var name in NamesIn(AudioManager.SFXPath))
        {
            if (name.EndsWith("_LOOP", StringComparison.Ordinal))
            {
                // Cuts off the five characters of "_LOOP", because LoopingSound adds the endings
                // for start, loop and end itself.
                sounds.Add(new LoopingSound(name[..^5]));
            }
            else if (
                !name.EndsWith("_START", StringComparison.Ordinal) && !name.EndsWith("_END", StringComparison.Ordinal)
            )
            {
                sounds.Add(new EffectSound(name));
            }
        }

        return sounds;
    }

    private JukeboxKey AddFace(Transform page, int place)
    {
        // Keeps what follows the first underscore; without one, IndexOf gives -1 and the whole
        // name remains.
        var name = Sounds[place].Name[(Sounds[place].Name.IndexOf('_') + 1)..];
        // Place 7 is column 1 of row 1: x = -425 + 170 = -255 and y = 150 - 204 = -54.
        var (x, y) = (-425 + 170 * (place % Faces), 150 - 204 * (place / Faces));
        var holder = ScreenParts.AddGroup(page, name, x, y);
        ScreenParts.AddPicture(holder, "CharacterFaces/" + name, 160, 205);
        holder.AddComponent<BoxCollider>(static box => box.Size = new(166, 200, 0));
        holder.AddComponent<UIButton>();
        return holder.AddComponent<JukeboxKey>();
    }

    private JukeboxKey AddKey(Transform page, int place)
    {
        var (x, y) = (-396 + 264 * (place % Columns), 212 - 94 * (place / Columns));
        // The button's own sounds are removed, so that a press is heard only as the key's sound.
        // JukeboxKey needs the UIButton on the same object.
        var button = ScreenParts.AddButton<UIButton>(
            page,
            "Key",
            x,
            y,
            static button => (button.ButtonDownSFX, button.ButtonFireSFX) = (null, null),
            "Panels"
        );
        // Color alone would mean the record's property here, hence the qualified name of the
        // engine's type.
        button.Sprite!.Color = Engine.Color.FromHex(Color);
        var words = ScreenParts.AddWords(button.Transform, WordsOf(Sounds[place].Name), 0, 6, 26, 216);
        (words.Color, words.OutlineWidth) = (Engine.Color.FromHex("2F2A5C"), 0);
        words.ShadowColor = Engine.Color.Clear;
        // Shrinks words that are too tall and never enlarges them: a vertical extent of 50 halves
        // the character size.
        words.CharacterSize *= MathF.Min(1, 25 / words.LocalBounds.Extents.Y);
        return button.AddComponent<JukeboxKey>();
    }

    /// <summary>
    /// Returns a sound's label, such as "Whale Tail" for "DaringDocks_WhaleTail"; a long one has two lines.
    /// </summary>
    private static string WordsOf(string name)
    {
        var own = Families().Replace(name, "");
        var words = Seams().Replace(own.Replace('_', ' '), " ");
        // Looks for the first space from just before the middle. "ZVL2_PO_ButtonSparkles" becomes
        // "PO Button Sparkles" with 18 characters; the search starts at 8, finds the space at 9
        // and breaks the line before "Sparkles".
        var middle = words.IndexOf(' ', words.Length / 2 - 1);
        return words.Length > 15 && middle > 0 ? $"{words[..middle]}\n{words[(middle + 1)..]}" : words;
    }

    [GeneratedRegex("^(ZVL2|FunnelTunnel|DaringDocks|ChillyCastle|RoaringFalls)_(Music_)?")]
    private static partial Regex Families();

    /// <summary>
    /// Matches the empty place between a small letter and a capital or digit, so that runs of
    /// capitals such as "PO" stay together.
    /// </summary>
    [GeneratedRegex("(?<=[a-z])(?=[A-Z0-9])")]
    private static partial Regex Seams();
}
