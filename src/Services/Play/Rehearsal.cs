namespace Velmora.Services;

/// <summary>Has kept players log in where nobody sees it and nothing is kept of it, to find those with whom the rules can't play.</summary>
internal sealed class Rehearsal
{
    private readonly Cast _cast = new();
    private readonly IGame _game;

    public Rehearsal(ServiceHostOptions options)
    {
        var clock = new GameClock(options.Clock);
        var day = new DateTimeOffset(clock.GetUtcNow().UtcDateTime.Date, TimeSpan.Zero);
        _game = options.Game(new(_cast, clock, options.Seed, options.Settings(day), AllowsCheats: false, static _ => { }));
    }

    /// <summary>Throws what the rules do when the player comes in and his client reads what its screens need.</summary>
    public void Play(ulong dbid, string state)
    {
        _cast.Player = (dbid, state);
        try
        {
            var link = new ClientLink(entityId: 1, static () => { });
            var player = _game.Open(dbid);
            player.Login(link, isUpgrade: false);
            link.MakeEntity(uuid: 1);
            player.Return();
            player.Logout();
        }
        finally
        {
            // Nobody is kept here, so the rules forget whom they have met.
            _cast.Player = default;
            _game.Undo();
        }
    }

    private sealed class Cast : IPlayerStore
    {
        public (ulong Id, string State) Player { get; set; }

        public string? Load(ulong dbid) => dbid == Player.Id ? Player.State : null;

        public IReadOnlyList<ulong> First(int count) => [];
    }
}
