using System.Collections.Concurrent;

namespace Velmora.Engine;

public sealed record LocalNotification(int Id, DateTimeOffset Due, string Title, string Text);

/// <summary>Reminders of the program's own, and the messages that a push service would bring.</summary>
public sealed class Notifications
{
    private const string TokenKey = "Push.Token";

    private readonly Device _device;
    private readonly List<LocalNotification> _scheduled = [];
    private readonly ConcurrentQueue<LocalNotification> _pushed = new();
    private readonly HashSet<string> _topics = [];
    private bool _announce;

    internal Notifications(Device device) => _device = device;

    /// <summary>The service is ready.</summary>
    public event Action? Initialized;

    /// <summary>Provider and registration id, for the server that sends messages.</summary>
    public event Action<string, string>? Registered;

    public event Action<string>? RegistrationFailed;

    /// <summary>The token by which this device gets messages.</summary>
    public event Action<string>? TokenReceived;

    public event Action<LocalNotification>? Clicked;

    public event Action<IReadOnlyList<LocalNotification>>? Received;

    /// <summary>Off: nothing is shown when its time comes.</summary>
    public bool Enabled { get; set; } = true;

    /// <summary>The number on the program's icon.</summary>
    public int Badge { get; set; }

    public string Provider => "Desktop";

    public IReadOnlyList<LocalNotification> Scheduled => _scheduled;

    public IReadOnlyCollection<string> Topics => _topics;

    /// <summary>Puts a notification before the player, outside the program's window.</summary>
    public Action<LocalNotification> Show { get; set; } = static _ => { };

    public TimeProvider Time { get; set; } = TimeProvider.System;

    /// <summary>Makes registering fail with this text.</summary>
    public string? Refusal { get; set; }

    /// <summary>Starts the service; the events follow in a later step.</summary>
    public bool Initialize()
    {
        _announce = true;
        return true;
    }

    public void Subscribe(string topic) => _topics.Add(topic);

    /// <summary>Shows a notification after some seconds; it takes the place of an earlier one with its id.</summary>
    public void Schedule(int id, float delay, string title, string text)
    {
        Cancel(id);
        _scheduled.Add(new LocalNotification(id, Time.GetUtcNow().AddSeconds(Math.Max(0, delay)), title, text));
    }

    public void Cancel(int id) => _scheduled.RemoveAll(n => n.Id == id);

    public void CancelAll() => _scheduled.Clear();

    /// <summary>A message from outside. Any thread may bring it, also while the program is paused.</summary>
    public void Push(int id, string title, string text) => _pushed.Enqueue(new LocalNotification(id, Time.GetUtcNow(), title, text));

    /// <summary>The player chose a notification.</summary>
    public void Click(LocalNotification notification) => Clicked?.Invoke(notification);

    internal void Update()
    {
        if (_announce)
        {
            _announce = false;
            Announce();
        }

        if (_scheduled.Count > 0 || !_pushed.IsEmpty)
        {
            ShowDue();
        }
    }

    private void ShowDue()
    {
        var now = Time.GetUtcNow();
        List<LocalNotification> due = [.. _scheduled.Where(notification => notification.Due <= now)];
        _scheduled.RemoveAll(due.Contains);
        while (_pushed.TryDequeue(out var pushed))
        {
            due.Add(pushed);
        }

        if (due.Count > 0 && Enabled)
        {
            due.ForEach(Show);
            Received?.Invoke(due);
        }
    }

    private void Announce()
    {
        Initialized?.Invoke();
        if (Refusal is { } reason)
        {
            RegistrationFailed?.Invoke(reason);
            return;
        }

        var token = _device.Preferences.GetOrMake(TokenKey, static () => Guid.NewGuid().ToString("N"));
        TokenReceived?.Invoke(token);
        Registered?.Invoke(Provider, token);
    }
}
