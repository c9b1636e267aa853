using Velmora.GameData;

namespace Velmora.Services;

/// <summary>What friends send each other.</summary>
internal sealed partial class Friends
{
    /// <summary>Clients count down in whole seconds, and never send again what came too early.</summary>
    public const int Tolerance = 2;

    /// <summary>Seconds between two presents of bots: each may be noticed, and none is in the way.</summary>
    private const int PresentsApart = 240;

    /// <summary>Gifts from other players that reach one in a day. Bots have measures of their own.</summary>
    private const int MostGiftsADay = 20;

    /// <summary>How many friends may get a gift now.</summary>
    public int CountSendable() => Data.List.Count(MayGetGift);

    private bool MayGetGift(Friend friend) => Now + Tolerance - friend.GiftSent >= Settings.fl_send_gift_time_delay;

    private void SendGifts(List<ulong> friends)
    {
        foreach (var friend in Data.List.Where(friend => friends.Contains(friend.DbId) && MayGetGift(friend)).ToArray())
        {
            friend.GiftSent = Now;
            Send(EEventType.gift, friend.DbId, 1);
            Call("updateFriend", ToRecord(friend));
            Player.Quests.Advance(QuestType.daily_quest_type_send_gift);
        }
    }

    /// <summary>
    /// A present for a player waits until this one has really played: accounts made for their presents bring none. One that is too
    /// much for a day waits for the sender's next island, too. Whom it is for knows that it will come.
    /// </summary>
    public void Send(EEventType type, ulong to, long amount)
    {
        if (Bots.IsBot(to))
        {
            if (type == EEventType.gift_statues)
            {
                Find(to)?.Given.Add((int)amount);
            }

            Player.Companions.Thank(to, type);
        }
        else if (Player.HasPlayed && (type != EEventType.gift || Game.Find(to)?.Friends.Data.Gifts.Take(Game.Today, MostGiftsADay) != false))
        {
            Game.Find(to)?.Inbox.Add(type, Player.DbId, amount);
        }
        else
        {
            if (type != EEventType.gift || !Data.Held.Exists(parcel => parcel.Type == type && parcel.To == to))
            {
                Data.Held.Add(new Parcel(type, to, amount));
            }

            Game.Find(to)?.Inbox.Announce(type, Player.DbId);
        }
    }

    /// <summary>The player has left his first island behind.</summary>
    public void ComeOfAge()
    {
        ThankInviter();
        Parcel[] held = [.. Data.Held.Where(parcel => IsFriend(parcel.To))];
        Data.Held.Clear();
        Array.ForEach(held, parcel => Game.Find(parcel.To)?.Inbox.TakeBackAnnouncements(Player.DbId));
        foreach (var parcel in held)
        {
            Send(parcel.Type, parcel.To, parcel.Amount);
        }
    }

    /// <summary>A bot will do something in some seconds. It does one thing of a kind at a time.</summary>
    public void AnswerLater(EEventType type, ulong from, int seconds)
    {
        if (Data.Answers.Exists(answer => answer.Type == type && answer.From == from))
        {
            return;
        }

        var at = Now + seconds;
        if (type != EEventType.friend_list_invite)
        {
            var last = Data.Answers.Where(answer => answer.Type != EEventType.friend_list_invite).Select(answer => answer.At).DefaultIfEmpty().Max();
            at = Math.Max(at, last + PresentsApart);
        }

        Data.Answers.Add(new Answer(at, type, from));
    }

    public override void KeepTime()
    {
        for (var i = Data.Answers.Count - 1; i >= 0; i--)
        {
            var answer = Data.Answers[i];
            if (answer.At > Now)
            {
                continue;
            }

            Data.Answers.RemoveAt(i);
            if (answer.Type == EEventType.friend_list_invite)
            {
                Add(answer.From);
            }
            else
            {
                Player.Inbox.Add(answer.Type, answer.From, 1);
            }
        }
    }

    public override void ForgetTheFuture()
    {
        for (var i = 0; i < Data.Thanks.Count; i++)
        {
            Data.Thanks[i] = NotLater(Data.Thanks[i]);
        }

        foreach (var friend in Data.List.Concat(Data.Former))
        {
            friend.GiftSent = NotLater(friend.GiftSent);
            friend.StatueSent = NotLater(friend.StatueSent);
            friend.LeftAt = NotLater(friend.LeftAt);
        }

        // Opened later than now, a gift would ask to be sent back for years.
        foreach (var friend in Data.List)
        {
            friend.GiftOpened = NotLater(friend.GiftOpened);
            friend.StatueOpened = NotLater(friend.StatueOpened);
        }

        for (var i = 0; i < Data.Answers.Count; i++)
        {
            Data.Answers[i] = Data.Answers[i] with { At = Math.Min(Data.Answers[i].At, Now + 3600) };
        }
    }
}
