namespace Velmora.Services;

/// <summary>The rules of the whole game. Every call comes from the host, one at a time, so it needs no locks.</summary>
public interface IGame
{
    /// <summary>The player of this id, made with the start values when the store knows no state for it.</summary>
    IPlayer Open(ulong dbid);

    /// <summary>
    /// Players changed since the last call, with their state as text. The host writes them in one
    /// transaction before any answer leaves.
    /// </summary>
    IReadOnlyCollection<PlayerState> TakeChanges();

    /// <summary>Whether <see cref="TakeChanges"/> has anything to give.</summary>
    bool HasChanges => true;

    /// <summary>A rule has failed half-way: whoever changed since <see cref="TakeChanges"/> was last called is again as he was then.</summary>
    void Undo();

    /// <summary>A new settings document is in use from here on; the clients hear of it next.</summary>
    void SettingsChanged(string settingsJson)
    {
    }
}
