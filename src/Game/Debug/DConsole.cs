namespace Velmora.Game;

/// <summary>Writes lines into a text and lets the oldest go.</summary>
public sealed class DConsole(Text text, int lineCount, int lineLength)
{
    private string _lines = "";

    public void writeln(string line) => addString(line);

    /// <summary>A long text becomes several lines.</summary>
    public void addString(string line)
    {
        for (; line.Length > lineLength; line = line[lineLength..])
        {
            AddLine(line[..lineLength]);
        }

        AddLine(line);
        text.Value = _lines;
    }

    public void clear() => text.Value = _lines = "";

    private void AddLine(string line)
    {
        _lines += "\n" + line;
        for (var breaks = _lines.Count(c => c == '\n'); breaks > lineCount + 1; breaks--)
        {
            _lines = _lines[_lines.IndexOf('\n', 1)..];
        }
    }
}
