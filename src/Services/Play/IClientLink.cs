namespace Velmora.Services;

/// <summary>
/// The rules' way to one player's client. Values are converted to the types of AccountInterface:
/// any integer that fits, bool, string, float or double; a record is an
/// <c>IReadOnlyDictionary&lt;string, object&gt;</c> with every field of its type (others are ignored);
/// a list is any <c>IEnumerable</c> of such values. A value or name that does not fit throws at once.
/// Values are copied at the call, so the caller may go on changing its lists.
/// After each call of the rules the host saves what changed, then sends what was pushed, in one piece and in order.
/// While the client is away, what is pushed is kept and sent when it comes back.
/// </summary>
public interface IClientLink
{
    /// <summary>Pushes a property, also when its value is unchanged.</summary>
    void SetProperty(string name, object value);

    /// <summary>Calls a client method of the account.</summary>
    void Call(string method, params object[] args);
}
