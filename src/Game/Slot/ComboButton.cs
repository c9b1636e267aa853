/*
 * Lets the player step through the bets that the balance can pay, and writes the chosen multiplier
 * to the account's comboButton. _comboIndex points into datas, which Init, ComboDatas and
 * LeaveEndedBet refill, so the index can lie past the end until StepBack or a click pulls it back.
 * After Init, a change of index is followed by ShowBadge and Bet, which bring the light, the
 * account, the label and the ad button into line. Announcements and step-backs wait in a single
 * routine until the machine rests. Init must come first, since it sets the slot window and
 * subscribes to the spin count.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>Chooses the bet: how many spins one spin costs, and by how much it multiplies the win.</summary>
public sealed class ComboButton : Behaviour
{
    /// <summary>Bets from the fourth on are mega.</summary>
    private const int FirstMegaIndex = 3;

    private GameManager _gameManager = null!;
    private SlotsWindow _slotsWindow = null!;
    /// <summary>
    /// Must run from the lowest bet to the highest: the last entry is taken as the highest.
    /// </summary>
    private List<XBetData> datas = [];
    private Routine? _waitToShow;
    private bool _canClickInFUE;
    private int _comboIndex;

    public Text? btnText { get; set; }

    public SceneObject? glowGroup { get; set; }

    public CanvasGroup? megaBetOn { get; set; }

    public CanvasGroup? megaBetOnTooltip { get; set; }

    public Text? megaBetTooltipText { get; set; }

    public Template? betMultiplierElement { get; set; }

    public TutorialInteractingElement? _comboButtonFUE { get; set; }

    public void Init(GameManager gameManager, SlotsWindow slotsWindow)
    {
        (_gameManager, _slotsWindow) = (gameManager, slotsWindow);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_SPINS, this, ComboDatas);
        var account = GameManager.account!;
        // The bet is first set from all offered ones, whatever they cost; only afterwards is the
        // list cut to the affordable ones.
        datas = Offered();
        _comboIndex = Math.Clamp(_comboIndex, 0, Math.Max(0, datas.Count - 1));
        account.comboButton = datas.Count > 0 ? datas[_comboIndex].bets_multiplier : 1;
        UpdateComboButton(0, account.comboButton);
        datas = Affordable();
        // Matches four or more bets and takes the last. With three or fewer no mega bet can be
        // paid, so there is nothing to announce.
        if (datas is not [_, _, _, .., var highest])
        {
            return;
        }

        if (IsNews(highest))
        {
            Restart(() =>
            {
                Announce(highest);
                ShowBadge();
            });
        }
        else
        {
            ShowGlow(true);
            ShowBadge();
        }
    }

    /// <summary>The balance has changed: the bet may no longer be affordable, or a higher one may be.</summary>
    public void ComboDatas(uint oldSpins, uint spins)
    {
        var account = GameManager.account!;
        datas = Affordable();
        if (datas.Count <= FirstMegaIndex)
        {
            // The waiting action reads datas and the account's spins when it runs, not as they
            // were at this event.
            Restart(() =>
            {
                if (account.spins < account.comboButton)
                {
                    _slotsWindow.spinButton?.DisableAutospin();
                }

                SetComboIndex();
            });
        }
        else if (datas[^1] is var highest && IsNews(highest))
        {
            Restart(() => Announce(highest));
        }
        else if (account.spins >= account.comboButton)
        {
            ShowBadge();
        }
        else
        {
            Restart(() =>
            {
                _slotsWindow.spinButton?.DisableAutospin();
                StepBack();
            });
        }
    }

    /// <summary>Puts out the lights, and steps back to the highest bet that is still offered.</summary>
    public void SetComboIndex()
    {
        ShowGlow(false);
        megaBetOn?.Alpha = 0;
        HideTooltip();
        StepBack();
    }

    /// <summary>Gives up a bet whose event has ended; false when the present one is still offered.</summary>
    public bool LeaveEndedBet()
    {
        datas = Affordable();
        // With nothing affordable there is no bet to change to, so the answer is false then too.
        if (datas.Count == 0 || datas.Exists(bet => bet.bets_multiplier == GameManager.account!.comboButton))
        {
            return false;
        }

        // The index stays where it is as far as the shorter list allows, and Bet takes whatever
        // multiplier now stands there.
        _comboIndex = Math.Min(_comboIndex, datas.Count - 1);
        ShowBadge();
        Bet();
        return true;
    }

    public void ComboClick()
    {
        if (_gameManager is null or { IsBlockInput: true }
            || _gameManager.windowsManager?.currentState != WindowsManager.States.Slot
            || !(_canClickInFUE || TutorialInteractingElement.Lets(_comboButtonFUE))
            || datas.Count == 0)
        {
            return;
        }

        ShowGlow(false);
        // One step up, and from the last bet back to the first; an index past the end goes to the
        // last. With four bets, 2 becomes 3, 3 becomes 0 and 5 becomes 3.
        _comboIndex = _comboIndex + 1 < datas.Count ? _comboIndex + 1 : _comboIndex >= datas.Count ? datas.Count - 1 : 0;
        ShowBadge();
        Bet();
    }

    /// <summary>The bet was put back to a plain one.</summary>
    public void ShowPlainBet()
    {
        if (_comboIndex > 0)
        {
            _comboIndex = 0;
            ShowBadge();
            Bet();
        }
    }

    /// <param name="oldValue">0 when nothing has changed that the player should see.</param>
    public void UpdateComboButton(int oldValue, int value)
    {
        btnText?.Value = "X" + value;
        if (oldValue != 0)
        {
            var root = _slotsWindow.SlotPanelRoot ?? _slotsWindow.Object;
            betMultiplierElement?.Instantiate<BetMultiplierElement>(root).Show();
            Tween.PunchScale(Object, 0.12f, 0.25f, 8);
        }

        // True when the balance cannot pay one spin at this bet: 3 spins at X5 give true, 5 spins
        // give false.
        _slotsWindow.CheckForADSButton(GameManager.account!.spins < value);
    }

    public void ShowTooltip(XBetData tooltip)
    {
        ShowGlow(true);
        megaBetOn?.Alpha = 1;
        if (megaBetOnTooltip is not { } panel)
        {
            return;
        }

        // Ends the tweens of an earlier call, whose delayed closing would shrink the new tooltip
        // too soon, and starts again from scale and alpha 0.
        HideTooltip();
        megaBetTooltipText?.Value = Stage.Texts.Format("SlotMashineWindow.ComboButton.MB.Multiplier", "UI", tooltip.bets_multiplier);
        Tween.Scale(panel.Object, 1, 0.3f).Ease(Ease.OutBack);
        Tween.Fade(panel, 1, 0.3f);
        Tween.Scale(panel.Object, 0, 0.3f).Delay(4);
        Tween.Fade(panel, 0, 0.3f).Delay(4);
    }

    public void SetCanClickInFUE(bool state) => _canClickInFUE = state;

    public void ShowGlow(bool isOn) => glowGroup?.SetActive(isOn);

    protected override void OnCreated() => Object.Get<Button>()?.AddListener(ComboClick);

    /// <summary>
    /// An action that still waits must not run on a destroyed button.
    /// </summary>
    protected override void OnDestroyed() => _waitToShow?.Stop();

    /// <summary>
    /// Looks up the bets with the level plus one. Without settings the list is empty, and Init
    /// falls back to a bet of 1.
    /// </summary>
    private static List<XBetData> Offered() => GameManager.gameSettings?.GetXBetList(GameManager.account!.level + 1) ?? [];

    private static List<XBetData> Affordable() => Offered().FindAll(bet => bet.spins <= GameManager.account!.spins);

    /// <summary>
    /// Without a stored user the comparison with null is false, so nothing is news. After 5 has
    /// been announced, 10 is news; once Announce has stored 10, it no longer is.
    /// </summary>
    private static bool IsNews(XBetData bet) => Core.Instance.localStorage?.user?.lastComboTooltip < bet.bets_multiplier;

    /// <summary>Each new highest bet is announced once.</summary>
    private void Announce(XBetData bet)
    {
        if (Core.Instance.localStorage?.user is { } user)
        {
            user.lastComboTooltip = bet.bets_multiplier;
        }

        ShowTooltip(bet);
    }

    private void StepBack()
    {
        // With index 5 and four bets left, the index becomes 3. With none left the bet stays, as
        // Bet would have no entry to read.
        if (_comboIndex >= datas.Count && datas.Count > 0)
        {
            _comboIndex = datas.Count - 1;
            ShowBadge();
            Bet();
        }
    }

    private void Bet()
    {
        var bet = datas[_comboIndex].bets_multiplier;
        GameManager.account!.comboButton = bet;
        // The new bet also serves as the old value: being other than 0, it brings up the large
        // number and the punch.
        UpdateComboButton(bet, bet);
    }

    private void ShowBadge() => megaBetOn?.Alpha = _comboIndex >= FirstMegaIndex ? 1 : 0;

    private void HideTooltip()
    {
        if (megaBetOnTooltip is { } panel)
        {
            // The scale tweens belong to the object and the fades to the panel, so each needs its
            // own Kill.
            Tween.Kill(panel.Object);
            Tween.Kill(panel);
            panel.Object.LocalScale = Vector2.Zero;
            panel.Alpha = 0;
        }
    }

    private void Restart(Action onComplete)
    {
        // Only the latest action waits; an earlier one that is still pending is dropped.
        _waitToShow?.Stop();
        _waitToShow = StartRoutine(WaitToShow(onComplete));
    }

    /// <summary>Until the player is at the machine, and it rests.</summary>
    private IEnumerator<Wait> WaitToShow(Action onComplete)
    {
        yield return Wait.Seconds(0.1);
        yield return Wait.Until(() => _gameManager!.turns.MayOpenPopup(isSlot: true));
        yield return Wait.RealSeconds(0.2);
        onComplete();
    }
}
