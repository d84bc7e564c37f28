using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;

namespace Zipvale.Engine;

/// <summary>The system's dialog for choosing a picture file. The game continues while it is open.</summary>
internal static unsafe class FilePicker
{
    /// <summary>The system reads this filter for as long as a dialog is open, so it is never freed.</summary>
    private static SDL_DialogFileFilter* s_filter;

    /// <summary>The callbacks of the open dialog; null while none is open.</summary>
    private static Action<string>? s_picked;

    /// <summary>
    /// Opens the dialog, or waits for the one that is open. The callback receives the path on the main thread; it is
    /// not called if no file is chosen. Tests replace this.
    /// </summary>
    public static Action<Action<string>> PickPicture { get; set; } = AskSystem;

    private static void AskSystem(Action<string> onPicked)
    {
        if (Window.Current is not { IsOffscreen: false })
        {
            ReportMissing("there is no window");
            return;
        }

        var isOpen = s_picked is not null;
        s_picked = s_picked - onPicked + onPicked;
        if (isOpen)
        {
            return;
        }

        if (s_filter is null)
        {
            s_filter = (SDL_DialogFileFilter*)NativeMemory.Alloc((nuint)sizeof(SDL_DialogFileFilter));
            s_filter->name = (byte*)Marshal.StringToCoTaskMemUTF8("Pictures");
            s_filter->pattern = (byte*)Marshal.StringToCoTaskMemUTF8("png;jpg;jpeg;webp");
        }

        SDL3.SDL_ShowOpenFileDialog(&OnAnswer, 0, null, s_filter, 1, (byte*)null, false);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnAnswer(nint context, byte** paths, int filter)
    {
        if (paths is null)
        {
            ReportMissing(SDL3.SDL_GetError());
        }

        var path = paths is null ? null : Marshal.PtrToStringUTF8((nint)paths[0]);
        MainThread.Post(() => Close(path));
    }

    private static void Close(string? path)
    {
        var picked = s_picked;
        s_picked = null;
        if (path is { Length: > 0 })
        {
            picked?.Invoke(path);
        }
    }

    private static void ReportMissing(string? reason) =>
        MainThread.Post(() => Log.Warning($"There is no file picker: {reason}"));
}
