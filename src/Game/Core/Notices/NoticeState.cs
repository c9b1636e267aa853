namespace Velmora.Game;

/// <summary>A notice that the professor gives: a text, one button, one picture.</summary>
public abstract class NoticeState(string description, string buttonText, int picture) : ErrorState
{
    public override void Init(ErrorsPopup shownIn)
    {
        base.Init(shownIn);
        shownIn.warningBlock.Alpha = 0;
        shownIn.professorBlock.Alpha = 1;
        shownIn.description.Key = description;
        shownIn.buttonText.Key = buttonText;
        shownIn.profIcon.Sprite = shownIn.professorSprites[picture];
        shownIn.button.AddListener(OnClick);
    }

    protected abstract void OnClick();
}

/// <summary>A notice whose button tells the waiting task and closes it.</summary>
public abstract class AnsweredState(string description, string buttonText, int picture, GameMessage answer)
    : NoticeState(description, buttonText, picture)
{
    protected override void OnClick()
    {
        Messages.Send(answer);
        popup?.Close();
    }
}
