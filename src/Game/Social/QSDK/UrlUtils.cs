using System.Text.RegularExpressions;

namespace Velmora.Game.QSDK;

/// <summary>Reads what stands in a link behind its question mark. It comes from outside: data, and never an order.</summary>
public static partial class UrlUtils
{
    /// <summary>As the names and values stand there. Of two with one name, the first counts.</summary>
    public static Dictionary<string, string> GetParamsFromURI(string uri)
    {
        var parameters = new Dictionary<string, string>();
        if (uri.Split('?') is [_, var query, ..])
        {
            foreach (var piece in query.Split('&'))
            {
                if (piece.Split('=') is [var name, var value])
                {
                    parameters.TryAdd(name, value);
                }
            }
        }

        return parameters;
    }

    /// <summary>Null for what is no address, or names something twice.</summary>
    public static Dictionary<string, string>? ParseQueryString(string uri)
    {
        if (!Uri.TryCreate(uri, UriKind.Absolute, out var address))
        {
            return null;
        }

        var found = Parameter().Matches(address.PathAndQuery);
        var parameters = new Dictionary<string, string>();
        return found.All(match => parameters.TryAdd(match.Groups[1].Value, match.Groups[2].Value)) ? parameters : null;
    }

    [GeneratedRegex(@"[?&](\w[\w.]*)=([^?&]+)")]
    private static partial Regex Parameter();
}
