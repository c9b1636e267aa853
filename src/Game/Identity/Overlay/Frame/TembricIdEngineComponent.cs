namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>Carries what of the identity service lives in the scene, whatever the game shows.</summary>
public sealed class TembricIdEngineComponent : Behaviour
{
    private static TembricIdEngineComponent? _instance;

    public static TembricIdEngineComponent Instance =>
        _instance is { IsDestroyed: false } known ? known : _instance = new SceneObject(Stage.Current, "TembricId").Add<TembricIdEngineComponent>();

    /// <summary>The component of a type on the same object, once it was made.</summary>
    internal static T? Find<T>()
        where T : Behaviour => _instance is { IsDestroyed: false } known ? known.Object.Get<T>() : null;
}
