using System.Numerics;

namespace Velmora.Game;

/// <summary>
/// One reel: a strip of symbols that runs, slows down and falls into place. It counts frames, not seconds, so it runs the
/// same everywhere.
/// </summary>
public sealed class SpinerSlotsController : Behaviour
{
    /// <summary>Reel time of a frame.</summary>
    private const float deltaTime = 0.02f;

    private const float stopSpeed = 0.1f;
    private const int TournamentCell = 6;

    /// <summary>What a sudden stop does to the symbols.</summary>
    private static readonly Vector2 Squash = new(0.13f, -0.17f);

    /// <summary>Heights of the cells when the reel starts.</summary>
    private static readonly float[] Starts = [630, 420, 210, 0, -210, -420, -630];

    private SlotFriction _friction;
    private ScrollerPosition _scrollerPosition;
    private SlotsWindow? _slotWindow;
    private GameManager? _gameManager;
    private Routine? _spinSound;
    private Vector2[] startPositions = [];
    private Picture[] _pictures = [];
    private float _maxSpeed;
    private float _scrollValue;
    private float _currentSpinTime;
    private int _winSlotIndex;
    private bool _isSpinning;
    private bool _spining;
    private bool _centering;
    private bool _stressing;
    private bool _spinEffectIsHidden;
    private SymbolAct? _act;

    public SceneObject? AttackSlot { get; set; }

    public SceneObject? RaidSlot { get; set; }

    public SceneObject? SpinSlot { get; set; }

    public SceneObject? ShieldSlot { get; set; }

    public SceneObject? CoinPackSlot { get; set; }

    /// <summary>What shows while the symbols are too fast to be seen.</summary>
    [FromTemplate] public SceneObject spinEffect { get; set; } = null!;

    public SpinBlur? spinEffectMat { get; set; }

    [FromTemplate] public SceneObject _bottomBorder { get; set; } = null!;

    [FromTemplate] public SceneObject _topBorder { get; set; } = null!;

    /// <summary>The cells; the place in the list is the symbol's number.</summary>
    public List<SceneObject> _slots { get; set; } = [];

    /// <summary>Attack, coin pack and loot for locations without their own.</summary>
    public List<Sprite> _defaultSprites { get; set; } = [];

    public bool ReadyToSpin => !_spining && !_centering;

    /// <summary>The symbol on the line, or on its way there.</summary>
    public int Target => _winSlotIndex;

    private float Length => _topBorder.LocalPosition.Y - _bottomBorder.LocalPosition.Y;

    private bool IsTournamentTarget => _winSlotIndex == TournamentCell && _slotWindow?.slotMachine.currentRailType == RailType.Event;

    public void Init(ScrollerPosition scrollerPosition, SlotsWindow slotWindow, GameManager gm)
    {
        (_scrollerPosition, _slotWindow, _gameManager) = (scrollerPosition, slotWindow, gm);
        if (_isSpinning)
        {
            // Broken off in its run, the reel would stand between two symbols.
            PutCellsBack();
        }

        _spinSound?.Stop();
        _act?.End();
        _isSpinning = _spining = _centering = _stressing = false;
        startPositions = [.. _slots.Select(cell => cell.LocalPosition)];
        _pictures = [.. _slots.Select(cell => cell.GetInChildren<Picture>()!)];
        ShowBlur(false);
    }

    /// <summary>Takes another reel's place, with the symbol that is on its line or on its way there.</summary>
    public void TakeOver(SpinerSlotsController old)
    {
        var symbol = old.ReadyToSpin ? old._slots.IndexOf(old._slots.MinBy(cell => MathF.Abs(cell.LocalPosition.Y))!) : old.Target;
        if (symbol < _slots.Count)
        {
            _winSlotIndex = symbol;
            _scrollValue = Length * (1.5f - ((float)symbol / _slots.Count));
            SetSlotsPosition();
        }
    }

    /// <summary>Runs the reel to a symbol.</summary>
    public void SetResult(int winslotIndex, SlotFriction friction)
    {
        _currentSpinTime = 0;
        _friction = friction;
        _winSlotIndex = winslotIndex >= 0 && winslotIndex < _slots.Count ? winslotIndex : 0;
        spinEffectMat?._SpinSpeed = Random.Shared.Next(3, 10);
        _act?.End();
        ShowBlur(true);
        _spinEffectIsHidden = false;
        _isSpinning = _spining = true;
        _centering = _stressing = false;
        _maxSpeed = friction.startSpeed;
        for (var i = 0; i < _slots.Count; i++)
        {
            SetHeight(_slots[i], Starts[i]);
        }

        _scrollValue = _slots[_winSlotIndex].LocalPosition.Y + friction.shiftPosition;
        _spinSound?.Stop();
        _spinSound = StartRoutine(PlaySpinSound());
    }

    /// <summary>The symbol on the line acts out what it brings.</summary>
    public void Perform(Template act, float delay)
    {
        _act?.End();
        _act = act.Instantiate<SymbolAct>(_slots[_winSlotIndex]);
        _act.Replace(_pictures[_winSlotIndex], delay);
    }

