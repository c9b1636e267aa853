/*
 * Lets the player edit the name and pick a built-in face from a ring that turns under three
 * visible cells. Init fills the cells from the account, the arrows go through Turn, and confirming
 * sends the choice and closes. The face at the centre is _currentPackIndex; avatars stays ordered
 * from left to right, while a fourth cell, buffer, changes roles at each turn with the one that
 * leaves.
 */
using System.Numerics;
using System.Text.RegularExpressions;

namespace Velmora.Game;

/// <summary>The player's name, and the face that others see.</summary>
public sealed partial class PlayerProfilePopup : Popup
{
    private const int Centre = 1;
    private const float StepSeconds = 0.25f;

    private int _currentPackIndex;
    private bool _isMovingNow;
    private Action? closeAction;
    /// <summary>
    /// The name as displayed, which may differ from the account's own; confirming compares with it,
    /// so an untouched field sends no change of name.
    /// </summary>
    private string _shownName = "";

    [FromTemplate] private TextField inputField = null!;
    [FromTemplate] private Text placeHolder = null!;

    /// <summary>Left, centre, right.</summary>
    [FromTemplate] private List<PlayerProfileAvatarElement> avatars = null!;

    /// <summary>Comes in at one side while another leaves at the other.</summary>
    [FromTemplate] private PlayerProfileAvatarElement buffer = null!;

    private static List<Sprite?> Faces => Core.Instance.resourceManager.GraphicData!.AvatarsData!.avatars;

    public override void Init()
    {
        base.Init();
        var account = GameManager.account!;
        _shownName = Stage.Texts.Player(account.name);
        inputField.Value = placeHolder.Value = _shownName;
        inputField.Accepts = IsInputValid;
        // The single & evaluates both sides, so face is assigned for the next line; && would not
        // compile. An icon that is not built in, or a number outside the list, starts at face 0.
        var isBuiltIn = account.icon.Contains(ImageLoader.BuiltIn, StringComparison.Ordinal) & ImageLoader.TryNumber(account.icon, out var face);
        _currentPackIndex = isBuiltIn && face >= 0 && face < Faces.Count ? face : 0;
        for (var i = 0; i < avatars.Count; i++)
        {
            avatars[i].SetAvatar(Face(i - Centre));
            avatars[i].SetToInActive();
        }

        avatars[Centre].SetToActive();
        buffer.Object.SetActive(false);
    }

    /// <summary>Done once, when the popup has closed.</summary>
    public void SetCloseAction(Action? action) => closeAction = action;

    public void ClickOnLeftArrow() => Turn(-1);

    public void ClickOnRightArrow() => Turn(1);

    public void ClickOnConfirmButton()
    {
        var account = GameManager.account!;

        // Taking out a word leaves its spaces.
        var name = string.Join(' ', inputField.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        if (name.Length > 0 && name != _shownName)
        {
            account.reqChangeName(name);
        }

        account.reqChangeIcon($"{ImageLoader.BuiltIn}{_currentPackIndex}");
        if (Face(0) is { } face)
        {
            Core.Instance.resourceManager.ImageLoader?.saveMyImage(face, face.ToPng());
        }

        Close();
    }

    public override void Close()
    {
        // Taken out of the field before closing, so that a second Close finds no action to run.
        var action = closeAction;
        closeAction = null;
        base.Close(() => action?.Invoke());
        DestroyPopup();
    }

    /// <summary>Letters, digits and single spaces between them.</summary>
    private static bool IsInputValid(string name) => ValidName().IsMatch(name);

    [GeneratedRegex($"^(?! )(?!.*  )[{NameRules.Letters}]*$")]
    private static partial Regex ValidName();

    /// <summary>
    /// Wraps an index beyond either end: with 10 faces, -1 becomes (-1 + 10) % 10 = 9, and 10
    /// becomes 0.
    /// </summary>
    private static Sprite? At(int face) => Faces.Count == 0 ? null : Faces[((face % Faces.Count) + Faces.Count) % Faces.Count];

    private Sprite? Face(int fromCentre) => At(_currentPackIndex + fromCentre);

    /// <param name="way">1 shows the next face, which comes from the right.</param>
    private void Turn(int way)
    {
        // Clicks during a move are dropped, because the buffer is still sliding out until
        // OnComplete.
        if (_isMovingNow)
        {
            return;
        }

        _isMovingNow = true;
        _currentPackIndex = (_currentPackIndex + way + Faces.Count) % Faces.Count;
        // Read before the list changes: the places belong to the slots, and the cells move to them
        // by index.
        Vector2[] places = [.. avatars.Select(cell => cell.Object.LocalPosition)];
        // With places at -100, 0 and 100 and way 1, the new cell starts at 200 and the leaving one
        // ends at -200.
        var beyond = places[Centre] + (2 * way * (places[2] - places[Centre]));
        var leaving = avatars[Centre - way];
        avatars.Remove(leaving);
        avatars.Insert(way > 0 ? 2 : 0, buffer);
        buffer.Object.LocalPosition = beyond;
        buffer.Object.SetActive(true);
        // The index has already moved, so this is the new centre's neighbour on the entering side.
        buffer.SetAvatar(Face(way));
        avatars.ForEach(cell => cell.SetToInActive());
        avatars[Centre].SetToActive();
        for (var i = 0; i < avatars.Count; i++)
        {
            Tween.MoveLocal(avatars[i].Object, places[i], StepSeconds);
        }

        AudioController.Instance?.PlayOneShot("sfx_roulette_push");
        buffer = leaving;
        Tween.MoveLocal(leaving.Object, places[Centre] - (2 * way * (places[2] - places[Centre])), StepSeconds).OnComplete(() =>
        {
            leaving.Object.SetActive(false);
            _isMovingNow = false;
        });
    }
}
