namespace Velmora.Game;

/// <summary>What the spin button's face shows besides its picture: how much energy is left, and the light of a press.</summary>
public sealed class SpinButtonMaterial : Behaviour
{
    /// <summary>Opacity of the light, which must not drown the label.</summary>
    private const int Brightest = 85;

    private float _energy;
    private float _glow;

    /// <summary>Filled as far as there are spins.</summary>
    public Picture? energy { get; set; }

    /// <summary>Lies over the face and adds its light.</summary>
    public Picture? glow { get; set; }

    /// <summary>Turns behind the button while the machine spins by itself.</summary>
    public SceneObject? autospin { get; set; }

    /// <summary>1 while the machine spins by itself.</summary>
    public float _Autospin
    {
        get => autospin is { ActiveSelf: true } ? 1 : 0;
        set => autospin?.SetActive(value > 0);
    }

    /// <summary>Part of the most spins that refill; more than 1 when there are more.</summary>
    public float _Energy
    {
        get => _energy;
        set
        {
            _energy = value;
            if (energy is not null)
            {
                Tween.Kill(energy);
                Tween.Fill(energy, Math.Clamp(value, 0, 1), 0.25f);
            }
        }
    }

    public float _AddFXAmount
    {
        get => _glow;
        set
        {
            _glow = value;
            glow?.Color = glow.Color.WithAlpha((byte)(Math.Clamp(value, 0, 1) * Brightest));
        }
    }
}
