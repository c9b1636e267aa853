/*
 * Sends cheat requests for the current account. Most buttons go through Cheat, which makes the
 * request only if there is an account, reports it to the analytics and closes the panel either
 * way. LevelUp may instead keep the panel open and show a message that fades, and Test calls the
 * account directly without closing.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>The few cheats that are wanted most. Each closes the panel.</summary>
public sealed class CheetPanel : Behaviour
{
    private const int LastLocation = 12;
    private const float MessageSeconds = 5;

    [FromTemplate] private TextField inputField = null!;
    [FromTemplate] private TextField speensField = null!;
    [FromTemplate] private CanvasGroup group = null!;
    [FromTemplate] private Text descText = null!;

    public void Open()
    {
        // A message from the last time may be only half faded, so it is hidden before the panel
        // shows.
        descText.Color = descText.Color.WithAlpha(0);
        group.Show(true);
    }

    public void Close() => group.Show(false);

    public void ResetProgress() => Cheat(account => account.cheatsResetProgress());

    /// <summary>
    /// Only plain digits are read: an empty field, "-5", " 5" or a number too large for int is sent
    /// as 0.
    /// </summary>
    public void AddSpins() => Cheat(account =>
        account.cheatsSetSpins(int.TryParse(speensField.Value, NumberStyles.None, CultureInfo.InvariantCulture, out var spins) ? spins : 0));

    public void AddCoins() => Cheat(account =>
        account.cheatsSetCoins(ulong.TryParse(inputField.Value, NumberStyles.None, CultureInfo.InvariantCulture, out var coins) ? coins : 0));

    public void LevelUp()
    {
        // Location 11 can still go up; 12 gets the message instead.
        if (GameManager.account is { currentLocationId: < LastLocation })
        {
            Cheat(account => account.cheatsLevelUp());
            return;
        }

        descText.Value = "Max Location id... Please upgrade manualy to open map window!!!";
        descText.Color = descText.Color.WithAlpha(255);
        StartRoutine(FadeOut());
    }

    public void Test(int value)
    {
        GameManager.account?.cheatsSetBalance(value);
        AnalyticsMessages.Send(AnalyticsEvents.Cheater, true);
    }

    public void MMX() => Close();

    public void OpenFriendsList() => Close();

    protected override void OnCreated() => Close();

    private void Cheat(Action<Account> request)
    {
        if (GameManager.account is { } account)
        {
            request(account);
            AnalyticsMessages.Send(AnalyticsEvents.Cheater, true);
        }

        Close();
    }

    private IEnumerator<Wait> FadeOut()
    {
        // The alpha follows the time left: 255 at 5 seconds, 127 at 2.5. The loop stops before the
        // time falls below zero, which keeps the cast to byte in range, and the line after it
        // removes what is left of the text.
        for (var left = MessageSeconds; left > 0; left -= Clock.RealDelta)
        {
            descText.Color = descText.Color.WithAlpha((byte)(255 * left / MessageSeconds));
            yield return Wait.NextFrame;
        }

        descText.Color = descText.Color.WithAlpha(0);
    }
}
