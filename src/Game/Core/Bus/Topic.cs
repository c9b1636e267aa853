using System.Runtime.CompilerServices;

namespace Velmora.Game;

/// <summary>
/// Something that a bus can tell; its name is that of the field that declares it, unless another is given. The kinds below
/// also say what it tells: a listener or a sender whose arguments differ does not compile.
/// </summary>
public abstract class Topic(string name)
{
    public string Name { get; } = name;

    public override string ToString() => Name;
}

/// <summary>Told by the game server's client and the player's account over <see cref="Net.Event"/>.</summary>
public sealed class NetEvent([CallerMemberName] string name = "") : Topic(name);

public sealed class NetEvent<T>([CallerMemberName] string name = "") : Topic(name);

public sealed class NetEvent<T1, T2>([CallerMemberName] string name = "") : Topic(name);

public sealed class NetEvent<T1, T2, T3>([CallerMemberName] string name = "") : Topic(name);

public sealed class NetEvent<T1, T2, T3, T4>([CallerMemberName] string name = "") : Topic(name);

/// <summary>Told within the client over <see cref="Messages"/>.</summary>
public sealed class GameMessage([CallerMemberName] string name = "") : Topic(name);

public sealed class GameMessage<T>([CallerMemberName] string name = "") : Topic(name);

public sealed class GameMessage<T1, T2>([CallerMemberName] string name = "") : Topic(name);

public sealed class GameMessage<T1, T2, T3>([CallerMemberName] string name = "") : Topic(name);

public sealed class GameMessage<T1, T2, T3, T4>([CallerMemberName] string name = "") : Topic(name);

/// <summary>Told to analytics over <see cref="AnalyticsMessages"/>.</summary>
public sealed class AnalyticsEvent([CallerMemberName] string name = "") : Topic(name);

public sealed class AnalyticsEvent<T>([CallerMemberName] string name = "") : Topic(name);
