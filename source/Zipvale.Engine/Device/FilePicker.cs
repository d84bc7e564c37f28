using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;

namespace Zipvale.Engine;

/// <summary>The system's dialog for choosing a picture file. The game continues while it is open.</summary>
internal static unsafe class FilePicker
{
    /// <summary>The system reads this filter for as long as a dialog is open, so it is never freed.</summary>
    private static SDL_DialogFileFilter* s_filter;

    /// <summary>
    /// Opens the dialog. The callback receives the path on the main thread; it is not called if no file is chosen.
    /// Tests replace this.
    /// </summary>
    public static Action<Action<string>> PickPicture { get; set; } = AskSystem;

    private static void AskSystem(Action<string> onPicked)
    {
        if (Window.Current is not { IsOffscreen: false })
        {
            ReportMissing("there is no window");
            return;
        }

        if (s_filter is null)
        {
            s_filter = (SDL_DialogFileFilter*)NativeMemory.Alloc((nuint)sizeof(SDL_DialogFileFilter));
            s_filter->name = (byte*)Marshal.StringToCoTaskMemUTF8("Pictures");
            s_filter->pattern = (byte*)Marshal.StringToCoTaskMemUTF8("png;jpg;jpeg;webp");
        }

        var callback = GCHandle.ToIntPtr(GCHandle.Alloc(onPicked));
        SDL3.SDL_ShowOpenFileDialog(&OnAnswer, callback, null, s_filter, 1, (byte*)null, false);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnAnswer(nint callback, byte** paths, int filter)
    {
        var handle = GCHandle.FromIntPtr(callback);
        var onPicked = (Action<string>)handle.Target!;
        handle.Free();
        if (paths is null)
        {
            ReportMissing(SDL3.SDL_GetError());
        }
        else if (Marshal.PtrToStringUTF8((nint)paths[0]) is { Length: > 0 } path)
        {
            MainThread.Post(() => onPicked(path));
        }
    }

    private static void ReportMissing(string? reason) =>
        MainThread.Post(() => Log.Warning($"There is no file picker: {reason}"));
}
