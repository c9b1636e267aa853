using System.Text;
using System.Text.Encodings.Web;

namespace Velmora.Game;

/// <summary>Writes JSON with its keys in the order given, as the game server expects it.</summary>
public sealed class LoginString
{
    private readonly StringBuilder _text = new();

    public string Start() => _text.Append('{').ToString();

    public string End() => _text.Append('}').ToString();

    public void AddAttribute(string name, string value) =>
        AddAttributeWithoutBaffles(name, $"\"{JavaScriptEncoder.UnsafeRelaxedJsonEscaping.Encode(value)}\"");

    /// <summary>For values that are no texts: numbers, booleans, objects.</summary>
    public void AddAttributeWithoutBaffles(string name, string value)
    {
        if (_text.Length > 0 && _text[^1] != '{')
        {
            _text.Append(',');
        }

        _text.Append('"').Append(name).Append("\":").Append(value);
    }

    public override string ToString() => _text.ToString();
}
