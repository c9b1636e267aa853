/*
 * Shows one language with its name, flag and selection. LanguagePopup calls Show once when it
 * creates the button and SetSelected whenever the selection is refreshed.
 */
namespace Velmora.Game;

/// <summary>A language to choose.</summary>
public sealed class UILanguageButton : Behaviour
{
    private SceneObject? activeText;

    [FromTemplate] public Button Button { get; set; } = null!;

    public Text? Text { get; set; }

    public Toggle? Toggle { get; set; }

    public Picture? Flag { get; set; }

    public string LanguageCode { get; private set; } = "";

    public void Show(string code, string name)
    {
        LanguageCode = code;
        // Both texts get the name, as SetSelected swaps one for the other.
        foreach (var text in new[] { Text, activeText?.GetInChildren<Text>() })
        {
            if (text is not null)
            {
                text.Value = name.ToUpperInvariant();
            }
        }

        if (Flag is not null)
        {
            // The code is lowered to match the sprite's name: "EN" asks for ui/flag_en.
            Flag.Sprite = Stage.Assets.Sprite("ui/flag_" + code.ToLowerInvariant());
        }
    }

    public void SetSelected(bool selected)
    {
        Toggle?.SetWithoutNotice(selected);
        activeText?.SetActive(selected);
        Text?.Object.SetActive(!selected);
    }
}
