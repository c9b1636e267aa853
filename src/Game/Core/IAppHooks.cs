namespace Velmora.Game;

/// <summary>What <see cref="Core"/> passes on to its phase and tasks from the life of the program.</summary>
public interface IAppHooks
{
    void OnStart();

    void OnEnable();

    void OnFrame();

    void OnDestroy();

    void OnPause(bool paused);

    void OnQuit();

    void OnFocus(bool focused);

    void OnLowMemory();
}