    /// <summary>Stops at once, without a sound, and puts the symbols back.</summary>
    public void ResetSpinning()
    {
        _isSpinning = _spining = false;
        ShowBlur(false);
        StopSpinning();
        _stressing = false;
        PutCellsBack();
    }

    public void StopSpinning()
    {
        _maxSpeed = 0;
        _spinEffectIsHidden = _isSpinning = _centering = false;
        _stressing = true;
        _spinSound?.Stop();
    }

    /// <summary>Places the cells for the current scroll value; a growing one moves them down.</summary>
    public void SetSlotsPosition()
    {
        var length = Length;
        for (var i = 0; i < _slots.Count; i++)
        {
            var way = (_scrollValue % length) + (length / _slots.Count * i);
            SetHeight(_slots[i], (length / 2) - (way > length ? way - length : way));
        }
    }

    /// <summary>Dresses the cells for a location: attack, coin pack, loot.</summary>
    public void SetSlotSprites(IReadOnlyList<Sprite?> sprites)
    {
        ReadOnlySpan<ESlot> cells = [ESlot.attack, ESlot.coin_pack, ESlot.loot];
        for (var i = 0; i < cells.Length; i++)
        {
            _pictures[(int)cells[i]].Sprite = sprites.ElementAtOrDefault(i) ?? _defaultSprites.ElementAtOrDefault(i);
        }

        if (_slots.Count > TournamentCell
            && _slotWindow?.slotMachine.currentRailType == RailType.Event
            && GameManager.account is { } account
            && Core.Instance.resourceManager.TournamentsData?.GetTournamentByType(account.current_tournament_type)?.Icon is { } icon)
        {
            _pictures[TournamentCell].Sprite = icon;
        }

        spinEffectMat?.strip.Sprites = [.. _pictures.Select(picture => picture.Sprite).OfType<Sprite>()];
    }

    protected override void OnUpdate()
    {
        if (FUEManager.Instance.FUESettings.NeedToPauseSlot || _gameManager?.rewardsManager?.IsFuelReward == true)
        {
            return;
        }

        if (_isSpinning)
        {
            _currentSpinTime += deltaTime;
            if (_spining)
            {
                Run();
            }
            else if (_centering)
            {
                FallIntoPlace();
            }
        }

        if (_stressing)
        {
            Bounce();
        }
    }

    private static void SetHeight(SceneObject cell, float height) => cell.LocalPosition = cell.LocalPosition with { Y = height };

    private void PutCellsBack()
    {
        for (var i = 0; i < _slots.Count; i++)
        {
            _slots[i].LocalPosition = startPositions[i];
        }
    }

    private void Run()
    {
        var whole = MathF.Pow(_friction.spinTime, _friction.funcCoef);
        _maxSpeed = _friction.startSpeed * (whole - MathF.Pow(_currentSpinTime, _friction.funcCoef)) / whole;
        if (!(_maxSpeed > stopSpeed))
        {
            _spining = false;
            _centering = true;
            return;
        }

        if (!_spinEffectIsHidden && _maxSpeed < _friction.maxSpeedForAnimation)
        {
            ShowBlur(false);
            _spinEffectIsHidden = true;
        }

        _scrollValue += _maxSpeed * deltaTime;
        SetSlotsPosition();
    }

    private void FallIntoPlace()
    {
        ShowBlur(false);
        var height = _slots[_winSlotIndex].LocalPosition.Y;
        foreach (var cell in _slots)
        {
            SetHeight(cell, cell.LocalPosition.Y - height);
        }

        StopSpinning();
    }

    private void Bounce()
    {
        _stressing = false;
        Tween.PunchPosition(Object, new Vector2(0, 25), 0.3f, 10, 0.5f);
        foreach (var cell in _slots)
        {
            Tween.PunchScale(cell, Squash, 0.32f, 13, 0.6f);
        }

        _slotWindow?.Jolt(5);
        var sound = IsTournamentTarget ? "sfx_tournament_element_spin_0" : "sfx_roulette_stop_0";
        AudioController.Instance?.PlayOneShot(sound + ((int)_scrollerPosition + 1));
    }

    private void ShowBlur(bool isFast)
    {
        spinEffect.SetActive(isFast);
        foreach (var picture in _pictures)
        {
            picture.Enabled = !isFast;
        }
    }

    /// <summary>Ticks that grow rarer as the reel slows down.</summary>
    private IEnumerator<Wait> PlaySpinSound()
    {
        // All reels in the same instant would be one loud knock.
        const double Apart = 0.022;
        yield return Wait.Seconds(Apart * (int)_scrollerPosition);
        while (_isSpinning)
        {
            AudioController.Instance?.PlayOneShot("SlotSpin_" + ((int)_scrollerPosition + 1));
            var full = _friction.startSpeed;
            var lost = full - _maxSpeed;
            yield return Wait.Seconds(0.06 + (lost / ((10 * full) - (8 * lost))));
        }
    }
}
