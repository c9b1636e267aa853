namespace Velmora.Game;

/// <summary>Fills its object's text from a sheet in the player's language.</summary>
public sealed class TMPLocalize : Behaviour, ILocalize
{
    public string sheetTitle { get; set; } = "UI";

    public string textKey { get; set; } = "";

    public void OnLanguageSwitch() => UpdateLocalizedText();

    public void UpdateLocalizedText()
    {
        if (Object.Get<Text>() is { } text)
        {
            text.Value = Stage.Texts.Get(textKey, sheetTitle.Length > 0 ? sheetTitle : "Common");
        }
    }

    protected override void OnEnabled() => UpdateLocalizedText();
}
