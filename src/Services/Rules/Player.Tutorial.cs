namespace Velmora.Services;

internal sealed partial class Player
{
    /// <summary>The only tutorial that comes again: it is shown for each tournament.</summary>
    private const uint TournamentTutorial = 0x80000;

    /// <summary>A tutorial that resumes short of spins is topped up to what its longest part needs.</summary>
    private const int TutorialSpins = 18;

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
        var room = TutorialSpins - (int)_data.Spins;
        if (!IsBaseTutorialDone && count > 0 && room > 0)
        {
            AddSpins(Math.Min(count, room), GameData.EFrom.fuespin);
        }
    }
}
