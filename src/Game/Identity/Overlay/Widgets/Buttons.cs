/*
 * Shows the provider buttons of a login screen and reports which provider was pressed. OnCreated
 * collects the buttons and turns a click into ConnectViaServiceButtonClickEvent with the button's
 * service type. Showing, ordering and loading work on that collected list, which is empty until
 * then. While one provider is loading, its button turns the loader and the whole list is locked.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>A button that can turn a loader while its work is under way.</summary>
public class ButtonView : Behaviour
{
    [FromTemplate] public Button ButtonSelf { get; set; } = null!;

    /// <summary>
    /// May be missing; the button then works without showing progress.
    /// </summary>
    public LoaderView? Loader { get; set; }

    public void StartLoading() => Loader?.ShowLoader();

    public void FinishLoading() => Loader?.HideLoader();
}

/// <summary>The button of one provider.</summary>
public sealed class AuthButtonView : ButtonView
{
    [FromTemplate] public string ServiceType { get; set; } = "";
}

public interface IAuthView
{
    event Action<string>? ConnectViaServiceButtonClickEvent;

    void UpdateVisibility(bool isVisible);

    /// <summary>Shows the buttons of these providers, in this order.</summary>
    void UpdateServiceButtonVisibility(IReadOnlyList<string> supportedServiceTypes);

    void StartServiceAuthLoading(string serviceType);

    void FinishServiceAuthLoading(string serviceType);
}

/// <summary>The providers' buttons on a login screen.</summary>
public sealed class AuthView : Behaviour, IAuthView
{
    private List<AuthButtonView> _buttons = [];

    public event Action<string>? ConnectViaServiceButtonClickEvent;

    public void UpdateVisibility(bool isVisible) => Object.SetActive(isVisible);

    public void UpdateServiceButtonVisibility(IReadOnlyList<string> supportedServiceTypes)
    {
        foreach (var button in _buttons)
        {
            button.Object.SetActive(supportedServiceTypes.Contains(button.ServiceType));
        }

        // Each one is moved to the end in turn, which leaves them in the order of the list: for B,
        // A first B goes last, then A goes behind it. A type without a button is passed over.
        foreach (var type in supportedServiceTypes)
        {
            Find(type)?.Object.SetAsLastSibling();
        }
    }

    public void StartServiceAuthLoading(string serviceType)
    {
        // Locks the whole list and not just the pressed button, so that no second provider is
        // started meanwhile.
        EnableButtons(false);
        Find(serviceType)?.StartLoading();
    }

    public void FinishServiceAuthLoading(string serviceType)
    {
        EnableButtons(true);
        Find(serviceType)?.FinishLoading();
    }

    protected override void OnCreated()
    {
        _buttons = Object.GetAllInChildren<AuthButtonView>();
        foreach (var button in _buttons)
        {
            button.ButtonSelf.AddListener(() => ConnectViaServiceButtonClickEvent?.Invoke(button.ServiceType));
        }
    }

    private AuthButtonView? Find(string serviceType) => _buttons.Find(button => button.ServiceType == serviceType);

    private void EnableButtons(bool isEnabled) => _buttons.ForEach(button => button.ButtonSelf.Interactable = isEnabled);
}
