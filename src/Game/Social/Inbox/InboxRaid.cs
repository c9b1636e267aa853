/*
 * Adds the raid's amount to the base card, grouped by the current culture without decimals, as
 * 12,345 in English.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>A new raid on the player's coins.</summary>
public class InboxRaid : InboxEventElement
{
    [FromTemplate] private Text currentCoins = null!;

    public override void Init(Account.TEvent eventItem)
    {
        base.Init(eventItem);
        currentCoins.Value = eventItem.amount.ToString("n0", CultureInfo.CurrentCulture);
    }
}
