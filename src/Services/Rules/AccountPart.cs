/*
 * Lets a feature describe its share of the account's interface once, in terms of its own type, and
 * presents that table in terms of a player. The generic class holds the getters and rules written
 * for T; Values and Rules wrap each of them so that the feature is looked up from the player at
 * the moment of the call. One table therefore serves every player and must not hold anything of a
 * single one. AccountRules joins the tables and checks them.
 */
using System.Collections;
using Velmora.GameData;

namespace Velmora.Services;

/// <summary>What one feature has of the account's interface: where its properties come from, and what answers its requests.</summary>
internal abstract class AccountPart
{
    public abstract IEnumerable<KeyValuePair<string, Func<Player, object>>> Values { get; }

    public abstract IEnumerable<Request> Rules { get; }

    /// <param name="IsDebug">Served only where the debug panel is.</param>
    public sealed record Request(string Name, bool IsDebug, Type[] Arguments, Action<Player, object[]> Answer);
}

/// <param name="of">Finds the feature at a player.</param>
internal sealed class AccountPart<T>(Func<Player, T> of) : AccountPart
{
    public Dictionary<string, Func<T, object>> Properties { get; } = [];

    /// <summary>Each with arguments of exactly the types of the interface.</summary>
    public RequestTable Requests { get; } = new();

    public RequestTable DebugRequests { get; } = new();

    public override IEnumerable<KeyValuePair<string, Func<Player, object>>> Values =>
        Properties.Select(entry => KeyValuePair.Create<string, Func<Player, object>>(entry.Key, player => entry.Value(of(player))));

    /// <summary>
    /// Debug rows share their names with the ordinary ones: a name in both tables makes two rules,
    /// which AccountRules rejects.
    /// </summary>
    public override IEnumerable<Request> Rules =>
        Requests.Select(row => ToRequest(row, isDebug: false)).Concat(DebugRequests.Select(row => ToRequest(row, isDebug: true)));

    private Request ToRequest(Row row, bool isDebug) =>
        new(row.Name, isDebug, row.Arguments, (player, args) => row.Answer(of(player), args));

    /// <summary>
    /// Answer reads its arguments by position, so the array it gets must follow Arguments in number
    /// and order.
    /// </summary>
    internal sealed record Row(string Name, Type[] Arguments, Action<T, object[]> Answer);

    /// <summary>
    /// Being enumerable and having Add methods lets a feature write its rows as a collection
    /// initializer, which fills the existing table.
    /// </summary>
    internal sealed class RequestTable : IEnumerable<Row>
    {
        private readonly List<Row> _rows = [];

        /// <summary>Nothing happens, and nothing waits for an answer.</summary>
        public void Add(string name, params Type[] ignored) => _rows.Add(new(name, ignored, (_, _) => { }));

        public void Add(string name, Action<T> rule) => _rows.Add(new(name, [], (my, _) => rule(my)));

        public void Add<T1>(string name, Action<T, T1> rule) =>
            _rows.Add(new(name, [typeof(T1)], (my, args) => rule(my, (T1)args[0])));

        /// <summary>
        /// The types come from the rule's own parameters: (Adverts adverts, byte row, byte status)
        /// gives [byte, byte]. The casts unbox, so a value must have exactly that type; a boxed int
        /// where a byte is declared throws InvalidCastException.
        /// </summary>
        public void Add<T1, T2>(string name, Action<T, T1, T2> rule) =>
            _rows.Add(new(name, [typeof(T1), typeof(T2)], (my, args) => rule(my, (T1)args[0], (T2)args[1])));

        public void Add<T1, T2, T3>(string name, Action<T, T1, T2, T3> rule) =>
            _rows.Add(new(name, [typeof(T1), typeof(T2), typeof(T3)], (my, args) => rule(my, (T1)args[0], (T2)args[1], (T3)args[2])));

        public void Add<T1, T2, T3, T4, T5>(string name, Action<T, T1, T2, T3, T4, T5> rule) =>
            _rows.Add(new(
                name,
                [typeof(T1), typeof(T2), typeof(T3), typeof(T4), typeof(T5)],
                (my, args) => rule(my, (T1)args[0], (T2)args[1], (T3)args[2], (T4)args[3], (T5)args[4])));

        public void Add<T1, T2, T3, T4, T5, T6>(string name, Action<T, T1, T2, T3, T4, T5, T6> rule) =>
            _rows.Add(new(
                name,
                [typeof(T1), typeof(T2), typeof(T3), typeof(T4), typeof(T5), typeof(T6)],
                (my, args) => rule(my, (T1)args[0], (T2)args[1], (T3)args[2], (T4)args[3], (T5)args[4], (T6)args[5])));

        public IEnumerator<Row> GetEnumerator() => _rows.GetEnumerator();

        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
    }
}
