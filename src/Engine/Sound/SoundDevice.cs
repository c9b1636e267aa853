/*
 * Opens the default playback device through SDL and feeds it from the player's mixer. TryOpen
 * starts the audio subsystem, opens a stream and sets it running. From then on SDL calls Fill
 * whenever the stream wants data, and Fill finds its way back to the object through a GCHandle.
 * Dispose undoes these steps.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Velmora.Engine;

/// <summary>The machine's loudspeakers, which take what a player mixes.</summary>
internal sealed unsafe class SoundDevice : IDisposable
{
    /// <summary>About ten milliseconds: a tap is heard when it is felt.</summary>
    private const string DeviceFrames = "512";

    private readonly SoundPlayer _player;
    private readonly float[] _buffer = new float[8192];
    private readonly SDL_AudioStream* _stream;
    private GCHandle _self;

    private SoundDevice(SoundPlayer player)
    {
        _player = player;
        // Native code holds only this number, so the handle also keeps the object from being
        // collected while Fill can be called.
        _self = GCHandle.Alloc(this);
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, DeviceFrames);
        var form = new SDL_AudioSpec { channels = 2, format = SDL_AUDIO_F32, freq = Mixer.Rate };
        _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &form, &Fill, GCHandle.ToIntPtr(_self));
    }

    /// <summary>Null, with the reason logged, on a machine that cannot sound.</summary>
    public static SoundDevice? TryOpen(SoundPlayer player)
    {
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            var device = new SoundDevice(player);
            if (device._stream is not null)
            {
                // From here on the player loads samples, and its Update no longer skips time,
                // since mixing moves it on.
                player.IsHeard = true;
                device.Run(true);
                return device;
            }

            // The reason is read before Dispose, whose own SDL calls could replace it.
            Log.Info($"Playing without sound: {SDL_GetError()}.");
            device.Dispose();
            return null;
        }

        Log.Info($"Playing without sound: {SDL_GetError()}.");
        return null;
    }

    public void Run(bool running)
    {
        if (running)
        {
            SDL_ResumeAudioStreamDevice(_stream);
        }
        else
        {
            SDL_PauseAudioStreamDevice(_stream);
        }
    }

    public void Dispose()
    {
        _player.IsHeard = false;
        if (_stream is not null)
        {
            // The stream goes before the handle, because Fill looks the handle up.
            SDL_DestroyAudioStream(_stream);
        }

        _self.Free();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint self, SDL_AudioStream* stream, int wanted, int total)
    {
        var device = (SoundDevice)GCHandle.FromIntPtr(self).Target!;
        while (wanted > 0)
        {
            // An odd count of floats is rounded up to whole stereo frames: 1025 becomes 1026.
            // 40000 bytes are 10000 floats and take two rounds, 8192 and 1808.
            var samples = Math.Min((wanted / sizeof(float)) + 1 & ~1, device._buffer.Length);
            device._player.Mixer.Mix(device._buffer.AsSpan(0, samples));
            fixed (float* start = device._buffer)
            {
                SDL_PutAudioStreamData(stream, (nint)start, samples * sizeof(float));
            }

            wanted -= samples * sizeof(float);
        }
    }
}
