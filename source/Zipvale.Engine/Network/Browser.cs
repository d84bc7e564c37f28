using SDL;

namespace Zipvale.Engine;

/// <summary>Opens pages and e-mails in the system's own programs.</summary>
public static class Browser
{
    /// <summary>Opens an address with the system's program; tests and offscreen runs replace it.</summary>
    public static Func<string, bool> Opener { get; set; } = static address => SDL3.SDL_OpenURL(address);

    /// <summary>
    /// Only absolute http, https and mailto addresses are opened: others could start programs or open files.
    /// </summary>
    public static bool Open(string address)
    {
        if (
            Uri.TryCreate(address, UriKind.Absolute, out var parsed)
            && parsed.Scheme is "http" or "https" or "mailto"
            && Opener(parsed.AbsoluteUri)
        )
        {
            Journal.NoteAddress(parsed.AbsoluteUri);
            return true;
        }

        Log.Warning($"The address {address} was not opened.");
        return false;
    }
}
