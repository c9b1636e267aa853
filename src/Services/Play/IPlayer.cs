namespace Velmora.Services;

/// <summary>One player's rules and state. The host never runs two calls of the game at a time.</summary>
public interface IPlayer
{
    /// <summary>
    /// The client takes up the player: push every property through the link. All of them go out as one
    /// update before the entity is made; a call made here goes out after it. What has to reach the client
    /// before its screens open is sent in the answer to "reqOnClientEnabled", which comes next.
    /// A player who was in the game is logged out first.
    /// </summary>
    /// <param name="isUpgrade">This login turned a guest into a registered identity account:
    /// the argument of "onReqOnClientEnabled", and due once its reward.</param>
    void Login(IClientLink link, bool isUpgrade);

    /// <summary>
    /// The client is back after its connection was lost, and may have missed anything sent shortly before:
    /// push every property again, and all that "reqOnClientEnabled" brings. It arrives after what has waited.
    /// </summary>
    void Return();

    /// <summary>
    /// A request of the client, by the names of AccountInterface.BaseMethods. Arguments have the exact
    /// .NET type of their wire type (byte, uint, long, float, bool, string...), a list is a
    /// <c>List&lt;object&gt;</c> and a record a <c>Dictionary&lt;string, object&gt;</c>.
    /// </summary>
    void Handle(string method, object[] args);

    /// <summary>He has made a link that invites others.</summary>
    void Invite();

    /// <summary>Called a few times a second while he is in the game: refills, timed rewards, events.</summary>
    void KeepTime();

    /// <summary>The session is over; the link is dead from here on.</summary>
    void Logout();
}
