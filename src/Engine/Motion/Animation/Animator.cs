using System.Xml.Linq;

namespace Velmora.Engine;

/// <summary>
/// Plays named states on its object and what lies below it, and changes between them by triggers and flags.
/// </summary>
/// <remarks>
/// <code>
/// &lt;Animator clips="popup"&gt;                                    clips/popup.xml, shared; own states go on top
///   &lt;state name="Idle"/&gt;                                     the first state is the default one
///   &lt;state name="Open" then="Idle"&gt;                           "then" starts another at the end; loop="true" repeats
///     &lt;track on="Panel" scale="0 0.6; 0.2 1.05 OutQuad; 0.3 1" alpha="0 0; 0.1 1"/&gt;
///     &lt;track each="Panel/Rows" stagger="0.05" move="0 0 -80; 0.3 0 0 OutBack"/&gt;
///     &lt;event at="0.1" sound="pop_sfx"/&gt;  &lt;event at="0.3" on="Panel" call="MethodOfABehaviour" value="text"/&gt;
///   &lt;/state&gt;
///   &lt;when trigger="open_trigger" to="Open"/&gt;                  also: from="State" flag="!Name" ended="true" blend="0.1"
/// &lt;/Animator&gt;
/// </code>
/// Properties: move and turn (from the template's place), scale (factor), pos, size, alpha, color, fill, active, Behaviour.Field.
/// What a state does not move goes back to how the template has it.
/// </remarks>
public sealed partial class Animator : Behaviour, ITemplateContent
{
    private readonly HashSet<string> _triggers = [];
    private readonly HashSet<string> _flags = [];
    private AnimatorModel _model = AnimatorModel.Empty;
    private string _clips = "";

    // Until the trigger was looked at, whoever waits for the end must not mistake the old state's end for it.
    private bool _hasNewTrigger;

    /// <summary>Name of a shared file of states below "clips".</summary>
    public string Clips
    {
        get => _clips;
        set
        {
            _clips = value;
            _model = Stage.System<Animations>().Model(value, Stage.Assets);
        }
    }

    public float Speed { get; set; } = 1;

    /// <summary>Goes on where it was when its object is switched on again, rather than in the default state.</summary>
    public bool KeepsState { get; set; }

    /// <summary>Name of the state that plays.</summary>
    public string? CurrentState => _state?.Name;

    /// <summary>Runs of the current state: 0 at its start, 1 at its end, beyond 1 afterwards or in further loops.</summary>
    public float NormalizedTime => _hasNewTrigger ? 0 : _state is null || _length <= 0 ? 1 : (float)(_time / _length);

    /// <summary>Still blending from the state before.</summary>
    public bool IsInTransition => _blendTime < _blendLength;

    /// <summary>Asks for a change of state; it happens in this frame's animations, or the next one's when those are over.</summary>
    public void SetTrigger(string name)
    {
        _triggers.Add(name);
        _hasNewTrigger = IsLive;
    }

    public void ResetTrigger(string name) => _triggers.Remove(name);

    public void SetFlag(string name, bool value)
    {
        if (value)
        {
            _flags.Add(name);
        }
        else
        {
            _flags.Remove(name);
        }
    }

    public bool HasState(string state) => _model.States.ContainsKey(state);

    /// <summary>Length of a state's clip in seconds at speed 1; 0 when there is none.</summary>
    public float Duration(string state) => _model.States.TryGetValue(state, out var found) ? found.Length / found.Speed : 0;

    /// <summary>Starts a state at once.</summary>
    public void Play(string state, float blend = 0)
    {
        if (!_model.States.TryGetValue(state, out var found))
        {
            Log.Error($"{this} has no state \"{state}\".");
            return;
        }

        Enter(found, blend);
        Apply();
    }

    /// <summary>Back to the default state, without triggers and flags, everything as the template has it.</summary>
    public void ResetToDefaults()
    {
        _triggers.Clear();
        _flags.Clear();
        foreach (var value in _values.Values)
        {
            if (!value.Object.IsDestroyed)
            {
                value.Restore(1);
            }
        }

        _state = null;
        StartDefault();
    }

    public void ReadContent(XElement element, Action<string> report) => _model = AnimatorModel.Read(element, _model, report);

    protected override void OnCreated()
    {
        // What everything looks like before the first clip is remembered now.
        foreach (var state in _model.States.Values)
        {
            Bind(state);
        }
    }

    protected override void OnEnabled()
    {
        Stage.System<Animations>().Add(this);
        if (!KeepsState || _state is null)
        {
            StartDefault();
        }
    }

    protected override void OnDisabled()
    {
        Stage.System<Animations>().Remove(this);
        _triggers.Clear();
    }

    private void StartDefault()
    {
        if (_model.First is { } first)
        {
            Enter(first, 0);
            Apply();
        }
    }
}
