/*
 * Builds the whole page for a short link as one text, in Russian or English. A link that was found
 * gives its picture, title and description and the command for a second player; null gives a short
 * notice with status 404. Text that comes from the link or the command goes through Safe before it
 * enters the markup.
 */
using System.Text.Encodings.Web;
using Microsoft.AspNetCore.Http;

namespace Velmora.Services;

/// <summary>What a browser shows of a short link: who asks, and how a second player starts with it. All that players wrote stays text.</summary>
internal static class SharePage
{
    /// <summary>
    /// These texts go into the page without Safe, so they must stay fixed texts without markup
    /// signs.
    /// </summary>
    private static readonly Words English = new(
        "en",
        "Two can play on this computer. The second one starts with:",
        "This link has flown away. Ask your friend for a new one!");

    private static readonly Words Russian = new(
        "ru",
        "На этом компьютере можно играть вдвоём. Второй игрок запускает:",
        "Эта ссылка улетела. Попроси у друга новую!");

    /// <param name="command">Will be pasted into a terminal: nothing in it may come from whoever wrote the address of this page.</param>
    public static IResult Show(HttpRequest request, SharedLink? link, string command)
    {
        // Nothing on the page runs, and pictures come from the web only.
        request.HttpContext.Response.Headers.ContentSecurityPolicy = "default-src 'none'; img-src http: https:; style-src 'unsafe-inline'; frame-ancestors 'none'";
        // Only the start of the header counts, not the weights: "ru-RU,en;q=0.8" gives Russian,
        // "en,ru;q=0.9" gives English, and so does a missing header.
        var words = request.Headers.AcceptLanguage.ToString().StartsWith("ru", StringComparison.OrdinalIgnoreCase) ? Russian : English;
        // This is markup already and goes into the page below as it is, so each value from outside
        // has to be encoded here; encoding the whole later would show the tags as text.
        var content = link is null
            ? $"<h1>Velmora</h1><p>{words.Gone}</p>"
            : $"""
                <img src="{Safe(link.Picture)}" alt="">
                <h1>{Safe(link.Title)}</h1>
                <p>{Safe(link.Description)}</p>
                <p class="how">{words.How}</p>
                <code>{Safe(command)}</code>
                """;
        // With two dollar signs only double braces insert a value, which leaves the single braces
        // of the style sheet as they are.
        return Results.Text(
            $$"""
            <!doctype html>
            <html lang="{{words.Language}}">
            <head>
            <meta charset="utf-8"><meta name="viewport" content="width=device-width">
            <title>{{Safe(link?.Title ?? "Velmora")}}</title>
            <style>
            body { margin: 0; min-height: 100vh; display: grid; place-items: center; background: linear-gradient(#5fc3ff, #b9a2ff); font: 20px/1.5 system-ui, sans-serif; color: #3b1b52 }
            main { box-sizing: border-box; width: min(94vw, 680px); margin: 24px 0; padding: 28px; background: #fff6e0; border: 6px solid #3b1b52; border-radius: 36px; text-align: center }
            img { display: block; width: 100%; border-radius: 20px }
            h1 { margin: 16px 0 4px } p { margin: 4px 0 }
            .how { margin-top: 20px; font-size: 17px }
            code { display: block; margin-top: 8px; padding: 12px; background: #3b1b52; color: #ffe08a; border-radius: 14px; font-size: 15px; overflow-wrap: anywhere; user-select: all }
            </style>
            </head>
            <body><main>{{content}}</main></body>
            </html>
            """,
            "text/html; charset=utf-8",
            statusCode: link is null ? StatusCodes.Status404NotFound : StatusCodes.Status200OK);
    }

    /// <summary>
    /// Encodes quotes as well as angle brackets and ampersands, so the result can stand in a quoted
    /// attribute such as src, too. It doesn't check what kind of address a picture has; the policy
    /// header limits where pictures load from.
    /// </summary>
    private static string Safe(string text) => HtmlEncoder.Default.Encode(text);

    private sealed record Words(string Language, string How, string Gone);
}
