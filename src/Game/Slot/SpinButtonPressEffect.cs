namespace Velmora.Game;

/// <summary>What jumps out of the spin button when it is pressed. Every language has its own.</summary>
public sealed class SpinButtonPressEffect : Behaviour
{
    private int _currentEffectIndex = -1;

    public List<Template> effects { get; set; } = [];

    public Particles? clickEffect { get; private set; }

    public void SetEffect() => InstantiateEffect(Stage.Texts.Language switch
    {
        "RU" => 1,
        "FR" => 2,
        "DE" => 3,
        "ES" => 4,
        "IT" => 5,
        "JA" => 6,
        "KO" => 7,
        "PT_BR" => 8,
        "TR" => 9,
        "ZH_CN" => 10,
        "ZH_TW" => 11,
        _ => 0,
    });

    public void InstantiateEffect(int index)
    {
        if (index == _currentEffectIndex || effects.Count == 0)
        {
            return;
        }

        foreach (var child in Object.Children)
        {
            child.Destroy();
        }

        _currentEffectIndex = index;

        // Languages that share an effect need no entry of their own.
        clickEffect = effects[Math.Min(index, effects.Count - 1)].Instantiate(Object).GetInChildren<Particles>();
    }

    public void PlayEffect() => clickEffect?.Play();
}
