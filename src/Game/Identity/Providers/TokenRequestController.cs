namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>
/// Asks a provider for a token. Where the network failed, the player may try again; every other answer stands.
/// </summary>
public abstract class TokenRequestController(IWindowManager windows, bool isCancelable) : Promise<ISocialTokenResponse>
{
    protected void Start()
    {
        var asked = Ask();
        if (isCancelable)
        {
            var canvas = windows.Canvas!;
            canvas.UpdateOverlayButtonVisibility(true);
            canvas.OverlayButtonClickEvent += Cancel;
            asked.Done(_ =>
            {
                canvas.OverlayButtonClickEvent -= Cancel;
                canvas.UpdateOverlayButtonVisibility(false);
            });
        }

        asked.Done(Take);

        void Cancel() => asked.Resolve(SocialTokenResponse.CreateCanceledResponse());
    }

    /// <summary>The provider's first answer counts; one that comes after the player gave up changes nothing.</summary>
    protected abstract Promise<ISocialTokenResponse> Ask();

    private void Take(ISocialTokenResponse answer)
    {
        if (answer.GetStatus() == SocialTokenResponseStatus.NetworkError)
        {
            windows.AskToRetry(cancelable: true, Start, () => Resolve(answer));
        }
        else
        {
            Resolve(answer);
        }
    }
}
