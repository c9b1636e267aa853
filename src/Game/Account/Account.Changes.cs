namespace Velmora.Game;

/// <summary>
/// Why balances have changed. Each change waits until the screen that shows its cause takes it, and is handed out once; what that
/// screen does not take, no other counter may show.
/// </summary>
public sealed partial class Account
{
    /// <summary>Nobody takes the notices about spins, and there is one for every spin.</summary>
    private const int MostSpinNotices = 32;

    /// <summary>Coins that the machine's page counts: of spins, and of the strikes that they lead to.</summary>
    private static readonly EFrom[] Won = [EFrom.spin, EFrom.attack, EFrom.we_are_raid];

    /// <summary>Coins that come with rewards.</summary>
    private static readonly EFrom[] Given = [EFrom.reward, EFrom.store, EFrom.ads, EFrom.colletion];

    private readonly List<IncomingValues> _unshown = [];

    /// <summary>Changes that no screen has taken yet, the oldest first.</summary>
    public IReadOnlyList<IncomingValues> incomingValues => _unshown;

    public bool HasWonCoins => _unshown.Exists(static change => change is Coins && Won.Contains(change.from));

    /// <summary>The changes of exactly one kind, in order. They stay where they are.</summary>
    public List<T> GetAllIncomingValuesByType<T>()
        where T : IncomingValues => [.. _unshown.Where(value => value.GetType() == typeof(T)).Cast<T>()];

    public List<IncomingValues> GetAllIncomingValuesByFromType(EFrom type) => _unshown.FindAll(value => value.from == type);

    /// <summary>For the machine's page: what spinning has won, as one change. Null when there is nothing.</summary>
    public Coins? TakeWonCoins() => TakeCoins(static change => Won.Contains(change.from));

    /// <summary>For who shows a reward: what rewards have brought, those that found no popup free too.</summary>
    public Coins? TakeGivenCoins() => TakeCoins(static change => Given.Contains(change.from));

    /// <summary>For who brings the counter to the balance, whatever has changed it.</summary>
    public Coins? TakeCoins() => TakeCoins(static _ => true);

    /// <summary>Takes all changes of a kind, or those that are wanted.</summary>
    public List<T> Take<T>(Predicate<T>? wanted = null)
        where T : IncomingValues
    {
        var taken = GetAllIncomingValuesByType<T>();
        if (wanted is not null)
        {
            taken = taken.FindAll(wanted);
        }

        _unshown.RemoveAll(taken.Contains);
        return taken;
    }

    /// <summary>For who has been told of a change, and shows it.</summary>
    public void Take(IncomingValues change) => _unshown.Remove(change);

    private Coins? TakeCoins(Predicate<Coins> wanted) => Take(wanted) is [var first, ..] taken
        ? new Coins { oldValue = first.oldValue, amount = taken.Sum(change => change.amount), from = first.from }
        : null;

    /// <summary>A change of a balance and its cause.</summary>
    public abstract class IncomingValues
    {
        public long amount { get; init; }

        public EFrom from { get; init; }

        /// <summary>The balance until then.</summary>
        internal abstract long before { get; }
    }

    public sealed class Coins : IncomingValues
    {
        public ulong oldValue { get; init; }

        internal override long before => (long)oldValue;

        public override string ToString() => $"New Coins =>>> oldValue: {oldValue} amount: {amount} from: {from}";
    }

    public sealed class Spins : IncomingValues
    {
        public uint oldValue { get; init; }

        internal override long before => (long)oldValue;

        public override string ToString() => $"New Spins =>>> oldValue: {oldValue} amount: {amount} from: {from}";
    }

    public sealed class Stars : IncomingValues
    {
        public int oldValue { get; init; }

        internal override long before => (long)oldValue;

        public override string ToString() => $"New Stars =>>> oldValue: {oldValue} amount: {amount} from: {from}";
    }

    public sealed class TSymbols : IncomingValues
    {
        public ulong oldValue { get; init; }

        internal override long before => (long)oldValue;

        public override string ToString() => $"New Symbols =>>> oldValue: {oldValue} amount: {amount} from: {from}";
    }
}
