namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>Lets the button or field beside it look as it is: pale while it does not answer.</summary>
public sealed class DimmedWhenOff : Behaviour
{
    private const float Pale = 0.45f;

    protected override void OnEnabled() => Show();

    protected override void OnUpdate() => Show();

    private void Show() => Object.GetOrAdd<CanvasGroup>().Alpha = Object.Get<Widget>() is { Interactable: false } ? Pale : 1;
}
