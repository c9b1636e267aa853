using System.Numerics;

namespace Velmora.Engine;

/// <summary>One flying picture. Positions are in the emitter's space, or in the world's.</summary>
internal struct Particle
{
    public Vector2 Position;
    public Vector2 Speed;
    public float Age;
    public float Life;
    public float Size;
    public float Rotation;
    public float Spin;

    /// <summary>Turns about its own axis, like a leaf of paper: where it is in the turn, and turns a second.</summary>
    public float Tumble;
    public float TumbleSpeed;
    public int Sprite;
    public int Color;
}
