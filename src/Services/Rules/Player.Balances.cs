using Velmora.GameData;

namespace Velmora.Services;

internal sealed partial class Player
{
    // The notice goes first: the client adds the change to the balance it still holds.
    private void AddCoins(long amount, EFrom from, int kind = 0, int id = 0)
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
            Advance(QuestType.daily_quest_type_spend_coins, -amount);
        }
    }

    private void AddSpins(long amount, EFrom from)
    {
        if (amount != 0)
        {
            CountSpins(amount, from);
            Push("spins");
        }
    }

    /// <summary>Changes the spins with a notice only; the caller pushes the final balance once.</summary>
    private void CountSpins(long amount, EFrom from)
    {
        Call("setSpins", _data.Spins, amount, (int)from);
        _data.Spins = (uint)Math.Clamp(_data.Spins + amount, 0, int.MaxValue);
    }

    private void AddStars(int amount, EFrom from)
    {
        Call("setStars", _data.Stars, amount, (int)from);
        _data.Stars = Math.Max(0, _data.Stars + amount);
        Push("stars");
        if (amount > 0)
        {
            Advance(QuestType.daily_quest_type_add_stars, amount);
        }

        if (OpenPacks())
        {
            PushCollections();
        }
    }

    /// <summary>Spins come back by themselves up to the ceiling; a balance above it stays.</summary>
    private void Refill()
    {
        var period = Settings.spins_add_time;
        if (period <= 0 || Now < _data.SpinsAddTime)
        {
            return;
        }

        var times = ((Now - _data.SpinsAddTime) / period) + 1;
        _data.SpinsAddTime += times * period;
        Push("spins_add_time");
        var room = Settings.spins_max_amount - (long)_data.Spins;
        if (room > 0)
        {
            AddSpins(Math.Min(room, times * Settings.spins_add_amount), EFrom.spin_timer);
        }
    }
}
