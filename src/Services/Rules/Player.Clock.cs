namespace Velmora.Services;

internal sealed partial class Player
{
    /// <summary>
    /// This machine's clock may have been ahead when the player was here last. Whatever he used then counts as used
    /// just now, or he would wait for the wrong time to come: for years, perhaps.
    /// </summary>
    private void ForgetTheFuture()
    {
        var (now, today) = (Now, _game.Today);
        _data.LastSeen = Math.Min(_data.LastSeen, now);
        _data.SpinsAddTime = Math.Min(_data.SpinsAddTime, now + Settings.spins_add_time);
        _data.MissingResourcesTime = Math.Min(_data.MissingResourcesTime, now);
        _data.DailyBonusDay = Math.Min(_data.DailyBonusDay, today);
        _data.CalendarDay = Math.Min(_data.CalendarDay, today);
        _data.UpdateGiftDay = Math.Min(_data.UpdateGiftDay, today);
        foreach (var friend in _data.Friends.Concat(_data.FormerFriends))
        {
            friend.GiftSent = Math.Min(friend.GiftSent, now);
            friend.StatueSent = Math.Min(friend.StatueSent, now);
        }

        foreach (var (place, advert) in _data.Adverts.Where(entry => entry.Value.Day > today).ToArray())
        {
            _data.Adverts[place] = advert with { Day = today, NextTime = now };
        }

        for (var i = 0; i < _data.Answers.Count; i++)
        {
            _data.Answers[i] = _data.Answers[i] with { At = Math.Min(_data.Answers[i].At, now + (2 * AnswerDelay)) };
        }
    }
}
