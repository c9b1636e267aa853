namespace Velmora.Engine;

/// <summary>What an advert plays: its animations begin by themselves, its sound is one recording.</summary>
public sealed class AdvertScene : Behaviour
{
    /// <summary>How long it runs; afterwards its last picture stays.</summary>
    public float Seconds { get; set; } = 10;

    public string Sound { get; set; } = "";
}
