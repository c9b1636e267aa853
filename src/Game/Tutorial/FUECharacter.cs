/*
 * Dresses the puppet and its speech bubble from a row of the FUECharacters table, puts in the line
 * and animates both. SetCharacterParameters works in that order and ends by starting Talk; Appear
 * plays an entrance first and then hands over to Talk. Both keep their routine in _talk and stop
 * the one held there before, so the later call decides what the puppet plays.
 */
using System.Globalization;
using System.Numerics;

namespace Velmora.Game;

/// <summary>Somebody of the crew, who speaks a tutorial's lines.</summary>
public sealed class FUECharacter : Behaviour
{
    private const double TalkSeconds = 1.6;

    private Routine? _talk;

    [FromTemplate] private Puppet _figure = null!;
    [FromTemplate] private SceneObject _dialogueRect = null!;
    [FromTemplate] private Text _messageText = null!;
    [FromTemplate] private SceneObject _tipRect = null!;

    /// <param name="id">A place in the table FUECharacters, counted from 0.</param>
    public void SetCharacterParameters(int id, string message, bool isWritten, params object?[] arguments)
    {
        // An id outside the table, or a missing table, gives null: the look stays as it was, yet
        // the line is still spoken.
        if (Core.Instance.resourceManager.GetResource<List<FUECharacterParameters>>("FUECharacters")?.ElementAtOrDefault(id) is { } look)
        {
            Take(look);
        }
        else
        {
            Log.Error($"The tutorial has no character {id}; the last one speaks.");
        }

        if (isWritten)
        {
            // Formatted only when there are arguments, so braces in a plain line stay text instead
            // of throwing.
            _messageText.Value = arguments.Length > 0 ? string.Format(CultureInfo.CurrentCulture, message, arguments) : message;
        }
        else
        {
            _messageText.SetKey($"FUE/{message}", arguments);
        }

        Tween.Kill(_dialogueRect);
        _dialogueRect.LocalScale = new Vector2(0.4f);
        Tween.Scale(_dialogueRect, 1, 0.28f).Ease(Ease.OutBack);
        // An older Talk left running would set "idle" in the middle of the new line, 1.6 seconds
        // after its own start.
        _talk?.Stop();
        _talk = StartRoutine(Talk());
    }

    /// <summary>Comes out of his clock.</summary>
    public void Appear()
    {
        _talk?.Stop();
        _talk = StartRoutine(Steps());

        IEnumerator<Wait> Steps()
        {
            AudioController.Instance?.PlayOneShot("helpers_appears_sfx");
            _figure.Play("appearance2", loop: false);
            yield return Wait.Seconds(0.5);
            yield return Wait.For(StartRoutine(Talk()));
        }
    }

    private void Take(FUECharacterParameters look)
    {
        if (_figure.Character != look.Character)
        {
            _figure.Character = look.Character;
        }

        _figure.Mirrored = look.IsMirrored;
        _figure.Object.LocalPosition = look.CharacterPosition;
        _figure.Object.LocalScale = new Vector2(look.CharacterScale);
        _dialogueRect.LocalPosition = look.DialoguePosition;
        _dialogueRect.Size = look.DialogueSize;
        _messageText.Size = look.TextMaxSize;
        _tipRect.LocalPosition = look.TipPosition;
        _tipRect.LocalRotation = look.TipRotation;
    }

    private IEnumerator<Wait> Talk()
    {
        _figure.Play("talk", loop: true);
        yield return Wait.Seconds(TalkSeconds);
        _figure.Play("idle", loop: true);
    }
}
