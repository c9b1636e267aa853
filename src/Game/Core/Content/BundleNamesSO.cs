using System.Text.Json.Serialization;

namespace Velmora.Game;

/// <summary>The bundles that the game uses: static ones must be there before it opens, the others come when needed.</summary>
public sealed class BundleNamesSO
{
    public List<TBundle> HDbundlesList { get; set; } = [];

    public List<TBundle> SDbundlesList { get; set; } = [];

    /// <summary>The entries of one kind for this device, up to date with the list of bundles.</summary>
    public List<TBundle> Take(bool isStatic)
    {
        var core = Core.Instance;
        var all = core.gs.GetGraphycQuality() == GraphycQuality.sd ? SDbundlesList : HDbundlesList;
        var taken = all.FindAll(entry => entry.isStatic == isStatic);
        foreach (var bundle in core.BundlesSettings?.bundles ?? [])
        {
            if (taken.Find(entry => entry.bundleName == bundle.name) is { } entry)
            {
                (entry.fs, entry.version, entry.crc) = (bundle.fs, bundle.version, bundle.crc);
            }
        }

        return taken;
    }

    public sealed class TBundle
    {
        public string bundleName { get; set; } = "";

        /// <summary>The lowest comes first.</summary>
        public int priority { get; set; }

        public bool isStatic { get; set; }

        public ulong fs { get; set; }

        public int version { get; set; }

        public uint crc { get; set; }

        [JsonIgnore]
        public Action? OnLoadingComplete { get; set; }

        [JsonIgnore]
        public List<Action> actions { get; } = [];

        public void AddAction(Action action)
        {
            if (!actions.Contains(action))
            {
                actions.Add(action);
            }
        }
    }
}
