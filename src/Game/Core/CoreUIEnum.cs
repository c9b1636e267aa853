namespace Velmora.Game;

/// <summary>The popups that show before and between game sessions; each name is its template's.</summary>
public enum CoreUIEnum
{
    CharacterAnimationPopup = 0,
    ConnectPopup = 1,
    ChooseIDPopup = 2,
    ConnectionLostPopup = 3,
    LogInPopup = 4,
    PlayingOnAnotherDevicePopup = 5,
    ErrorsPopup = 6,
    AuthorizationProblemPopup = 7,
    PrivacyPolicyPopup = 8,
}
