using System.Diagnostics;
using Velmora.Pack;

if (args.Length != 2)
{
    Console.Error.WriteLine("usage: Velmora.Pack CONTENT_DIR OUT_DIR");
    return 2;
}

var clock = Stopwatch.StartNew();
// Some threads only wait for what others draw. Without more than there are processors, these would rest until .NET had noticed.
ThreadPool.SetMinThreads(Environment.ProcessorCount + 4, Environment.ProcessorCount);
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
