using System.Numerics;
using System.Text.Json.Serialization;

namespace Velmora.Game;

/// <summary>Names, places and looks of the helpers.</summary>
public sealed class HelpersSettings
{
    public List<HelperElement> HelperElements { get; set; } = [];

    public HelperElement? GetHelperByID(int id) => HelperElements.Find(element => element.ID == id);

    public sealed class HelperElement
    {
        public int ID { get; set; }

        /// <summary>Key in the sheet "UI", as are the description and the world's name.</summary>
        public string Name { get; set; } = "";

        public string Description { get; set; } = "";

        public int WorldToUnlock { get; set; }

        public string unlockWorldName { get; set; } = "";

        /// <summary>The helper as it stands beside the slot machine.</summary>
        public Template? slotTemplate { get; set; }

        public float[] place { get; set; } = [0, 0];

        [JsonIgnore]
        public Vector2 PositionInSlotMashineWindow => new(place[0], place[1]);

        public bool HasAnimation { get; set; }

        public Sprite? mapActiveIcon { get; set; }

        public Sprite? mapLockedIcon { get; set; }
    }
}
