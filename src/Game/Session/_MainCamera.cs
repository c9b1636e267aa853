namespace Velmora.Game;

/// <summary>Makes the main camera see more of the world on screens narrower than 9 to 16.</summary>
public sealed class _MainCamera : Behaviour
{
    private float _size;

    public static float aspectMin => 0.5625f;

    public static bool IsNarrow(Stage stage) => stage.Aspect < aspectMin;

    protected override void OnCreated()
    {
        _size = Object.Get<Camera>()!.OrthographicSize;
        Stage.ScreenChanged += Fit;
        Fit();
    }

    protected override void OnDestroyed() => Stage.ScreenChanged -= Fit;

    private void Fit() => Object.Get<Camera>()!.OrthographicSize = _size * (IsNarrow(Stage) ? 1.125f : 1);
}
