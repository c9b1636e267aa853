/*
 * Announces the newest unlocked helper with its name, description and picture. Open picks the
 * helper from the account and moves the badge from the map to the slot tab. From there the player
 * closes the popup, shares the news, or goes to the helpers window, where the strip is paged on to
 * the new helper.
 */
namespace Velmora.Game;

/// <summary>A new helper introduces itself.</summary>
public sealed class NewHelperUnlockedPopup : Popup, IBotPlayed
{
    private Text? helperName;
    private Text? description;
    [FromTemplate] private SceneObject root = null!;
    private HUDManager? _hudManager;
    private WindowsManager? _windowsManager;

    /// <summary>The helper with id i + 1 is at i.</summary>
    private List<Template> helpersList = [];

    public int ID { get; private set; }

    private static HelpersSettings? settings => Core.Instance.resourceManager.HelpersSettings;

    public override void Init()
    {
        base.Init();
        _hudManager = gameManager?.hudManager;
        _windowsManager = gameManager?.windowsManager;
    }

    public override void Open()
    {
        var account = GameManager.account!;
        account.isNewHelperUnlock = false;
        // The last record with status 1 counts as the newest; if there is none the id is 0, which
        // matches no picture and leads to the logged error below.
        ID = account.helpers.FindLast(helper => helper.status == 1)?.id ?? 0;
        if (settings?.GetHelperByID(ID) is { } element)
        {
            helperName?.Value = Stage.Texts.Get(element.Name);
            description?.Value = Stage.Texts.Get(element.Description);
        }

        if (helpersList.ElementAtOrDefault(ID - 1) is { } art)
        {
            art.Instantiate(root);
        }
        else
        {
            Log.Error($"There is no picture of the helper {ID}; it is announced without one.");
        }

        if (_hudManager?.notificationController is { } badges)
        {
            badges.AddNotification(NotificationType.Slot);
            if (badges.notifications.GetValueOrDefault(NotificationType.Map) > 0)
            {
                badges.RemoveNotification(NotificationType.Map);
            }
        }

        // Runs once the popup is open, and closes it again only if the turns refuse a hint;
        // without a game manager it stays.
        base.Open(() =>
        {
            if (gameManager?.turns.May(Act.Hint) == false)
            {
                Close();
            }
        });
    }

    public override void Close(Action? onComplete) => base.Close(() =>
    {
        DestroyPopup();
        onComplete?.Invoke();
    });

    /// <summary>
    /// Only this button starts the tutorial; the other ways of closing pass no such action.
    /// </summary>
    public void OnCloseButtonClick() => Close(FUEManager.Instance.FUESettings.StartFuelbarTutorial);

    public void Share() =>
        SharingManager.Tell(Account.ShareTrigger.Helper, "Share.8FBPostDetails", helperName?.Value ?? "", $"helpers/helpers_{ID}_share");

    /// <summary>Leads to the new helper.</summary>
    public void OpenHelpersWindow()
    {
        Close();
        _hudManager?.HideAll();
        if (_windowsManager is not { } windows)
        {
            return;
        }

        // Has to come before the lines below, which read what the controller found out when the
        // window opened.
        windows.OpenWindow<HelpersWindow>(autoOpen: false);
        var helpers = windows.GetWindow<HelpersWindow>().helpersController;
        var shown = helpers.isInFirstHelper ? 1 : helpers.GetCurentHelperID();
        // From helper 2 to helper 4 takes two clicks. If the strip already stands at the new
        // helper or beyond it, nothing moves.
        for (var i = shown; i < ID; i++)
        {
            helpers.ClickOnRightButton();
        }
    }

    public void BotAction() => Close();
}
