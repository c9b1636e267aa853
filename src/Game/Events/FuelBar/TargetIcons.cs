namespace Velmora.Game;

/// <summary>The symbols that fuel bars ask for, as the shown location draws them.</summary>
public static class TargetIcons
{
    /// <summary>Whether the location's own symbols have been loaded.</summary>
    public static bool AreReady => Core.Instance.resourceManager.IsBundleCached(SlotMachine.LocationIcons().Bundle);

    /// <summary>Null when the symbol has no picture of its own.</summary>
    public static Sprite? Find(ESlot target)
    {
        var icons = SlotMachine.LocationIcons();
        var resources = Core.Instance.resourceManager;
        return target switch
        {
            ESlot.coin => resources.PrefabsData?.targetIcons.ElementAtOrDefault(0),
            ESlot.shield => resources.PrefabsData?.targetIcons.ElementAtOrDefault(1),
            ESlot.spin => resources.PrefabsData?.targetIcons.ElementAtOrDefault(2),
            ESlot.coin_pack => OfLocation(icons.CoinPack),
            ESlot.attack => OfLocation(icons.Attack),
            ESlot.loot => OfLocation(icons.Loot),
            ESlot.tournament => resources.TournamentsData?.GetTournamentByType(GameManager.account!.current_tournament_type)?.Icon,
            _ => null,
        };

        Sprite? OfLocation(string name) => resources.GetSlotIconsAsset<Sprite>(icons.Bundle, icons.Path, name, "png");
    }

    /// <summary>Puts a symbol on pictures, which otherwise stay as they are.</summary>
    public static void Show(ESlot target, params IEnumerable<Picture> pictures)
    {
        if (GameManager.account is null || Find(target) is not { } icon)
        {
            return;
        }

        foreach (var picture in pictures)
        {
            picture.Sprite = icon;
        }
    }

    /// <summary>Runs something now, or as soon as the location's symbols are there.</summary>
    public static Routine WhenReady(Behaviour owner, Action show)
    {
        return owner.StartRoutine(WaitForBundle());

        IEnumerator<Wait> WaitForBundle()
        {
            yield return Wait.Until(() => GameManager.account is null || AreReady);
            if (GameManager.account is not null)
            {
                show();
            }
        }
    }
}
