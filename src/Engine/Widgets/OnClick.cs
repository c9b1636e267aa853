namespace Velmora.Engine;

/// <summary>
/// Binds the button of its object to a method, in a template: <c>&lt;OnClick call="ClickOnTabButton" value="1"/&gt;</c>.
/// The nearest behaviour above that has the method is called, such as the popup around a button.
/// </summary>
public sealed class OnClick : Behaviour, ITemplateChecked
{
    /// <summary>Empty calls nothing.</summary>
    public string Call { get; set; } = "";

    /// <summary>For a method that takes one.</summary>
    public string? Value { get; set; }

    /// <summary>Looked at instead of what lies above.</summary>
    public SceneObject? On { get; set; }

    /// <summary>Nobody needs to have the method.</summary>
    public bool Optional { get; set; }

    public void Check(Action<string> report)
    {
        if (Call.Length > 0 && !Optional && Target() is null)
        {
            report($"nothing above has a method {Call} that needs at most one value.");
        }
    }

    protected override void OnCreated() => Object.Get<Button>()?.AddListener(Run);

    private void Run()
    {
        if (Call.Length == 0)
        {
            return;
        }

        if (Target() is { } target)
        {
            NamedCall.Run(target, Call, string.IsNullOrEmpty(Value) ? null : Value, this);
        }
        else if (!Optional)
        {
            Log.Error($"{this}: nothing above has a method {Call}.");
        }
    }

    private Behaviour? Target()
    {
        for (var at = On ?? Object; at is not null; at = On is null ? at.Parent : null)
        {
            foreach (var behaviour in at.Behaviours)
            {
                if (behaviour != this && !behaviour.IsDestroyed && NamedCall.Has(behaviour, Call))
                {
                    return behaviour;
                }
            }
        }

        return null;
    }
}
