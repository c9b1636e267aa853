/*
 * Shows two notices of the identity overlay: one for an error with a code, one for a lost
 * connection. Neither window acts on a press itself; OnCreated ties each template button to an
 * event, and the subscriber decides what follows. The template's parts must therefore be filled in
 * before OnCreated runs, and before UpdateText or SetCancelable is called.
 */
using System.Globalization;

namespace Velmora.Game.VuvoVivovaRIR;

public sealed class ErrorWindow : Window, IErrorWindow
{
    private const string LOCALIZATION_KEY_TITLE_FMT = "ErrorWindow.Title.ErrorCode{0}";
    private const string LOCALIZATION_KEY_DESCIPTION_FMT = "ErrorWindow.Description.ErrorCode{0}";
    private const string LOCALIZATION_KEY_UNKNOWN_TITLE = "ErrorWindow.Title.Unknown";
    private const string LOCALIZATION_KEY_UNKNOWN_DESCIPTION = "ErrorWindow.Description.Unknown";

    public event Action? CloseButtonClickEvent;

    [FromTemplate] public Button CloseButton { get; set; } = null!;

    [FromTemplate] public Text TitleText { get; set; } = null!;

    [FromTemplate] public Text DescriptionText { get; set; } = null!;

    /// <summary>Only code 0 shows the server's own words: the others are said in the player's language.</summary>
    public void UpdateText(int errorCode, string? message)
    {
        // The title has no special case for code 0: it is looked up under
        // "ErrorWindow.Title.ErrorCode0" and falls back to the unknown title when that key is
        // missing.
        TitleText.Value = Find(LOCALIZATION_KEY_TITLE_FMT, LOCALIZATION_KEY_UNKNOWN_TITLE, errorCode);
        DescriptionText.Value = errorCode == 0 ? message ?? "" : Find(LOCALIZATION_KEY_DESCIPTION_FMT, LOCALIZATION_KEY_UNKNOWN_DESCIPTION, errorCode);
    }

    protected override void OnCreated() => CloseButton.AddListener(() => CloseButtonClickEvent?.Invoke());

    /// <summary>
    /// Code 42 with the title format gives the key "ErrorWindow.Title.ErrorCode42". If no text has
    /// that key, the fallback text is itself used as a format, so a {0} in it shows 42.
    /// </summary>
    private static string Find(string format, string otherwise, int errorCode)
    {
        var texts = LocalizationManager.Instance;
        var key = string.Format(CultureInfo.InvariantCulture, format, errorCode);
        return texts.HasKey(key) ? texts.GetText(key) : string.Format(CultureInfo.InvariantCulture, texts.GetText(otherwise), errorCode);
    }
}

public sealed class NoConnectionWindow : Window, INoConnectionWindow
{
    public event Action? RetryButtonClickEvent;

    public event Action? CloseButtonClickEvent;

    [FromTemplate] public Button RetryButton { get; set; } = null!;

    [FromTemplate] public Button CloseButton { get; set; } = null!;

    public void SetCancelable(bool isCancelable) => CloseButton.Object.SetActive(isCancelable);

    protected override void OnCreated()
    {
        RetryButton.AddListener(() => RetryButtonClickEvent?.Invoke());
        CloseButton.AddListener(() => CloseButtonClickEvent?.Invoke());
    }
}
