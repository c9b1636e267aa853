using System.Globalization;
using System.Text;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Velmora.Services;

/// <summary>
/// Log lines that clients report, in a file of their own: in the services' log they would be reported again. It is replaced when it
/// is full, and the one before stays beside it.
/// </summary>
internal sealed class ReportedLines(string path, TimeProvider clock)
{
    private const int MostCharacters = 16 * 1024;
    private const long MostBytes = 1 << 20;
    private const string Indent = "\n    ";

    private static readonly string[] Types = ["error", "assert", "warning", "log", "exception"];

    private readonly Lock _lock = new();

    public void Map(IEndpointRouteBuilder routes) => routes.MapPost("/log", (HttpRequest request) =>
    {
        var values = request.Query;
        var type = int.TryParse(values["t"], CultureInfo.InvariantCulture, out var number) ? Types.ElementAtOrDefault(number) : null;
        var line = $"{clock.GetUtcNow():u} {type ?? "?"} player {Number("p")} account {Number("i")}: {Decode(values["m"])}";
        var trace = Decode(values["c"]);
        try
        {
            Write(trace.Length > 0 ? $"{line}{Indent}{trace}\n" : line + "\n");
            return Results.Text("OK");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Who reported it hears of it; a line about it in the log here could be reported, too, and so on for ever.
            return Results.StatusCode(StatusCodes.Status507InsufficientStorage);
        }

        long Number(string key) => long.TryParse(values[key], CultureInfo.InvariantCulture, out var value) ? value : 0;
    });

    /// <summary>What was sent as text, without signs that would do anything where it is read. Only its first line begins at the margin.</summary>
    private static string Decode(string? sent)
    {
        // The plus signs of Base64 mean blanks in an address.
        var bytes = new byte[(sent?.Length ?? 0) + 3];
        if (!Convert.TryFromBase64String(sent?.Replace(' ', '+') ?? "", bytes, out var count))
        {
            return "(unreadable)";
        }

        var text = new StringBuilder();
        foreach (var rune in Encoding.UTF8.GetString(bytes, 0, count).EnumerateRunes())
        {
            if (text.Length >= MostCharacters)
            {
                return text.Append('…').ToString();
            }

            var isPlain = Rune.GetUnicodeCategory(rune) is not (UnicodeCategory.Control or UnicodeCategory.Format
                or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator);
            text.Append(isPlain ? rune.ToString() : rune.Value == '\n' ? Indent : "");
        }

        return text.ToString();
    }

    private void Write(string lines)
    {
        lock (_lock)
        {
            if (new FileInfo(path) is { Exists: true, Length: > MostBytes })
            {
                File.Move(path, path + ".old", overwrite: true);
            }

            File.AppendAllText(path, lines);
        }
    }
}
