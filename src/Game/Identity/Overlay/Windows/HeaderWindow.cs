/*
 * Shows who is signed in and raises events for the back and quit buttons, which take several
 * listeners, not the one handler of an Action property.
 */
namespace Velmora.Game.VuvoVivovaRIR;

public sealed class HeaderWindow : Window, IHeaderWindow
{
    public event Action? BackButtonClickEvent;

    public event Action? QuitButtonClickEvent;

    [FromTemplate] public Button BackButton { get; set; } = null!;

    [FromTemplate] public Button QuitButton { get; set; } = null!;

    [FromTemplate] public TruncatedText EmailText { get; set; } = null!;

    [FromTemplate] public AnimatedElement EmailElement { get; set; } = null!;

    /// <summary>
    /// A null address still shows the element, with empty text; HideEmail is what takes it away.
    /// </summary>
    public void UpdateEmail(string? email)
    {
        EmailText.text = email ?? "";
        EmailElement.Show();
    }

    public void HideEmail() => EmailElement.Hide();

    public void ShowBackButton() => BackButton.Interactable = true;

    /// <summary>
    /// The button stays in place and only stops answering.
    /// </summary>
    public void HideBackButton() => BackButton.Interactable = false;

    protected override void OnCreated()
    {
        BackButton.AddListener(() => BackButtonClickEvent?.Invoke());
        QuitButton.AddListener(() => QuitButtonClickEvent?.Invoke());
    }
}
