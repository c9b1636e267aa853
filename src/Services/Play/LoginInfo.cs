namespace Velmora.Services;

/// <param name="IsNew">The player was made by this login.</param>
/// <param name="IsUpgrade">This login turned a guest into a registered identity account:
/// the argument of "onReqOnClientEnabled", and due once its reward.</param>
public sealed record LoginInfo(bool IsNew, bool IsUpgrade);
