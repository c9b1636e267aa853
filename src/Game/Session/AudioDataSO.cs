/*
 * Finds an effect's row by its clipName. The first lookup builds the index from Data and keeps it,
 * so rows added later are not found.
 */
using System.Text.Json.Serialization;

namespace Velmora.Game;

/// <summary>The effects the game asks for by name.</summary>
public sealed class AudioDataSO
{
    private Dictionary<string, AudioData>? _byName;

    public List<AudioData> Data { get; set; } = [];

    public AudioData? GetAudioByName(string name)
    {
        if (_byName is null)
        {
            _byName = [];
            foreach (var row in Data)
            {
                // Of rows with the same clipName the first counts.
                _byName.TryAdd(row.clipName, row);
            }
        }

        // An unknown name gives null, and PlayOneShot then plays nothing.
        return _byName.GetValueOrDefault(name);
    }

    [JsonConverter(typeof(JsonStringEnumConverter<AudioType>))]
    public enum AudioType
    {
        Location = 0,
        UI = 1,
    }

    public sealed class AudioData
    {
        public string clipName { get; set; } = "";

        public AudioType type { get; set; }

        /// <summary>Name of the sound.</summary>
        public string clip { get; set; } = "";

        public float volumeScale { get; set; } = 1;
    }
}
