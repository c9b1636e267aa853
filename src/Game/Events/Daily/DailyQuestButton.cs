namespace Velmora.Game;

/// <summary>The daily quests' button on the slot screen.</summary>
public sealed class DailyQuestButton : Behaviour
{
    public void Init(GameManager gameManager)
    {
    }

    public void Show(bool state) => Object.SetActive(state);

    public void CheckShowButtonEffect()
    {
    }
}
