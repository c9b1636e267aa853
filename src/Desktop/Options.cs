/*
 * Turns the command line into a record of settings. Read starts from the defaults and goes through
 * the arguments once, replacing the record with a changed copy for each option, so the last of a
 * repeated option wins. Place and PathOfNew check and complete the values that need it. What does
 * not fit throws a FormatException, whose message Program prints with Usage before it ends with
 * exit code 2.
 */
using System.Net;
using Velmora.Engine;

namespace Velmora.Desktop;

/// <summary>What the command line asks for.</summary>
internal sealed record Options
{
    public const string Usage = """
        Velmora: spin the reels, build floating islands, raid and attack other players.

        Velmora [options]
          --prelogin HOST:PORT  play against services that run elsewhere, such as another game's (letters with codes open there)
          --link ADDRESS        start as if this link had been followed
          --data DIR            keep the player's data in this folder
          --debug               open the engineers' panel (F12); wants a folder of its own by --data
          --verbose             show the log here, too
          --drawing WITH        "card" or "processor"; otherwise what suits the machine. "plain" paints each frame from scratch, to compare with
          --frames N            close after N steps (sixty a second)
          --screenshot FILE     save what the window shows when it closes, as a PNG
        """;

    public string? PreLogin { get; init; }

    public string Link { get; init; } = "";

    /// <summary>
    /// Null lets Program choose the folder. Together with Debug a value is required; Read checks
    /// this after the last argument, so the order of the two options doesn't matter.
    /// </summary>
    public string? Data { get; init; }

    /// <summary>The services allow cheats.</summary>
    public bool Debug { get; init; }

    public bool Verbose { get; init; }

    public WindowDrawing Drawing { get; init; }

    /// <summary>
    /// 0 stands for an option not given, as Read takes only numbers above it.
    /// </summary>
    public int Frames { get; init; }

    public string? Screenshot { get; init; }

    /// <exception cref="FormatException">An option is unknown or lacks its value.</exception>
    public static Options Read(IReadOnlyList<string> arguments)
    {
        var options = new Options();
        for (var i = 0; i < arguments.Count; i++)
        {
            var name = arguments[i];
            // Moves i on to the value, so the loop doesn't read it as the next option. Whatever
            // follows is taken, even another option's name; an empty value counts as a missing
            // one.
            string Value() => ++i < arguments.Count && arguments[i].Length > 0 ? arguments[i] : throw new FormatException($"{name} needs a value.");
            options = name switch
            {
                "--prelogin" => options with { PreLogin = Place(Value()) },
                "--link" => options with { Link = Value() },
                "--data" => options with { Data = Value() },
                "--debug" => options with { Debug = true },
                "--verbose" => options with { Verbose = true },
                "--drawing" => options with { Drawing = Enum.TryParse<WindowDrawing>(Value(), ignoreCase: true, out var drawing) ? drawing : throw new FormatException("--drawing needs card, processor or plain.") },
                "--frames" => options with { Frames = int.TryParse(Value(), out var count) && count > 0 ? count : throw new FormatException("--frames needs a number above 0.") },
                "--screenshot" => options with { Screenshot = PathOfNew(Value()) },
                _ => throw new FormatException($"There is no option {name}."),
            };
        }

        // What is won by cheats does not belong in anybody's own game.
        return options is { Debug: true, Data: null } ? throw new FormatException("--debug needs --data with a folder to try things in.") : options;
    }

    /// <summary>Services answer at the loopback address only. The machine's own names may lead to another of its addresses.</summary>
    private static string Place(string value)
    {
        // Just one colon may split the value, so a bare IPv6 address is refused, as is a port
        // above 65535.
        if (value.Split(':') is not [{ Length: > 0 } host, var port] || !ushort.TryParse(port, out _))
        {
            throw new FormatException("--prelogin needs HOST:PORT, such as 127.0.0.1:47800.");
        }

        string[] ownNames = ["localhost", Dns.GetHostName()];
        return ownNames.Contains(host, StringComparer.OrdinalIgnoreCase) ? $"{IPAddress.Loopback}:{port}" : value;
    }

    private static string PathOfNew(string file)
    {
        // A relative path counts from the working directory. An existing file passes, but its
        // folder must be there: a mistake shows at the start, not when the window closes and the
        // picture is due.
        var path = Path.GetFullPath(file);
        var folder = Path.GetDirectoryName(path);
        return Directory.Exists(path) ? throw new FormatException($"{path} is a folder.")
            : Directory.Exists(folder) ? path
            : throw new FormatException($"There is no folder {folder}.");
    }
}
