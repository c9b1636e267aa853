namespace Velmora.Game;

/// <summary>Lets fireworks be heard: a rocket when a particle appears, a bang when one goes out.</summary>
public sealed class FireworksParticleSound : Behaviour
{
    private Particles? _particles;
    private int _count;

    protected override void OnCreated() => _particles = Object.Get<Particles>();

    protected override void OnUpdate()
    {
        var now = _particles?.LiveCount ?? 0;
        if (now != _count)
        {
            AudioController.Instance?.PlayOneShot(now < _count ? "salute_end_sfx" : "salute_start_sfx");
            _count = now;
        }
    }
}
