namespace Velmora.Game;

/// <summary>A card of the inbox. Each kind has a template of its own, named after its <see cref="InboxType"/>.</summary>
public abstract class InboxElementBase : Behaviour
{
    public ulong eventId { get; protected set; }

    /// <summary>The other player.</summary>
    public ulong bdId { get; protected set; }
}
