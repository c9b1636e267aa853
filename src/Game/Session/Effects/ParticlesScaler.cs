/*
 * At creation, compares the window's aspect with two limits and multiplies the sizes of the
 * particles, or of this object alone, by a matching factor.
 */
namespace Velmora.Game;

/// <summary>Fits the particles of a screen to tall and narrow windows.</summary>
public sealed class ParticlesScaler : Behaviour
{
    private bool needScaleParent;
    private bool needScaleToParticleSize;

    public void CheckScale()
    {
        // A 1080 × 1920 window is exactly 0.5625 and stays untouched; 1080 × 2160 gives 0.5 and
        // the milder factor.
        if (Stage.Aspect >= 0.5625f)
        {
            return;
        }

        var isNarrowest = Stage.Aspect <= 0.45f;
        if (needScaleToParticleSize)
        {
            Object.LocalScale *= isNarrowest ? 1.35f : 1.25f;
        }
        else
        {
            Scale(isNarrowest ? 0.65f : 0.75f);
        }
    }

    protected override void OnCreated() => CheckScale();

    private void Scale(float factor)
    {
        if (needScaleParent)
        {
            Object.LocalScale *= factor;
        }

        foreach (var effect in Object.GetAllInChildren<Particles>())
        {
            // This object's own size is left to needScaleParent.
            if (effect.Object != Object)
            {
                effect.Object.LocalScale *= factor;
            }
        }
    }
}
