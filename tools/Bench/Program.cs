/*
 * Picks a benchmark by the first argument and hands it the remaining ones. An unknown name prints
 * the table as help and ends with exit code 1; a finished run ends with 0.
 */
using Velmora.Bench;

// Each command measures one thing and prints its figures. Without one, the frames are measured.
var commands = new OrderedDictionary<string, (string Measures, Action<string[]> Run)>
{
    // The help lists the entries in this order. Players starts this program again by the key
    // "players", so that key cannot be renamed alone.
    ["economy"] = ("a thousand players through all islands: spins, days, where coins come from", Economy.Run),
    ["days"] = ("60 days of daily players: what each feature brings them", Days.Run),
    ["journey"] = ("all islands by taps alone, to the end", Journey.Run),
    ["newcomer"] = ("the first hour, by taps alone", Newcomer.Run),
    ["bot"] = ("where the game stands still while it plays itself", Bot.Run),
    ["frames"] = ("time and garbage of a frame of a busy scene", Frames.Run),
    ["screens"] = ("frames of the running game while it moves the most", Screens.Run),
    ["start"] = ("what a player waits until he can spin", Start.Run),
    ["hour"] = ("memory while somebody plays for an hour", Hour.Run),
    ["places"] = ("memory left after a visit to every island", Places.Run),
    ["messages"] = ("how fast the client reads what the services send", Messages.Run),
    ["players"] = ("the services with many players at once", Players.Run),
    ["kills"] = ("what players lose when the services are killed, again and again", Kills.Run),
};

var name = args.Length == 0 ? "frames" : args[0];
if (!commands.TryGetValue(name, out var command))
{
    Console.WriteLine("Usage: Velmora.Bench COMMAND [options]");
    foreach (var (known, (measures, _)) in commands)
    {
        // Names are padded to ten columns, so a key of ten letters or more would touch its
        // description.
        Console.WriteLine($"    {known,-10}{measures}");
    }

    return 1;
}

// With no arguments there is nothing to cut off, and the range 1.. would throw on an empty array.
// "players 200" passes on just "200".
command.Run(args.Length == 0 ? args : args[1..]);
return 0;
