namespace Velmora.Game;

/// <summary>The session.</summary>
public sealed class GameManager : AppTaskBase
{
    /// <summary>The player, from login until the session closes.</summary>
    public static Account? account { get; set; }

    /// <summary>The settings document in use.</summary>
    public static GameSettings? gameSettings { get; set; }

    public override void Close()
    {
    }

    protected override void Init()
    {
    }

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        if (value == State.inProgress)
        {
            state = State.ended;
        }
    }
}
