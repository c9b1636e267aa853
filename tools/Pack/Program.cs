using System.Diagnostics;
using Velmora.Pack;

if (args.Length != 2)
{
    Console.Error.WriteLine("usage: Velmora.Pack CONTENT_DIR OUT_DIR");
    return 2;
}

var clock = Stopwatch.StartNew();
var result = Packer.Run(args[0], args[1], BuildCache.SharedFolder);
foreach (var fault in result.Faults)
{
    Console.Error.WriteLine($"{fault.File}: error PACK: {fault.Message}");
}

if (result.Built.Count > 0)
{
    Console.WriteLine($"Packed {string.Join(", ", result.Built)} in {clock.Elapsed.TotalSeconds:0.0} s");
}

return result.Faults.Count == 0 ? 0 : 1;
