namespace Velmora.Game;

/// <summary>Which phase follows which.</summary>
public sealed partial class Core
{
    /// <summary>
    /// Runs after every change of a phase. Each check looks at the phase that is current then, so one pass may switch twice.
    /// </summary>
    public void Process()
    {
        if (CurrentPhase is OpenAppPhase { state: State.ended } && TembricId.IsAccountLost)
        {
            lastGamePhaseSubState = SubState.authorizationProblem;
            Switch(() => new DisconnectPhase());
        }

        if (CurrentPhase is OpenAppPhase { state: State.ended })
        {
            var mayChoose = localStorage?.lastAuthorizeType is AuthorizeType.di or AuthorizeType.qx or AuthorizeType.NAN;
            Switch(mayChoose && MustChooseLogin() ? () => new ChooseAuthorizeMethodPhase() : () => new GamePhase());
        }

        if (CurrentPhase is ChooseAuthorizeMethodPhase { state: State.ended })
        {
            Switch(() => new ValidateSettingsPhase());
        }

        if (CurrentPhase is ValidateSettingsPhase { state: State.ended })
        {
            Switch(() => new GamePhase());
        }

        if (CurrentPhase is GamePhase { state: State.fail } game)
        {
            lastGamePhaseSubState = game.subState;
            Switch(game.subState switch
            {
                SubState.relogin => () => new ValidateSettingsPhase(),
                SubState.changeTembricId or SubState.newSession => ValidateOrChoose,
                _ => () => new DisconnectPhase(),
            });
        }

        if (CurrentPhase is DisconnectPhase { state: State.ended })
        {
            Switch(ValidateOrChoose);
        }
    }

    private AppPhaseBase ValidateOrChoose() => MustChooseLogin() ? new ChooseAuthorizeMethodPhase() : new ValidateSettingsPhase();

    /// <summary>A player without a registered account picks a way to sign in, where the servers allow it.</summary>
    private bool MustChooseLogin() =>
        environmentSettings.IsChooseAuthorizeMethodPhaseEnabled && TembricId.CurrentAccount is not { IsRegistered: true };

    private void Switch(Func<AppPhaseBase> next)
    {
        CurrentPhase!.Retire();
        CurrentPhase = next();
    }
}
