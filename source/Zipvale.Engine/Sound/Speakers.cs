using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;

namespace Zipvale.Engine;

/// <summary>Passes the mixer's sound to the sound card, which requests it on its own thread.</summary>
internal static unsafe class Speakers
{
    private static readonly float[] s_buffer = new float[8192];

    /// <summary>The name of the system's current output device; empty without one.</summary>
    public static string DeviceName =>
        SDL3.SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) == 0
            ? ""
            : SDL3.SDL_GetAudioDeviceName(SDL3.SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK) ?? "";

    /// <summary>
    /// Opens the sound device. Returns false if there is none; the game then runs in silence until one is connected.
    /// </summary>
    public static bool Start()
    {
        SilenceAlsaErrors();
        if (SDL3.SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) && Open())
        {
            return true;
        }

        LogSilence();
        return false;
    }

    /// <summary>Starts the sound if the game has none yet. It then follows the system's default device.</summary>
    public static void OnDeviceAdded()
    {
        if (!Mixer.IsDrivenByHand)
        {
            return;
        }

        // SDL may notice a device but not that it is now the default one. It looks for that when it starts, and then
        // reports all devices again.
        SDL3.SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        _ = SDL3.SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) && Open();
        SDL3.SDL_PumpEvents();
        SDL3.SDL_FlushEvent((uint)SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED);
    }

    private static bool Open()
    {
        var format = new SDL_AudioSpec
        {
            format = SDL3.SDL_AUDIO_F32,
            channels = 2,
            freq = Mixer.Frequency,
        };
        var stream = SDL3.SDL_OpenAudioDeviceStream(SDL3.SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, 0);
        if (stream == null)
        {
            return false;
        }

        Mixer.IsDrivenByHand = false;
        return SDL3.SDL_ResumeAudioStreamDevice(stream);
    }

    private static void LogSilence() =>
        Log.Warning(
            Application.IsDevelopmentBuild
                ? $"There is no sound: {SDL3.SDL_GetError()}"
                : "There is no sound: no device was found to play it."
        );

    /// <summary>
    /// Silences ALSA, which prints every step of its search on the terminal if there is no sound card.
    /// </summary>
    private static void SilenceAlsaErrors()
    {
        if (
            OperatingSystem.IsLinux()
            && NativeLibrary.TryLoad("libasound.so.2", out var alsa)
            && NativeLibrary.TryGetExport(alsa, "snd_lib_error_set_handler", out var setHandler)
        )
        {
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<void>, int>)setHandler)(&IgnoreAlsaError);
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void IgnoreAlsaError() { }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint userData, SDL_AudioStream* stream, int needed, int total)
    {
        try
        {
            Put(stream, needed);
        }
        catch (Exception exception)
        {
            Mixer.Report(exception);
        }
    }

    private static void Put(SDL_AudioStream* stream, int needed)
    {
        while (needed > 0)
        {
            var samples = Math.Min(needed / sizeof(float), s_buffer.Length) & ~1;
            if (samples == 0)
            {
                return;
            }

            Mixer.Render(s_buffer.AsSpan(0, samples));
            fixed (float* data = s_buffer)
            {
                SDL3.SDL_PutAudioStreamData(stream, (nint)data, samples * sizeof(float));
            }

            needed -= samples * sizeof(float);
        }
    }
}
