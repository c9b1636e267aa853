/*
 * Builds a button for each language of Stage.Texts and switches the game to the one pressed. Init
 * fetches the display names and the windows manager; Open creates the buttons and marks the
 * current language. A press runs SwitchLanguage, which sets the language, sends it through the
 * account, rebuilds texts and closes the popup.
 */
namespace Velmora.Game;

/// <summary>Lets the player choose the game's language.</summary>
public sealed class LanguagePopup : Popup
{
    private readonly Dictionary<int, UILanguageButton> languageButtons = [];
    private Template? _languageButton;
    private SceneObject? _root;
    private LanguagesSettings? _languagesSettings;
    private WindowsManager? _windowsManager;

    public override void Init()
    {
        base.Init();
        _languagesSettings = Core.Instance.resourceManager.GetResource<LanguagesSettings>("LanguagesSettings");
        // SetManager has to run before Init: otherwise this stays null and RebuildTexts returns at
        // once.
        _windowsManager = gameManager?.windowsManager;
    }

    public override void Open()
    {
        base.Open();
        CreateButtons();
        UpdateButtons();
    }

    public void CreateButtons()
    {
        // Buttons from an earlier Open are kept, so opening again adds no second set.
        if (_languageButton is null || _root is null || languageButtons.Count > 0)
        {
            return;
        }

        var codes = Stage.Texts.Languages;
        for (var i = 0; i < codes.Count; i++)
        {
            // Copies made in each pass: a handler that captured i itself would see its final
            // value, codes.Count.
            var (index, code) = (i, codes[i]);
            var button = _languageButton.Instantiate<UILanguageButton>(_root);
            // A language without an entry in the settings shows its bare code.
            button.Show(code, _languagesSettings?.LanguagesList.Find(language => language.code == code)?.languageName ?? code);
            button.Button.AddListener(() =>
            {
                SwitchLanguage(index);
                SettingsPopup.Report(Account.ButtonPressedType.LanguageBtn, code);
            });
            languageButtons[i] = button;
        }
    }

    public void UpdateButtons()
    {
        foreach (var button in languageButtons.Values)
        {
            button.SetSelected(button.LanguageCode == Stage.Texts.Language);
        }
    }

    public void SwitchLanguage(int languageIndex)
    {
        var code = Stage.Texts.Languages[languageIndex];
        Stage.Texts.Language = code;
        UpdateButtons();
        GameManager.account?.sendLanguage(code);
        // Comes after the language is set, so that the rebuilt texts are read in the new one.
        RebuildTexts();
        Close();
    }

    /// <summary>What is put together in code does not follow the language by itself.</summary>
    private void RebuildTexts()
    {
        if (_windowsManager is not { } windows)
        {
            return;
        }

        windows.InitStoreWindow();
        gameManager?.mapWindow?.UpdateTemplatesLocalization();
        windows.slotsWindow?.helperButton?.TryUpdateLockedHelperText();
        if (windows.currentState == WindowsManager.States.Slot)
        {
            windows.slotsWindow?.OpenWindow();
        }
    }
}
