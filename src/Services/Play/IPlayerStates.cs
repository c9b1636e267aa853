using System.Text.Json;

namespace Velmora.Services;

/// <summary>How the rules read what is kept of players. What they change in its form leaves every older state readable.</summary>
public interface IPlayerStates
{
    /// <summary>The form in which the rules write states now, from 1 up. Each state is kept with its number.</summary>
    int Form { get; }

    /// <summary>
    /// A state of this form or an older one, in the form of now. Every state comes through here when the services start, several
    /// at a time, so the rules meet no other. Whatever they could not play with must fail here, for then the last good copy steps
    /// in.
    /// </summary>
    /// <exception cref="JsonException">The state can't be read.</exception>
    string Carry(string state, int form);
}
