namespace Velmora.Game;

/// <summary>Puts the button for extra spins out of the way, or back.</summary>
public sealed class CheckExtraSpinNode : ActionNode
{
    private const double HideSeconds = 0.2;

    /// <summary>It shows, and is to go. False: it comes back, if it went.</summary>
    public bool NeedShow { get; set; }

    protected override void Start()
    {
        if (Windows.slotsWindow is not { } slots)
        {
            Finish();
        }
        else if (!NeedShow)
        {
            if (Settings.NeedShowExtraSpinButton)
            {
                slots.CheckForADSButton(true);
            }

            Finish();
        }
        else if (slots.IsExtraSpinShown)
        {
            slots.CheckForADSButton(false);
            Settings.NeedShowExtraSpinButton = true;
            After(HideSeconds, Finish);
        }
        else
        {
            Finish();
        }
    }
}
