using Velmora.Bench;

// Each command measures one thing and prints its figures. Without one, the frames are measured.
var commands = new Dictionary<string, Action<string[]>>
{
    ["frames"] = Frames.Run,
    ["economy"] = Economy.Run,
    ["messages"] = Messages.Run,
    ["start"] = Start.Run,
    ["players"] = Players.Run,
    ["kills"] = Kills.Run,
    ["screens"] = Screens.Run,
    ["places"] = Places.Run,
    ["journey"] = Journey.Run,
    ["days"] = Days.Run,
    ["newcomer"] = Newcomer.Run,
    ["hour"] = Hour.Run,
    ["bot"] = Bot.Run,
};

var name = args.Length == 0 ? "frames" : args[0];
if (!commands.TryGetValue(name, out var command))
{
    Console.WriteLine("Usage: Velmora.Bench COMMAND [options]; commands: " + string.Join(", ", commands.Keys));
    return 1;
}

command(args.Length == 0 ? args : args[1..]);
return 0;
