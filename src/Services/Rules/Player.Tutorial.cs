namespace Velmora.Services;

internal sealed partial class Player
{
    /// <summary>The only tutorial that comes again: it is shown for each tournament.</summary>
    private const uint TournamentTutorial = 0x80000;

    /// <summary>A tutorial that resumes short of spins is topped up to what its longest part needs.</summary>
    private const int TutorialSpins = 18;

    /// <summary>All the spins tutorials add in a player's life, for one who resumes them again and again.</summary>
    private const int MostTutorialSpins = 5 * TutorialSpins;

    /// <summary>Outcomes that tutorials may order in a player's life; they need about a dozen, a few more when resumed.</summary>
    private const int MostWishes = 40;

    /// <summary>The bit that marks each tutorial as finished, by the tutorial's number.</summary>
    private static readonly uint[] TutorialBits =
    [
        0x1, 0x2, 0x4, 0x8, 0x10, 0x20, 0x40, 0x80, 0x100, 0x400, 0x800, 0x1000, 0x2000, 0x4000, 0x200, 0x20000, 0x100000,
    ];

    /// <summary>The player is in a tutorial, whatever the client says: the one taken up last is not finished yet.</summary>
    private bool IsInTutorial =>
        _data.TutorialId < TutorialBits.Length && (_data.TutorialMask & TutorialBits[_data.TutorialId]) == 0;

    /// <summary>A tutorial may choose the table of outcomes; it holds no longer than the tutorial. So may the debug panel.</summary>
    private int ChosenBalance => IsInTutorial || _game.AllowsCheats ? _data.Balance : 0;

    private void ChooseBalance(int balance)
    {
        if (IsInTutorial || _game.AllowsCheats)
        {
            _data.Balance = balance;
        }
    }

    /// <summary>Whether a tutorial may order this spin's outcome; each order counts.</summary>
    private bool TakeWish()
    {
        var isGranted = IsInTutorial && _data.Wishes < MostWishes;
        _data.Wishes += isGranted ? 1 : 0;
        return isGranted;
    }

    private void SetTutorialStage(int id, int stage, int checkpoint)
    {
        _data.TutorialId = id;
        _data.TutorialStage = stage;
        _data.TutorialCheckpoint = checkpoint;
        Push("fue_current_id");
        Push("fue_last_stage");
        Push("fue_last_check_point_stage");
    }

    private void AddTutorialSpins(int count)
    {
        var room = Math.Min(TutorialSpins - (int)_data.Spins, MostTutorialSpins - _data.TutorialSpins);
        if (!IsBaseTutorialDone && count > 0 && room > 0)
        {
            var added = Math.Min(count, room);
            _data.TutorialSpins += added;
            AddSpins(added, GameData.EFrom.fuespin);
        }
    }
}
