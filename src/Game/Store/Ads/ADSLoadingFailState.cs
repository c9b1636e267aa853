namespace Velmora.Game;

/// <summary>The advert that the player has chosen could not be shown.</summary>
public sealed class ADSLoadingFailState : ErrorState
{
    public override void Init(ErrorsPopup shownIn)
    {
        base.Init(shownIn);
        shownIn.warningBlock.Alpha = 1;
        shownIn.professorBlock.Alpha = 0;
        shownIn.description.Key = "ErrorsPopup.SomethingWentWrong";
        shownIn.buttonText.Key = "ErrorsPopup.Btn.Close";
        shownIn.button.AddListener(shownIn.Close);
    }
}
