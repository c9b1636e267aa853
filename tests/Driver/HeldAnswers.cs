using Velmora.Services;

namespace Velmora.Tests;

/// <summary>Rules whose answers can be held back: what was asked is done, and nobody hears of it yet.</summary>
internal sealed class HeldAnswers(IGame rules, AnswerGate gate) : IGame
{
    public IPlayer Open(ulong dbid) => new Player(rules.Open(dbid), gate);

    public void SettingsChanged(string settingsJson) => rules.SettingsChanged(settingsJson);

    public IReadOnlyCollection<PlayerState> TakeChanges() => rules.TakeChanges();

    public void Undo() => rules.Undo();

    private sealed class Player(IPlayer player, AnswerGate gate) : IPlayer
    {
        public void Login(IClientLink link, bool isUpgrade) => player.Login(link, isUpgrade);

        public void Return() => player.Return();

        public void Logout() => player.Logout();

        public void Invite() => player.Invite();

        public void KeepTime() => player.KeepTime();

        /// <summary>The services deal with one request at a time, so those that follow wait behind this one.</summary>
        public void Handle(string method, object[] args)
        {
            player.Handle(method, args);
            gate.Pass();
        }
    }
}
