using System.Runtime.InteropServices;

namespace Velmora.Engine;

/// <summary>A sound by name. Its length is known at once; its samples arrive in the background when something is to be heard.</summary>
public sealed class SoundClip
{
    private readonly SoundForm _form;
    private readonly Func<byte[]?> _read;
    private volatile short[]? _samples;
    private int _loading;

    internal SoundClip(string name, SoundForm form, Func<byte[]?> read) => (Name, _form, _read) = (name, form, read);

    public string Name { get; }

    /// <summary>Seconds.</summary>
    public float Length => (float)_form.Frames / _form.Rate;

    internal int Channels => _form.Channels;

    internal int Rate => _form.Rate;

    internal int Frames => _form.Frames;

    /// <summary>Null until they are loaded, and for music, which never is as a whole.</summary>
    internal short[]? Samples => _samples;

    /// <summary>Gets the sound ready to be heard; music comes as a stream, anew for each time it plays.</summary>
    /// <param name="from">The second at which music begins.</param>
    internal MusicStream? Load(float from = 0)
    {
        if (_form.IsMusic)
        {
            var music = new MusicStream(Name, Frames, _read, (int)(from * Rate));
            music.KeepAhead();
            return music;
        }

        if (Interlocked.Exchange(ref _loading, 1) == 0)
        {
            Task.Run(ReadSamples);
        }

        return null;
    }

    private void ReadSamples()
    {
        // A sound that cannot be read is heard as silence of its length, so that what waits for its end goes on.
        var samples = new short[_form.Frames * _form.Channels];
        try
        {
            if (_read() is { } file)
            {
                var wanted = MemoryMarshal.AsBytes(samples.AsSpan());
                var found = file.AsSpan(Math.Min(_form.Start, file.Length));
                found[..Math.Min(found.Length, wanted.Length)].CopyTo(wanted);
            }
        }
        catch (Exception error)
        {
            Log.Exception(error, $"The sound \"{Name}\" stays silent");
        }

        _samples = samples;
    }
}
