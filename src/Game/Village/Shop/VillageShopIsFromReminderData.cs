namespace Velmora.Game;

/// <param name="IsFromReminder">The shop points at the extra upgrade.</param>
public sealed record VillageShopIsFromReminderData(bool IsFromReminder) : IPopupData;
