using Velmora.Bench;

// Each command measures one thing and prints its figures.
var commands = new Dictionary<string, Action<string[]>>
{
    ["economy"] = Economy.Run,
};

if (args.Length == 0 || !commands.TryGetValue(args[0], out var command))
{
    Console.WriteLine("Usage: Velmora.Bench COMMAND [options]; commands: " + string.Join(", ", commands.Keys));
    return 1;
}

command(args[1..]);
return 0;
