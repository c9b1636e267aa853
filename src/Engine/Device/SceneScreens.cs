namespace Velmora.Engine;

/// <summary>A screen that puts one question.</summary>
internal interface IDeviceScreen
{
    void Open(DeviceQuestion question, Action<DeviceAnswer> answer);

    /// <summary>The player pressed Escape.</summary>
    void Back();
}

/// <summary>Puts questions to the player one after another, above everything the game shows.</summary>
public sealed class SceneScreens : IDeviceScreens
{
    /// <summary>A page to read, with the button that closes it.</summary>
    private const float NarrowestScreen = 1140;

    private readonly Stage _stage;
    private readonly Queue<(DeviceQuestion Question, Action<DeviceAnswer> Answered)> _waiting = new();
    private SceneObject? _open;

    /// <summary>A trial sign-in can also be made to fail.</summary>
    public bool OffersFaults { get; init; }

    public SceneScreens(Stage stage)
    {
        _stage = stage;
        BehaviourTypes.AddFrom(typeof(SceneScreens).Assembly);
    }

    public void Ask(DeviceQuestion question, Action<DeviceAnswer> answered)
    {
        _waiting.Enqueue((question, answered));
        if (_open is null)
        {
            _stage.Post(Next);
        }
        else if (question.Kind == DeviceQuestionKind.Page && _open.GetInChildren<DevicePage>() is { } page)
        {
            // A link on a page leads from it to the next.
            page.Back();
        }
    }

    private void Next()
    {
        if (_open is not null || !_waiting.TryDequeue(out var next))
        {
            return;
        }

        var (question, answered) = next;
        _open = new SceneObject(_stage, "DeviceScreen");
        var canvas = _open.Add<Canvas>();
        (canvas.Order, canvas.Narrowest) = (int.MaxValue, NarrowestScreen);
        var template = _stage.Assets.Template(question.Kind switch
        {
            DeviceQuestionKind.Advert => "Device/Advert",
            DeviceQuestionKind.Page => "Device/Page",
            _ => "Device/Question",
        });
        var made = template?.Instantiate(_open);
        if (made?.Behaviours.OfType<IDeviceScreen>().FirstOrDefault() is not { } screen)
        {
            // Content is missing; whoever asked goes on all the same.
            End(answered, DeviceAnswer.Fail);
            return;
        }

        _stage.Input.Modal = _open;
        _stage.BackTaker = screen.Back;
        (screen as DeviceDialogue)?.OffersFaults = OffersFaults;
        screen.Open(question, answer => End(answered, answer));
    }

    private void End(Action<DeviceAnswer> answered, DeviceAnswer answer)
    {
        if (_open is null)
        {
            return;
        }

        _open.Destroy();
        _open = null;
        _stage.Input.Modal = null;
        _stage.BackTaker = null;
        _stage.Post(Next);
        answered(answer);
    }
}
