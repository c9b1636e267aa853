using System.Text.Json.Serialization;

namespace Velmora.Game;

/// <summary>Something that must hold before a popup opens by itself. Features add their own classes.</summary>
[JsonConverter(typeof(KindConverter<Condition>))]
public abstract class Condition : Node
{
    public abstract bool IsReady();
}
