using Velmora.GameData;

namespace Velmora.Services;

/// <summary>
/// The bots around the player, who live by habits of their own. What they have done follows from the clock, and is worked out
/// when he is there to see it.
/// </summary>
internal sealed class Companions(Player player) : Feature<Companions.State>(player, data => data.Companions)
{
    /// <summary>More friends than these the bots bring nobody.</summary>
    private const int Enough = 12;

    /// <summary>So many presents wait for the player; whoever finds more keeps his own.</summary>
    private const int MostWaiting = 6;

    /// <summary>All their presents together: some dozen friends bring so many, and more friends bring no more.</summary>
    private const int MostADay = 12;

    private const int Day = 86400;
    private const int Week = 7 * Day;

    private long _nextLook;

    private Friends.Friend[] Neighbours => [.. Player.Friends.List.Where(friend => Bots.IsBot(friend.DbId))];

    public override void Restart() => _nextLook = 0;

    /// <summary>A bot that was asked to be a friend comes when it has read the letter.</summary>
    public void Agree(ulong bot) => Player.Friends.AnswerLater(EEventType.friend_list_invite, bot, 3 + Roll(6));

    public void Thank(ulong bot, EEventType present)
    {
        var character = Bots.CharacterOf(bot);

        // A statue is the greater joy.
        if (Roll(100) < character.Thanks * (present == EEventType.gift_statues ? 2 : 1) && Data.Presents.Take(Game.Today, MostADay))
        {
            var seconds = (character.Minutes * 30) + Roll(character.Minutes * 60);
            Player.Friends.AnswerLater(Choose(character, Roll(100)), bot, seconds);
        }
    }

    /// <summary>The statues that a bot wishes for today: such as the player can spare come first.</summary>
    public IEnumerable<(int Pack, int Id)> Wishes(ulong bot)
    {
        var given = Player.Friends.Find(bot)?.Given ?? [];
        var day = (ulong)Game.Today;
        return Player.Statues.Giftable()
            .Where(statue => !given.Contains(Statues.Mark(statue.Pack, statue.Id)))
            .OrderByDescending(statue => Player.Statues.Packs[statue.Pack].Counts[statue.Id] > 1)
            .ThenBy(statue => Chance.Of(1000, bot, day, (ulong)Statues.Mark(statue.Pack, statue.Id)))
            .Take(3 + Chance.Of(4, bot, day, 51));
    }

    public void Anger(ulong bot)
    {
        if (!Data.Angry.Contains(bot) && Bots.Regular.Contains(bot))
        {
            Data.Angry.Add(bot);
            Data.Angry.RemoveRange(0, Math.Max(0, Data.Angry.Count - 10));
        }
    }

    /// <summary>Who comes to strike the player: somebody with a grudge, a friend up to mischief, or anyone.</summary>
    public ulong ChooseVisitor()
    {
        if (Data.Angry.Count > 0)
        {
            var angry = Data.Angry[Roll(Data.Angry.Count)];
            Data.Angry.Remove(angry);
            if (Roll(100) < Bots.CharacterOf(angry).Grudge)
            {
                return angry;
            }
        }

        var rascal = Roll(100) < 30 ? Player.Pick(Neighbours, friend => Bots.CharacterOf(friend.DbId).Mischief) : null;
        return rascal?.DbId ?? Bots.Regular[Roll(Bots.Regular.Count)];
    }

    public override void KeepTime()
    {
        if (Now < _nextLook)
        {
            return;
        }

        _nextLook = Now + 60;
        SendPresents();
        BringSomebody();
    }

    public override void ForgetTheFuture()
    {
        _nextLook = 0;
        Data.LastPresent = Math.Min(Data.LastPresent, Now);
        Data.Thanked = NotLater(Data.Thanked);
        Data.NextNewcomer = Math.Min(Data.NextNewcomer, Now + (5 * Day));
    }

    /// <summary>What friends have sent of their own accord since the last time, but not for longer than a day: nobody finds weeks of presents.</summary>
    private void SendPresents()
    {
        var from = Math.Max(Math.Max(Data.LastPresent, Player.Profile.Registered), Now - Day);
        foreach (var (at, sender) in PresentsBetween(from, Now).Order().ToArray())
        {
            Data.LastPresent = at;
            Player.Changed();
            if (Player.Inbox.CountPresents(Bots.IsBot) < MostWaiting && Data.Presents.Take(Game.Today, MostADay))
            {
                Player.Inbox.Add(Choose(Bots.CharacterOf(sender), Chance.Of(100, sender, (ulong)at, 54)), sender, 1);
            }
        }
    }

    private IEnumerable<(long At, ulong Sender)> PresentsBetween(long from, long to)
    {
        for (var day = from / Day; day <= to / Day; day++)
        {
            foreach (var sender in Neighbours.Select(friend => friend.DbId))
            {
                var character = Bots.CharacterOf(sender);
                var at = (day * Day) + (character.Hour * 3600) + Chance.Of(7200, sender, (ulong)day, 52);
                if (at > from && at <= to && Chance.Of(100, sender, (ulong)day, Player.DbId, 53) < character.Presents)
                {
                    yield return (at, sender);
                }
            }
        }
    }

    /// <summary>Now and then somebody new wants to be a friend; or, when the player has sent out his link, has come by it.</summary>
    private void BringSomebody()
    {
        if (!Player.HasPlayed || !Player.Tutorial.IsBaseDone || Now < Data.NextNewcomer)
        {
            return;
        }

        var isFirst = Data.NextNewcomer == 0;
        Data.NextNewcomer = Now + (isFirst ? Day / 2 : 3 * Day) + Roll(2 * Day);
        Player.Changed();
        ulong[] strangers = [.. Player.Friends.Strangers()];
        if (isFirst || Neighbours.Length >= Enough || strangers.Length == 0)
        {
            return;
        }

        var newcomer = strangers[Roll(Math.Min(strangers.Length, Enough))];
        var shared = Game.LastInvitation(Player.DbId);
        if (Now - shared < Week && Now - Data.Thanked >= Week)
        {
            Data.Thanked = Now;
            Player.Friends.Add(newcomer);
            Player.Inbox.Add(EEventType.refferal_gift, newcomer, 1);
        }
        else if (!Player.Inbox.HasInvitations)
        {
            Player.Inbox.Add(EEventType.friend_list_invite, newcomer, 0);
        }
    }

    private static EEventType Choose(Character character, int roll) => roll < character.Statues ? EEventType.gift_statues : EEventType.gift;

    public sealed class State
    {
        /// <summary>When a friend last sent something of his own accord.</summary>
        public long LastPresent { get; set; }

        public DayMeasure Presents { get; set; } = new();

        public long NextNewcomer { get; set; }

        /// <summary>When the player was last rewarded for a link that a bot has followed.</summary>
        public long Thanked { get; set; }

        /// <summary>Bots that the player has struck and that have not struck back.</summary>
        public List<ulong> Angry { get; set; } = [];
    }
}
