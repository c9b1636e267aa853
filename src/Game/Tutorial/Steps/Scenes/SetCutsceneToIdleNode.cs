namespace Velmora.Game;

/// <summary>Shows the end of the opening scene, as it stands when it has played.</summary>
public sealed class SetCutsceneToIdleNode : ActionNode
{
    protected override void Start()
    {
        AudioController.Instance?.StopOneShotAudio();
        Tutorial.gm.mapWindow?.EnableElementsAfterFUE();
        (Elements.Cutscene?.Get<Animator>() ?? Elements.BeginCutscene()).SetTrigger("idle_trigger");
        Finish();
    }
}
