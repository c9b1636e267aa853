/*
 * Turns a DeviceQuestion into a small panel whose texts and icon follow from the question's kind,
 * and hands back the answer of the button pressed. SceneScreens makes a new instance for each
 * question, sets OffersFaults and then calls Open, which reads it. Each button, like Back, ends in
 * Close, which shrinks the panel and only then calls the callback that Open stored.
 */
namespace Velmora.Engine;

/// <summary>A question of the system's own with up to three answers.</summary>
public sealed class DeviceDialogue : Behaviour, IDeviceScreen
{
    private Action<DeviceAnswer> _answer = static _ => { };

    [FromTemplate] public SceneObject Panel { get; set; } = null!;

    [FromTemplate] public Text Title { get; set; } = null!;

    [FromTemplate] public Text Body { get; set; } = null!;

    [FromTemplate] public Picture Icon { get; set; } = null!;

    [FromTemplate] public Button Accept { get; set; } = null!;

    [FromTemplate] public Button Cancel { get; set; } = null!;

    [FromTemplate] public Button Fail { get; set; } = null!;

    [FromTemplate] public Button Offline { get; set; } = null!;

    public bool OffersFaults { get; set; }

    public void Open(DeviceQuestion question, Action<DeviceAnswer> answer)
    {
        _answer = answer;
        // Texts are found by the name of the kind, as in Device/Purchase.Title, so renaming a
        // member of DeviceQuestionKind loses them. A Mail question overwrites this title below.
        Title.Key = $"Device/{question.Kind}.Title";
        // A sign-in's subject names a provider and is looked up as a text; other subjects go in as
        // they are.
        var subject = question.Kind == DeviceQuestionKind.SignIn ? Stage.Texts.Get($"SignIn.{question.Subject}", "Device") : question.Subject;
        Body.Value = Stage.Texts.Format($"{question.Kind}.Text", "Device", subject, question.Detail, question.More);
        Accept.Object.GetInChildren<Text>()!.Key = $"Device/{question.Kind}.Accept";
        // A provider may have its own emblem: subject X looks for ui/login_X, and without that
        // sprite the next arm gives icons/friends.
        Icon.Sprite = Stage.Assets.Sprite(question.Kind switch
        {
            DeviceQuestionKind.Purchase or DeviceQuestionKind.Declined => "icons/shop",
            DeviceQuestionKind.SignIn when Stage.Assets.FindSprite("ui/login_" + question.Subject) is { } emblem => emblem.Name,
            DeviceQuestionKind.SignIn => "icons/friends",
            DeviceQuestionKind.Restored or DeviceQuestionKind.NotRestored => "icons/heart",
            DeviceQuestionKind.Mail => "ui/mail",
            _ => "icons/gift",
        });
        var isNotice = question.Kind is DeviceQuestionKind.Declined or DeviceQuestionKind.Restored or DeviceQuestionKind.NotRestored;
        if (isNotice)
        {
            // Alone in the room of three.
            Accept.Object.AnchoredPosition = Accept.Object.AnchoredPosition with { Y = 210 };
        }

        Cancel.Object.SetActive(!isNotice);
        var hasFaults = OffersFaults && question.Kind == DeviceQuestionKind.SignIn;
        Fail.Object.SetActive(hasFaults);
        Offline.Object.SetActive(hasFaults);
        if (!hasFaults)
        {
            Cancel.Object.AnchoredPosition = Cancel.Object.AnchoredPosition with { X = 0 };
        }

        if (question.Kind == DeviceQuestionKind.Mail)
        {
            // The player is typing: what he waits for comes with one key. Other questions are worth a second thought.
            Accept.Object.Add<Shortcut>();

            // What the letter is for, large enough to type it off.
            Title.Value = question.Detail;
        }

        // Listeners are added on every call, so a second Open on the same instance would run Close
        // twice for one press.
        Accept.AddListener(() => Close(Accept, DeviceAnswer.Accept));
        Cancel.AddListener(() => Close(Cancel, DeviceAnswer.Cancel));
        Fail.AddListener(() => Close(Fail, DeviceAnswer.Fail));
        Offline.AddListener(() => Close(Offline, DeviceAnswer.Offline));

        // Real time: the game may have stopped its own.
        Panel.LocalScale = new(0.7f);
        Tween.Scale(Panel, 1, 0.3f).Ease(Ease.OutBack).RealTime();
    }

    /// <summary>
    /// Escape counts as Cancel, also on a notice, where that button is hidden.
    /// </summary>
    public void Back() => Close(Cancel, DeviceAnswer.Cancel);

    private void Close(Button pressed, DeviceAnswer answer)
    {
        Accept.Interactable = Cancel.Interactable = Fail.Interactable = Offline.Interactable = false;
        Tween.PunchScale(pressed.Object, -0.12f, 0.15f, 1).RealTime();
        // The delay lets the button's punch begin first; the answer comes about 0.3 seconds after
        // the press, 0.1 of waiting and 0.2 of shrinking.
        Tween.Scale(Panel, 0, 0.2f).Delay(0.1f).Ease(Ease.InBack).RealTime().OnComplete(() => _answer(answer));
    }
}
