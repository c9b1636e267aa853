/*
 * Turns the times of a feeding into charge and counts it down. TakeStartTime and TakeEndTime may
 * come in either order; CheckTimes waits for both, finishes the awaited potion and calls
 * SetPotionToHelper, which takes over the new end and restarts the countdown here and beside the
 * slot machine. From then on CountDown sets ChargeValue every second through ShowCharge, which
 * also feeds the gauge and the figures. Potion counts are copied from the account by
 * UpdatePotions.
 */
namespace Velmora.Game;

/// <summary>Potions, and the charge they give.</summary>
public sealed partial class HelpersController
{
    /// <summary>
    /// The end time last taken over, on the server's clock. CountDown runs towards it, and
    /// CheckTimes uses it to recognise an end that is not new.
    /// </summary>
    private long endTime;
    private Text? _timeText;
    private Routine? _countdown;
    private bool _hasNewStart;
    private bool _hasNewEnd;

    /// <summary>By kind, as in <see cref="Account.helpers_food"/>.</summary>
    private List<Potion> _potionsList = [];

    public ADSButton? adsPotionButton { get; set; }

    public BuyPotionPopup? buyPotionPopup { get; set; }

    /// <summary>Seconds of charge that the gauge shows.</summary>
    public int ChargeValue { get; set; }

    /// <summary>
    /// Needs a filled list; with an empty one the index throws.
    /// </summary>
    public Potion GetPotion() => _potionsList[0];

    public void StartTimer()
    {
        StopTimer();
        _countdown = StartRoutine(CountDown());
    }

    public void StopTimer()
    {
        _countdown?.Stop();
        _countdown = null;
    }

    public static string Convert_Seconds_To_HoursMinutesSeconds(int seconds) => UISpinsController.Convert_Seconds_To_HoursMinutesSeconds(seconds);

    /// <param name="potionValue">Seconds of charge.</param>
    public void SetPotionToHelper(int potionValue)
    {
        // Stopped first, as a tick of the old countdown would overwrite the sum. The sum itself
        // holds only until the new countdown sets the charge from endTime.
        StopTimer();
        ChargeValue += potionValue;
        _helperSlider?.UpdateSlider(ChargeValue);
        endTime = (long)Player.helpers_end_time;
        StartTimer();
        _gameManager.windowsManager?.slotsWindow?.helperButton?.StartTimer();
    }

    public void UpdatePotions()
    {
        // The shorter of the two lists sets the limit, so a kind without a partner is passed over.
        for (var i = 0; i < _potionsList.Count && i < Player.helpers_food.Count; i++)
        {
            _potionsList[i].UpdatePotionCounts(Player.helpers_food[i]);
        }
    }

    /// <summary>A feeding has changed the counts, or was refused and has not.</summary>
    public void CheckFedPotions()
    {
        if (_potionsList.Exists(potion => potion.IsAwaited))
        {
            UpdatePotions();
        }
    }

    public void TakeStartTime()
    {
        _hasNewStart = true;
        CheckTimes();
    }

    public void TakeEndTime()
    {
        _hasNewEnd = true;
        CheckTimes();
    }

    /// <summary>A potion won by a video flies to its place.</summary>
    public void SetADSPotionReward(TReward? reward)
    {
        // Only the first element counts, and its id1 must be a valid index into _potionsList.
        if (reward is not { elements: [var potion, ..] } || potion.id1 < 0 || potion.id1 >= _potionsList.Count)
        {
            Log.Error($"The video's reward is no potion: {reward}. Only the counts are shown.");
            UpdatePotions();
            return;
        }

        var slot = _potionsList[potion.id1];
        // With both the flights and a prefab for this kind, UpdatePotions goes along as a
        // callback; if either is missing, the counts are shown at once.
        if (_gameManager.hudManager?.hudAnimations is { } flights
            && Core.Instance.resourceManager.PrefabsData?.flyingPotionPrefabs.ElementAtOrDefault(potion.id1) is { } template)
        {
            flights.ShowBaseFlyingAnimation(template, Object, slot.Object, 0.9f, new(-1, 0), 6, 0, UpdatePotions);
        }
        else
        {
            UpdatePotions();
        }
    }

    /// <summary>A feeding is over when both its times are in: the charge is what lies between them.</summary>
    private void CheckTimes()
    {
        if (!_hasNewStart || !_hasNewEnd)
        {
            return;
        }

        // Cleared before the checks below, so that a pair that is turned down also makes way for
        // two new times.
        _hasNewStart = _hasNewEnd = false;
        // A start of 1000 and an end of 4600 give 3600 seconds.
        var charge = (long)Player.helpers_end_time - (long)Player.helpers_start_time;
        // An empty span or an end already taken over adds nothing; counting it would give the same
        // charge twice.
        if (charge <= 0 || (long)Player.helpers_end_time == endTime)
        {
            return;
        }

        var value = (int)Math.Min(charge, int.MaxValue);
        _potionsList.Find(potion => potion.IsAwaited)?.Finish(value);
        SetPotionToHelper(value);
        UpdatePotions();
    }

    private IEnumerator<Wait> CountDown()
    {
        var left = endTime - (long)Player.getServerTime();
        // The count falls by at least 1 in each pass, so a later endTime shows only after a new
        // StartTimer.
        while (left > 0)
        {
            // More than a second has passed when the machine slept.
            left = Math.Clamp(endTime - (long)Player.getServerTime(), 0, left - 1);
            ShowCharge((int)Math.Min(left, int.MaxValue));
            yield return Wait.RealSeconds(1);
        }

        // Also reached directly when the end has already passed, so the gauge is emptied in that
        // case too.
        ShowCharge(0);
        _countdown = null;
    }

    /// <summary>An empty gauge needs no figures.</summary>
    private void ShowTime() => _timePanel?.SetActive(ChargeValue > 0 && currentViewedHelper is not { IsUnlock: false });

    private void ShowCharge(int seconds)
    {
        // Set before ShowTime, which reads it to hide the panel at 0.
        ChargeValue = seconds;
        _helperSlider?.UpdateSlider(seconds);
        _timeText?.Value = Convert_Seconds_To_HoursMinutesSeconds(seconds);
        ShowTime();
    }
}
