using System.Text.Json.Serialization;

namespace Velmora.Game;

/// <summary>The music of each kind of screen.</summary>
public sealed class SoundtracksDataSO
{
    public List<SoundtrackData> Data { get; set; } = [];

    /// <summary>Name of the sound, or null.</summary>
    public string? GetSoundtrackByType(SoundtrackType type) => Data.Find(row => row.Type == type)?.Clip;

    public sealed class SoundtrackData
    {
        public string ClipName { get; set; } = "";

        [JsonConverter(typeof(JsonStringEnumConverter<SoundtrackType>))]
        public SoundtrackType Type { get; set; }

        public string Clip { get; set; } = "";
    }
}
