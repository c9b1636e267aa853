using Velmora.GameData;

namespace Velmora.Services;

internal sealed partial class Player
{
    public ulong Coins => _data.Coins;

    public uint Spins => _data.Spins;

    public int Stars => _data.Stars;

    // The notice goes first: the client adds the change to the balance it still holds.
    public void AddCoins(long amount, EFrom from, int kind = 0, int id = 0)
    {
        if (amount == 0)
        {
            return;
        }

        Call("setCoins", _data.Coins, amount, (int)from, kind, id);
        _data.Coins = amount < 0 ? _data.Coins - Math.Min(_data.Coins, (ulong)-amount) : _data.Coins + (ulong)amount;
        Push("coins");
        if (amount < 0 && from != EFrom.raidme)
        {
            Quests.Advance(QuestType.daily_quest_type_spend_coins, -amount);
        }
    }

    public void AddSpins(long amount, EFrom from)
    {
        if (amount != 0)
        {
            CountSpins(amount, from);
            Push("spins");
        }
    }

    /// <summary>Changes the spins with a notice only; the caller pushes the final balance once.</summary>
    public void CountSpins(long amount, EFrom from)
    {
        Call("setSpins", _data.Spins, amount, (int)from);
        _data.Spins = (uint)Math.Clamp(_data.Spins + amount, 0, int.MaxValue);
    }

    public void AddStars(int amount, EFrom from)
    {
        Call("setStars", _data.Stars, amount, (int)from);
        _data.Stars = Math.Max(0, _data.Stars + amount);
        Push("stars");
        if (amount > 0)
        {
            Quests.Advance(QuestType.daily_quest_type_add_stars, amount);
        }

        Statues.ShowNewPacks();
    }

    /// <summary>Spins come back by themselves up to the ceiling; a balance above it stays.</summary>
    private void Refill()
    {
        var period = Game.Settings.spins_add_time;
        if (period <= 0 || Game.Now < _data.SpinsAddTime)
        {
            return;
        }

        var times = ((Game.Now - _data.SpinsAddTime) / period) + 1;
        _data.SpinsAddTime += times * period;
        Push("spins_add_time");
        var room = Game.Settings.spins_max_amount - (long)_data.Spins;
        if (room > 0)
        {
            AddSpins(Math.Min(room, times * Game.Settings.spins_add_amount), EFrom.spin_timer);
        }
    }

    /// <summary>Without a notice of a change: no screen would ever show its cause and take it.</summary>
    private void SetBalances(uint spins, ulong coins)
    {
        (_data.Spins, _data.Coins) = (spins, coins);
        Push("spins");
        Push("coins");
    }
}
