namespace Velmora.Game;

/// <summary>All places below the best ten: a consolation, without confetti.</summary>
public sealed class NotInTopPlace : TournamentWinnerElement
{
    [FromTemplate] private CanvasGroup confety = null!;

    public override void Init()
    {
        base.Init();
        confety.Alpha = 0;
    }
}
