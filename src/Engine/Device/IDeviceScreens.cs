namespace Velmora.Engine;

public enum DeviceQuestionKind
{
    /// <summary>Subject: what is bought. Detail: its price. More: what can be spent this week.</summary>
    Purchase,

    /// <summary>A notice: the card does not pay. Subject: days until it does. Detail: its limit for a week. More: what is left of that.</summary>
    Declined,

    /// <summary>Subject: the provider.</summary>
    SignIn,

    /// <summary>Subject: the title. Detail: the text.</summary>
    Share,

    /// <summary>A clip that is watched to its end (accept) or closed before (cancel). Subject: the network.</summary>
    Advert,

    /// <summary>Something to read. Subject: its name in the sheet "Reading". Detail: a word for its {1}.</summary>
    Page,

    /// <summary>A notice: the game as it was saved at some time is back. Subject: the time.</summary>
    Restored,

    /// <summary>A notice: saved games could not be brought back.</summary>
    NotRestored,

    /// <summary>A letter that is not really sent. Subject: the address. Detail: the code in it, which accepting copies.</summary>
    Mail,
}

public enum DeviceAnswer
{
    Accept,
    Cancel,

    /// <summary>As if the other side had failed.</summary>
    Fail,

    /// <summary>As if there were no network.</summary>
    Offline,
}

public sealed record DeviceQuestion(DeviceQuestionKind Kind, string Subject, string Detail = "", string More = "");

/// <summary>Puts the system's own questions to the player. Every question gets one answer, in a later step.</summary>
public interface IDeviceScreens
{
    void Ask(DeviceQuestion question, Action<DeviceAnswer> answered);
}

/// <summary>Answers from a list, in the next step; accepts when the list is empty.</summary>
public sealed class ScriptedScreens(Stage stage) : IDeviceScreens
{
    private readonly List<DeviceQuestion> _asked = [];

    public Queue<DeviceAnswer> Answers { get; } = new();

    public IReadOnlyList<DeviceQuestion> Asked => _asked;

    public void Ask(DeviceQuestion question, Action<DeviceAnswer> answered)
    {
        _asked.Add(question);
        var answer = Answers.TryDequeue(out var next) ? next : DeviceAnswer.Accept;
        stage.Post(() => answered(answer));
    }
}
