namespace Velmora.Game;

/// <summary>Reports the taps on a button that has no <see cref="ButtonClickEffect"/>, which would report them itself.</summary>
public sealed class ButtonClickAnalytics : Behaviour
{
    /// <summary>How analytics names the button.</summary>
    public string analyticsButtonPath { get; set; } = "";

    public static void Report(string button) => Messages.Send(MsgName.ANALYTICS_SHOW_SCREEN, button, ScreenElement.Button, ScreenAction.Clicked, OpenedBy.Nobody);

    /// <summary>Names a button after its screen and itself.</summary>
    public static string PathOf(string screen, SceneObject button) => $"{screen}_{(button.Name == "Button" ? button.Parent?.Name : button.Name)}";

    public void SetAnalyticsButtonPath(string rootParentName) => analyticsButtonPath = PathOf(rootParentName, Object);

    public void SendClickAnalytics() => Report(analyticsButtonPath);

    protected override void OnCreated() => Object.Get<Button>()?.AddListener(SendClickAnalytics);
}
