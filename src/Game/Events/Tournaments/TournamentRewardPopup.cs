namespace Velmora.Game;

/// <summary>The end of a tournament: the player's place, and what it earns.</summary>
public sealed class TournamentRewardPopup : Popup
{
    private const double FlightSeconds = 3;

    /// <summary>After this the claim can be pressed again: the answer was lost. The second time the popup goes, to come back with the next start.</summary>
    private const double LongestWait = 8;

    private HUDManager? _hudManager;
    private TournamentWinnerElement? element;
    private Routine? _waiting;
    private bool _claimIsClicked;
    private bool _wasClaimLost;

    [FromTemplate] private List<TournamentWinnerElement> winners = [];

    /// <summary>The place that is claimed.</summary>
    public ulong place { get; private set; }

    private static UReward? RewardOf(ulong place) => GameManager.gameSettings?.GetURewardByPlace((int)place);

    public override void Init()
    {
        Net.Event.registerOut(Events.SERVER_ACCOUNT_DRAWREWARDLIST, this, DrawRewardList);
        base.Init();
        _hudManager = gameManager?.hudManager;
        winners.ForEach(view => view.Hide());
    }

    /// <summary>The place may have come after the popup was made, while others were open.</summary>
    public override void Open()
    {
        var account = GameManager.account!;
        var result = account.TournamentResult.GetValueOrDefault().Place;
        place = result == 0 ? GameTournament.BeyondTheTop : result;
        if (RewardOf(place) is null)
        {
            DestroyPopup();
            return;
        }

        account.fueUncomplete(Account.TournamentPlayNow);
        element = result switch
        {
            1 => GetWinner<FiestPlace>(),
            2 => GetWinner<SecondPlace>(),
            3 => GetWinner<ThirdPlace>(),
            >= 4 and < GameTournament.BeyondTheTop => GetWinner<TopPlace>(),
            _ => GetWinner<NotInTopPlace>(),
        };
        element?.Init();
        element?.Show();
        Open(() => element?.ShowOpenRewardAnimation());
    }

    public void CloseByButton() => Collect();

    public void Collect()
    {
        if (_claimIsClicked || !IsSeen)
        {
            return;
        }

        _claimIsClicked = true;
        var account = GameManager.account!;
        account.analyticsTournamentEnd();
        account.reqUseTournamentReward(place, account.tournament_type);
        _waiting = After(LongestWait, LoseClaim);
    }

    public override void Close()
    {
        HideParticles();
        base.Close();
        GameManager.account?.ForgetTournamentPlace();

        // The next race may have begun: until now its button counted for the last one.
        gameManager?.windowsManager?.slotsWindow?.tournamentButton?.UpdateData();
    }

    /// <summary>Only the first answer to the own request is about this popup; it may come when the button is back.</summary>
    public void DrawRewardList(List<TReward> rewards, long rate)
    {
        if (_waiting is null || rewards is not [{ type: SettingRewardType.tournament_place }, ..])
        {
            return;
        }

        _waiting.Stop();
        _waiting = null;
        _claimIsClicked = true;
        if (GameManager.account!.Take<Account.Stars>() is [_, ..])
        {
            _hudManager?.stars?.UpdateStars();
        }

        if (Object.Find("Collect") is { } taken)
        {
            Tween.Fade(taken.GetOrAdd<CanvasGroup>(), 0.35f, 0.2f);
        }

        StartRoutine(Give(rewards));
    }

    private void LoseClaim()
    {
        if (_wasClaimLost)
        {
            Close();
        }

        _wasClaimLost = true;
        _claimIsClicked = false;
    }

    private T? GetWinner<T>()
        where T : TournamentWinnerElement => winners.OfType<T>().FirstOrDefault();

    /// <summary>Coins and spins fly to their counters; a capsule opens when this has closed.</summary>
    private IEnumerator<Wait> Give(List<TReward> rewards)
    {
        yield return Wait.Until(() => gameManager!.turns.May(Act.Reward));
        var capsule = rewards.Find(reward => reward.subType != ERewardSubType.None);
        var loose = rewards.Find(reward => reward.subType == ERewardSubType.None)?.elements;
        if (capsule is not null && rewards.Count == 1)
        {
            loose = TakeLoose(capsule);
        }

        var flying = loose?.FindAll(piece => piece.type is ERewardElementType.coins or ERewardElementType.spins) ?? [];
        flying.ForEach(Fly);
        yield return Wait.Seconds(flying.Count > 0 ? FlightSeconds : 0);
        if (capsule is { elements.Count: > 0 })
        {
            yield return Wait.Until(() => gameManager!.turns.May(Act.Reward));
            Messages.Send(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.RewardPopup, new RewardData(capsule), true);
        }

        Close();
    }

    /// <summary>Spins and coins at the end of a lone capsule do not come out of it.</summary>
    private static List<TRewardElement> TakeLoose(TReward capsule)
    {
        List<TRewardElement> taken = [];
        foreach (var type in new[] { ERewardElementType.spins, ERewardElementType.coins })
        {
            if (capsule.elements is [.., { } last] && last.type == type)
            {
                capsule.elements.Remove(last);
                taken.Add(last);
            }
        }

        return taken;
    }

    private void Fly(TRewardElement piece)
    {
        if (element is not null)
        {
            var from = piece.type == ERewardElementType.spins ? element.Rewards.Spins : element.Rewards.Coins;
            _hudManager?.SendToCounter(piece.type, piece.amount, from, new System.Numerics.Vector2(1, 0), needToChangeOrder: false);
        }
    }

    private void HideParticles()
    {
        foreach (var particles in Object.GetAllInChildren<Particles>().Where(effect => effect.Object != Object))
        {
            particles.Stop();
        }
    }
}
