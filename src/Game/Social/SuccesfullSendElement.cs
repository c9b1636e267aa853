/*
 * Shows one of three messages on a banner that moves in, stays and moves out without input.
 * SetData picks the message and may change the stay and the resting height, so it has to run
 * before Open, which starts Slide. Slide works with those values and closes the popup at its end.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>A banner that slides in when something was sent or bought, and leaves by itself.</summary>
public sealed class SuccesfullSendElement : Popup
{
    private const float SlideSeconds = 0.5f;

    private static readonly Vector2 Away = new(0, -1500);

    [FromTemplate] private SceneObject _banner = null!;
    [FromTemplate] private SceneObject _collectionSend = null!;
    [FromTemplate] private SceneObject _requestSend = null!;
    [FromTemplate] private SceneObject _transactionSuccessful = null!;
    [FromTemplate] private Text _requestText = null!;
    /// <summary>
    /// Counted from the start of the slide in: of 1.4 seconds, 0.5 go to the movement and 0.9 to
    /// rest.
    /// </summary>
    private float _showTime = 1.4f;
    private float _moveTo = -900;
    private bool _isAnimating;

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        // Null for missing or foreign data, which hides all three messages.
        var kind = (data as SuccessfullSendData)?.sendType;
        _collectionSend.SetActive(kind == SendType.CollectionSend);
        if (data is SuccessfullSendData { isPacked: true })
        {
            _collectionSend.GetInChildren<Text>()!.Key = "UI/SuccesfullSendPopup.Packed";
            SetShowTime(2.5f);
        }

        _requestSend.SetActive(kind is SendType.RequesSend or SendType.NoFriendsToInvite);
        _transactionSuccessful.SetActive(kind == SendType.TransactionSuccessful);
        if (kind == SendType.NoFriendsToInvite)
        {
            _requestText.Value = Stage.Texts.Get("SuccesfullSendPopup.ChooseFriend");
            SetShowTime(2.5f);
            SetMoveTo(-500);
        }
    }

    public void SetShowTime(float seconds) => _showTime = seconds;

    public void SetMoveTo(float height) => _moveTo = height;

    public override void Open()
    {
        base.Open();
        // A second Open during a run must not start another Slide, which would move the same
        // banner and close the popup too.
        if (!_isAnimating)
        {
            _isAnimating = true;
            _banner.LocalPosition = Away;
            StartRoutine(Slide());
        }
    }

    private IEnumerator<Wait> Slide()
    {
        Tween.MoveLocal(_banner, new Vector2(0, _moveTo), SlideSeconds).Ease(Ease.OutBack);
        yield return Wait.Seconds(_showTime);
        Tween.MoveLocal(_banner, Away, SlideSeconds).Ease(Ease.InBack);
        // Lets the slide out finish before Close.
        yield return Wait.Seconds(SlideSeconds);
        _isAnimating = false;
        Close();
    }
}
